import type { FileLists } from '@/api/userCenter'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'

/** The lists in a talent file, and the form for an entry of each. */
export const fileSections: Record<keyof FileLists, { title: string; form: PagePath }> = {
  workExperienceVOS: { title: '工作经历', form: 'pages/talentFiles/list/workExperience' },
  experienceVOS: { title: '教育经历', form: 'pages/talentFiles/list/educationalExperience' },
  proAchievementVOS: { title: '项目业绩', form: 'pages/talentFiles/list/projectPerformance' },
  certVOS: { title: '持有证书', form: 'pages/talentFiles/list/certificateHolder' },
}

/** Opens the form to edit `entry`, or to add one. */
export function editEntry(list: keyof FileLists, entry?: object) {
  if (entry) storage.set('newArchives', entry)
  return open(fileSections[list].form, entry && { postType: 'edit' })
}
