import type { FileLists } from '@/api/userCenter'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'

/** The lists of a talent file, each with the form of its entries. */
export const fileSections: Record<keyof FileLists, { title: string; form: PagePath }> = {
  workExperienceVOS: { title: '工作经历', form: 'pages/talentFiles/list/workExperience' },
  experienceVOS: { title: '教育经历', form: 'pages/talentFiles/list/educationalExperience' },
  proAchievementVOS: { title: '项目业绩', form: 'pages/talentFiles/list/projectPerformance' },
  certVOS: { title: '持有证书', form: 'pages/talentFiles/list/certificateHolder' },
}

/** Opens the form of an entry, or of a new one. */
export function editEntry(list: keyof FileLists, entry?: object) {
  if (entry) storage.set('newArchives', entry)
  return open(fileSections[list].form, entry && { postType: 'edit' })
}
