import { computed, watch } from 'vue'
import { Exam } from '@/api/exam'
import { useRecord } from '@/composables/records/useRecord'
import { useTraining } from '@/store/training'
import { $http } from '@/utils/request'
import { daysUntil } from './daysUntil'

/** The exams of the selected training. `day` is the number of days until the next one. */
export function useExamCalendar() {
  const training = useTraining()
  const { record, state, load } = useRecord(async () => {
    const { id: categoryId } = training.category ?? {}
    const answer = categoryId ? await $http.get(Exam.calendarExam, { categoryId }) : undefined
    // There may be no exams yet.
    return answer && { ...answer, data: answer.data ?? {} }
  })
  watch(
    () => training.category,
    () => {
      record.value = undefined
      void load()
    },
  )
  return { record, state, load, day: computed(() => daysUntil(record.value?.time)) }
}
