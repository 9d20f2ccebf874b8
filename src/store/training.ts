import type { CourseCategory, EduCategoryVO } from '@/api/exam'
import { storage } from '@/platform/storage'
import { store } from './store'

const key = 'courseCategory'
function storedCategory(): CourseCategory | undefined {
  const category = storage.get<CourseCategory>(key)
  return category && typeof category === 'object' ? category : undefined
}

/** The exam that the user prepares for; filters courses, questions and records. */
export const useTraining = store(() => ({
  category: storedCategory(),
  /** Timestamp of a request to open the picker on the course tab; 0 when handled. */
  typeShow: 0,
  /** The selected sub-categories. Pages start with the first. */
  get list(): EduCategoryVO[] {
    return this.category?.list ?? []
  },
  /** Their ids, joined by ",". */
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
