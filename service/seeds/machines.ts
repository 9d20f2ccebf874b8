// Details of machines for sale: seller, inspection report, questions.
import type { EventReportVO, SalesConsultantVO } from '../../src/api/mall.ts'
import { seeded, table } from '../kit.ts'

/**
 * The list mixes full and sparse profiles: the last entry sets nothing but customerSum.
 */
export const consultants: SalesConsultantVO[] = seeded('consultant', [
  {
    username: '韦立群',
    avatar: '/static/seed/face-b.jpg',
    customerSum: 326,
    dealSum: 71,
    introduce: '<p>做了十一年机械销售，会修会开。看车前先发检测报告，到场陪您试机。</p>',
  },
  {
    username: '石敏',
    avatar: '/static/seed/face-c.jpg',
    customerSum: 188,
    dealSum: 39,
    introduce: '<p>熟悉分期与过户手续，贵阳、遵义两地可接站。</p>',
  },
  { customerSum: 12 },
])

// Columns: group, then its items; a failed item has its defect after ":".
const inspected = table(`
发动机 冷启动 缸压 机油 冷却系统 涡轮增压器 排烟:急加速时有轻微黑烟，建议清洗喷油嘴
液压系统 主泵 主阀 动臂油缸:左侧动臂油缸渗油，已报价更换油封 斗杆油缸 铲斗油缸 液压油
底盘行走 履带 支重轮 驱动轮:齿尖磨损约三分之一 引导轮 行走马达
工作装置 动臂 斗杆 铲斗:斗齿缺一枚 销轴间隙
电气仪表 启动电机 发电机 仪表 灯光 空调
驾驶室外观 玻璃 座椅 覆盖件 漆面:机罩右侧有补漆`)

/** The defects differ from machine to machine. */
export const reportOf = (machine: number): EventReportVO[] =>
  inspected.map(([title = '', ...items], group) => ({
    title,
    items: items.map((item) => {
      // An item such as 主泵 has no ":" and leaves remark undefined, so it can never fail. Only the
      // first two pieces are kept, so a second ":" in a defect would cut off its end.
      const [name = '', remark] = item.split(':')
      // Machine 0 passes groups 1 and 4 whatever their defects, machine 1 passes groups 0 and 3.
      // Each defect thus vanishes for one machine number in three.
      const failed = remark && (machine + group) % 3 !== 1
      if (!failed) return { name, checked: true }
      // Two pictures travel in one comma-separated string; groups at even positions send an empty
      // one.
      const imageUrl = group % 2 ? '/static/seed/work-steel.jpg,/static/seed/work-site.jpg' : ''
      return { name, checked: false, remark, imageUrl }
    }),
  }))

// A question and its answers.
export const questions = table(`
发动机有没有大修过？ 没有大修记录，检测报告里有缸压数据。
可以分期吗，首付多少？ 可以，首付三成起，最长三十六期。
送到毕节运费怎么算？ 平板车每公里六块五，下单后销售顾问报准价。 超过三百公里可以再谈。
周末能去看车吗？ 可以，请至少提前一天预约。
带不带破碎锤管路？ 预留了接口，加装两千八。
仪表上的小时数是真的吗？ 仪表没有换过，报告里有控制器读数。 欢迎到场对照磨损情况。
有环保号牌吗？ 有，过户时一并转给您。
开票几个点？ 价格含税，开增值税专用发票。
铲斗能换成一方的吗？ 可以换，差价三千。
履带还能用多久？ 按目前磨损还有两千小时左右。
过户需要本人到场吗？
质保包不包液压泵？ 包，两年或四千小时，先到为准。
斗杆焊过没有？`)
