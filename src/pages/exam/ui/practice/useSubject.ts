import { computed, ref } from 'vue'
import { useTraining } from '@/store/training'
import { attempt } from './attempt'

const selected = ref(attempt.categoryId.get())

/** The sub-category that the user learns for: the same one on all pages of the question bank. */
export function useSubject() {
  const training = useTraining()
  const subject = computed(() => training.list.find(({ id }) => id === selected.value) ?? training.list[0])
  const index = computed({
    get: () => training.list.indexOf(subject.value!),
    set(index) {
      selected.value = training.list[index]!.id
      attempt.categoryId.set(selected.value)
    },
  })
  return { index, subject }
}
