import { Exam } from '@/api/exam'
import { askOnce } from '@/utils/askOnce'
import { $http } from '@/utils/request'

/** All trainings, each with its sub-categories. */
export const trainings = askOnce(() => $http.get(Exam.category))
