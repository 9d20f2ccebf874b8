import { expect, test } from 'vitest'
import { toDelivery, fromDelivery } from './delivery'

test('converts a talent file to a copy without id, and back', () => {
  const file = {
    username: '罗建国',
    highestEducationLevelName: '本科',
    workExperienceVOS: [{ id: '1', workContent: '三栋楼\n"总包" & 分包' }],
    experienceVOS: [],
    intentionVO: { id: '2', expectPostName: '项目经理' },
  }
  const copy = JSON.parse(JSON.stringify(toDelivery({ ...file, id: '1602300000000000000' })))
  expect(copy).not.toHaveProperty('id')
  expect(copy).not.toHaveProperty('workExperienceVOS')
  expect(fromDelivery(copy)).toMatchObject({ ...file, proAchievementVOS: [], certVOS: [] })
})

test('an unreadable part is empty, the others are kept', () => {
  const copy = {
    userResume02CertJson: '[{',
    userResume02JobIntentionJson: 'null',
    userResume02WorkExperienceJson: '{}',
  }
  expect(fromDelivery({ ...copy, userResume02EducationExperienceJson: '[{"major":"土木"}]' })).toMatchObject({
    certVOS: [],
    intentionVO: undefined,
    workExperienceVOS: [],
    experienceVOS: [{ major: '土木' }],
  })
})
