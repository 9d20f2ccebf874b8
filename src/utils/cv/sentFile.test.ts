import { expect, test } from 'vitest'
import { copyOf, fileOf } from './sentFile'

test('a copy leaves the id behind, and gives the file back as it was', () => {
  const file = {
    username: '罗建国',
    highestEducationLevelName: '本科',
    workExperienceVOS: [{ id: '1', workContent: '三栋楼\n"总包" & 分包' }],
    experienceVOS: [],
    intentionVO: { id: '2', expectPostName: '项目经理' },
  }
  const copy = JSON.parse(JSON.stringify(copyOf({ ...file, id: '1602300000000000000' })))
  expect(copy).not.toHaveProperty('id')
  expect(copy).not.toHaveProperty('workExperienceVOS')
  expect(fileOf(copy)).toMatchObject({ ...file, proAchievementVOS: [], certVOS: [] })
})

test('a part that cannot be read is empty, and the others stay', () => {
  const copy = {
    userResume02CertJson: '[{',
    userResume02JobIntentionJson: 'null',
    userResume02WorkExperienceJson: '{}',
  }
  expect(fileOf({ ...copy, userResume02EducationExperienceJson: '[{"major":"土木"}]' })).toMatchObject({
    certVOS: [],
    intentionVO: undefined,
    workExperienceVOS: [],
    experienceVOS: [{ major: '土木' }],
  })
})
