import { Exam } from '@/api/exam'
import { $http } from '@/utils/request'
import { askOnce } from '@/utils/request/askOnce'

/** All trainings, each with its sub-categories. */
export const trainings = askOnce(() => $http.get(Exam.category))
