import type { CourseCategory, EduCategoryVO } from '@/api/exam'
import { storage } from '@/platform/storage'
import { store } from './store'

const key = 'courseCategory'
function kept(): CourseCategory | undefined {
  const category = storage.get<CourseCategory>(key)
  return category && typeof category === 'object' ? category : undefined
}

/** What the user prepares for: chosen once, kept on the phone, and followed by courses, questions and records. */
export const useTraining = store(() => ({
  category: kept(),
  /** When the picker was asked for that the course tab opens; 0 once it did. */
  typeShow: 0,
  /** The chosen sub-categories. The first is the one to begin with. */
  get list(): EduCategoryVO[] {
    return this.category?.list ?? []
  },
  /** For lists over all that is chosen: their ids, joined by ","; nothing without a choice. */
  get listIds() {
    return this.category?.list ? this.category.list.map(({ id }) => id).join(',') : this.category?.id
  },
  choose(category: CourseCategory) {
    this.category = category
    storage.set(key, category)
  },
  setTypeShow(time: number) {
    this.typeShow = time
  },
}))
