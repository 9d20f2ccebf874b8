import { Exam } from '@/api/exam'
import { $http } from '@/utils/request'
import { requestOnce } from '@/utils/request/requestOnce'

/** Includes their sub-categories. */
export const trainings = () => $http.get(Exam.category)
/** For entries, which open at once. Those for a newer training open the chooser, which has it. */
export const knownTrainings = requestOnce(trainings)
