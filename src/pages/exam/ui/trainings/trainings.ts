import { Exam } from '@/api/exam'
import { $http } from '@/utils/request'
import { requestOnce } from '@/utils/request/requestOnce'

/** All trainings, each with its sub-categories. */
export const trainings = requestOnce(() => $http.get(Exam.category))
