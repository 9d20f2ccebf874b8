// Job posts and notices for workers.
import { postWorkWays, type OnOff, type PostVO, type ReleaseInfoVO } from '../../src/api/talentCenter.ts'
import { dictKeys } from '../areas/common/dictionaries.ts'
import { companies } from '../areas/companies/companies.ts'
import { daysAgo, seedId, seedText, table, type World } from '../kit.ts'

/** A stored post. Labels, company and publisher are added to each answer. */
export type Post = PostVO & Required<Pick<PostVO, 'companyId' | 'createTime'>>

// Columns: company, state, job, salary, years, education, certificate, district, address, title, duties, requirements.
const postLines = table(seedText('posts'))

const welfares = [
  '五险一金,包吃,包住,年终奖',
  '五险一金,带薪年假,证书补贴',
  '包吃,包住,高温补贴,交通补贴',
  '五险一金,项目提成,年终奖,定期体检',
  '',
]
const points = (text = '') =>
  text
    .split('；')
    .map((point, i) => `${i + 1}、${point}。`)
    .join('\n')

export const seedPosts = (world: World) =>
  postLines.map(
    ([company = '', state, job = '', salary = '', years = '', education = '', cert = '', ...rest], i): Post => {
      const [district = '', address, name, duties, requirements] = rest
      const { id: companyId, userId } = companies(world).find((one) => one.name.includes(company))!
      return {
        id: seedId(`post ${i}`),
        companyId,
        name,
        jobsClass: dictKeys('jobs_class', job),
        workWay: Object.keys(postWorkWays)[years === '应届毕业生' ? 0 : i % 9 === 8 ? 2 : 1],
        salary: dictKeys('salary', salary),
        workingYears: dictKeys('work_years', years),
        education: dictKeys('education', education),
        talentCert: dictKeys('talent_cert', cert),
        welfare: welfares[i % welfares.length],
        region: `52,${district.slice(0, 4)},${district}`,
        address,
        introduction: points(duties),
        otherRequirement: points(requirements),
        onOff: Number(state) as OnOff,
        // Some posts name no person, only the company.
        publishUserId: i % 8 === 7 ? -1 : userId,
        createTime: daysAgo((i * 7) % 40, `${8 + (i % 9)}:2${i % 10}:00`.padStart(8, '0')),
      }
    },
  )

/** A stored notice. Labels are added to each answer. */
export type Notice = ReleaseInfoVO &
  Required<Pick<ReleaseInfoVO, 'id' | 'orderNo' | 'createUser' | 'updateTime' | 'onOff'>>

// Columns: trade, district, publisher, state, what is sought.
const noticeLines = table(seedText('notices'))

export const seedNotices = () =>
  noticeLines.map(([trade = '', district = '', publisher = '', state, detailsDescribe], i): Notice => ({
    id: seedId(`notice ${i}`),
    orderNo: `ZG2026${String(80_317 + i * 41)}`,
    workType: dictKeys('jobs_class', trade)?.split(',').at(-1),
    provinceAreaCode: district.slice(0, 4),
    cityAreaCode: district,
    detailsDescribe,
    createUser: seedId(publisher),
    updateTime: daysAgo(i * 0.7, '07:40:00'),
    onOff: Number(state) as OnOff,
    onOffRemarks: state === '3' ? '招工信息中不能要求工人交押金' : undefined,
  }))
