import { defineStore } from 'pinia'
import type { CourseCategory, EduCategoryVO } from '@/api/exam'
import { storage } from '@/platform/storage'

const key = 'courseCategory'
function kept(): CourseCategory | undefined {
  const category = storage.get<CourseCategory>(key)
  return category && typeof category === 'object' ? category : undefined
}

/** What the user prepares for: chosen once, kept on the phone, and followed by courses, questions and records. */
export const useTraining = defineStore('training', {
  state: () => ({
    category: kept(),
    /** When the picker was asked for that the course tab opens; 0 once it did. */
    typeShow: 0,
  }),
  getters: {
    /** The chosen sub-categories. The first is the one to begin with. */
    list: ({ category }): EduCategoryVO[] => category?.list ?? [],
    /** For lists over all that is chosen: their ids, joined by ","; nothing without a choice. */
    listIds: ({ category }) => (category?.list ? category.list.map(({ id }) => id).join(',') : category?.id),
  },
  actions: {
    choose(category: CourseCategory) {
      this.category = category
      storage.set(key, category)
    },
    setTypeShow(time: number) {
      this.typeShow = time
    },
  },
})
