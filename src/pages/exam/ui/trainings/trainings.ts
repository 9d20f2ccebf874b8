import { Exam } from '@/api/exam'
import { $http } from '@/utils/request'
import { requestOnce } from '@/utils/request/requestOnce'

/** Includes their sub-categories. */
export const trainings = requestOnce(() => $http.get(Exam.category))
