import { reactive, ref, shallowRef, watch } from 'vue'
import type { CareerShowContentVO } from '@/api/workplaceShow'

// A post, and whom one follows, stand on many cards, also of pages that lie below. What the service said last of them
// counts on each.

const post = shallowRef<CareerShowContentVO>()
export const tellPost = (said?: CareerShowContentVO) => (post.value = said)

/** Rows of lists are plain records: they change in their place, for all who show them as `reactive`. */
export const followPost = (shown: () => CareerShowContentVO) =>
  watch(post, (said) => said?.id === shown().id && Object.assign(reactive(shown()), said))

const person = shallowRef<{ userId?: string; followed: boolean }>()
export const tellFollowed = (userId: string | undefined, followed: boolean) => (person.value = { userId, followed })

/** Whether the user follows somebody, as a record of theirs has it. */
export function useFollowed(record: () => { userId?: string; followed?: boolean }) {
  const followed = ref(false)
  watch(record, (shown) => (followed.value = !!shown.followed), { immediate: true })
  watch(person, (said) => said!.userId === record().userId && (followed.value = said!.followed))
  return followed
}

/** Counts the posts that were published: feeds begin anew. */
const published = ref(0)
export const tellPublished = () => published.value++
export const onPublished = (action: () => unknown) => watch(published, action)
