import { reactive, ref, shallowRef, watch } from 'vue'
import type { CareerShowContentVO } from '@/api/workplaceShow'

// Updates all cards of a post or person, including those on covered pages.

const changedPost = shallowRef<CareerShowContentVO>()
export const postChanged = (post?: CareerShowContentVO) => (changedPost.value = post)

const changedPerson = shallowRef<{ userId?: string; followed: boolean }>()
export const followChanged = (userId: string | undefined, followed: boolean) =>
  (changedPerson.value = { userId, followed })

/** Updates the record of a card. Lists hold plain records, so components have to use them with `reactive`. */
export function syncPost(record: () => CareerShowContentVO) {
  watch(changedPost, (post) => post?.id === record().id && Object.assign(reactive(record()), post))
  watch(changedPerson, (author) => author!.userId === record().userId && Object.assign(reactive(record()), author))
}

/** Whether the user follows the person of a record. */
export function useFollowed(record: () => { userId?: string; followed?: boolean }) {
  const followed = ref(false)
  watch(record, ({ followed: isFollowed }) => (followed.value = !!isFollowed), { immediate: true })
  watch(changedPerson, (person) => person!.userId === record().userId && (followed.value = person!.followed))
  return followed
}
