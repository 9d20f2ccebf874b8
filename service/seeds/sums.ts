interface Sum {
  name: string
  right: string
  /** Three of them are shown. */
  wrong: string[]
  analysis: string
}

/** "2024年3月": `months` after January of `year`. */
const month = (year: number, months: number) => `${year + Math.floor(months / 12)}年${(months % 12) + 1}月`

/**
 * Calculation questions by field, then by chapter and subject; `n` varies the figures. With them the four papers of
 * 一级建造师 have five hundred questions.
 */
export const sums: Record<string, Record<string, (n: number) => Sum>> = {
  法规: {
    '建设工程承发包 招标投标'(n) {
      const price = 800 + n * 150
      const part = (percent: number) => `${(price * percent) / 100}万元`
      return {
        name: `某依法必须招标项目的估算价为${price}万元，投标保证金最高不得超过（　）。`,
        right: part(2),
        wrong: [part(1), part(3), part(5)],
        analysis: `投标保证金不得超过招标项目估算价的2%：${price} × 2% = ${part(2)}。`,
      }
    },
    '建设工程承发包 施工许可'(n) {
      const after = (months: number) => `${month(2020, n + months)}10日前`
      return {
        name: `建设单位于${month(2020, n)}10日领取施工许可证，因故不能按期开工，两次申请延期后，最迟应当在（　）开工。`,
        right: after(9),
        wrong: [after(3), after(6), after(12)],
        analysis: '领取施工许可证之日起三个月内开工；延期以两次为限，每次不超过三个月，共九个月。',
      }
    },
    '质量与合同 工程质量责任'(n) {
      const years = n % 2 ? 2 : 5
      const item = ['外墙面防渗漏', '电气管线工程', '屋面防水工程', '给排水管道工程'][n % 4]
      const after = (count: number) => month(2015 + count, n)
      return {
        name: `某住宅楼于${after(0)}竣工验收合格。在正常使用条件下，${item}的最低保修期限到（　）为止。`,
        right: after(years),
        wrong: [after(1), after(3), after(10)],
        analysis: `${item}的最低保修期限为${years}年，自竣工验收合格之日起计算。`,
      }
    },
    '质量与合同 合同与劳动'(n) {
      const price = 1200 + n * 260
      const part = (percent: number) => `${((price * percent) / 100).toFixed(1)}万元`
      return {
        name: `某工程价款结算总额为${price}万元，发包人预留的工程质量保证金最高为（　）。`,
        right: part(3),
        wrong: [part(2), part(5), part(10)],
        analysis: '工程质量保证金总预留比例不得高于工程价款结算总额的3%。',
      }
    },
  },
  经济: {
    '工程经济 资金时间价值'(n) {
      const [loan, rate, years] = [200 + n * 50, 5 + (n % 4), 3 + (n % 3)]
      const grown = (count: number) => `${(loan * (1 + rate / 100) ** count).toFixed(2)}万元`
      return {
        name: `某施工企业借款${loan}万元，年利率${rate}%，按年复利计息，${years}年末一次还本付息，应偿还（　）。`,
        right: grown(years),
        wrong: [`${(loan * (1 + (rate * years) / 100)).toFixed(2)}万元`, grown(years - 1), grown(years + 1)],
        analysis: `F = P(1 + i)<sup>n</sup> = ${loan} × (1 + ${rate}%)<sup>${years}</sup> = ${grown(years)}。`,
      }
    },
    '工程经济 方案评价'(n) {
      const [fixed, cost] = [120 + n * 12, 300 + (n % 5) * 20]
      const units = (margin: number) => `${Math.round((fixed * 10_000) / margin)}件`
      return {
        name: `某构件厂年固定成本${fixed}万元，每件售价${cost + 240}元，单位可变成本${cost}元，单位税金及附加40元，盈亏平衡点的年产量为（　）。`,
        right: units(200),
        wrong: [units(240), units(cost), units(cost + 240)],
        analysis: `盈亏平衡产量 = 固定成本 /（单价 − 单位可变成本 − 单位税金）= ${fixed}万元 / 200元 = ${units(200)}。`,
      }
    },
    '财务与设备 工程财务'(n) {
      const price = 60 + n * 12
      const yearly = (part: number) => `${((price * part) / 8).toFixed(2)}万元`
      return {
        name: `某施工机械原价${price}万元，预计使用8年，预计净残值率4%，按年限平均法计算，年折旧额为（　）。`,
        right: yearly(0.96),
        wrong: [yearly(1), yearly(1.04), yearly(0.92)],
        analysis: `年折旧额 = ${price} × (1 − 4%) / 8 = ${yearly(0.96)}。`,
      }
    },
    '财务与设备 设备更新'(n) {
      const [price, kept, market] = [60 + n * 5, 30 + n * 2, 18 + n]
      return {
        name: `某设备4年前的原始成本为${price}万元，目前账面价值为${kept}万元，市场价值为${market}万元。更新分析时，该设备的价值应按（　）计算。`,
        right: `${market}万元`,
        wrong: [`${price}万元`, `${kept}万元`, `${kept - market}万元`],
        analysis: '设备更新分析不考虑沉没成本，只按目前的市场价值比较。',
      }
    },
  },
  管理: {
    '进度与成本 进度控制'(n) {
      const [start, days, free] = [4 + n, 3 + (n % 5), 1 + (n % 4)]
      const next = start + days + free
      return {
        name: `双代号网络计划中，工作M最早第${start}天开始，持续${days}天；两项紧后工作分别最早第${next}天、第${next + 3}天开始。工作M的自由时差为（　）。`,
        right: `${free}天`,
        wrong: [`${free + 3}天`, `${free + days}天`, '0天', `${free + 1}天`],
        analysis: `自由时差 = 紧后工作最早开始时间的最小值 − 本工作最早完成时间 = ${next} − ${start + days} = ${free}天。`,
      }
    },
    '进度与成本 成本控制'(n) {
      const [planned, earned, spent] = [400 + n * 20, 360 + n * 20, 390 + n * 21]
      return {
        name: `某工程到月末计划工作预算费用${planned}万元，已完工作预算费用${earned}万元，已完工作实际费用${spent}万元。该工程（　）。`,
        right: `超支${spent - earned}万元`,
        wrong: [`节支${spent - earned}万元`, `节支${planned - earned}万元`, `超支${planned - earned}万元`, '收支平衡'],
        analysis: `费用偏差 = 已完工作预算费用 − 已完工作实际费用 = ${earned} − ${spent}，结果为负，表示超支。`,
      }
    },
    '质量与安全 事故处理'(n) {
      const right = n < 2 ? '一般事故' : n < 9 ? '较大事故' : n < 29 ? '重大事故' : '特别重大事故'
      return {
        name: `某工地发生坍塌，造成${n + 1}人死亡，该事故属于（　）。`,
        right,
        wrong: ['一般事故', '较大事故', '重大事故', '特别重大事故'],
        analysis: '死亡3人以下为一般事故，3人以上10人以下为较大事故，10人以上30人以下为重大事故。',
      }
    },
    '合同管理 索赔'(n) {
      const [days, rate] = [3 + n, 1.2 + (n % 6) * 0.4]
      const paid = (count: number) => `${(count * rate).toFixed(1)}万元`
      return {
        name: `因发包人延迟提供图纸，关键工作停工${days}天，随后又因合同约定只顺延工期的暴雨停工2天。窝工和机械闲置费每天${rate.toFixed(1)}万元，承包人可以索赔的费用为（　）。`,
        right: paid(days),
        wrong: [paid(days + 2), paid(2), paid(days - 2), '0万元'],
        analysis: `发包人原因停工的${days}天可以索赔费用；暴雨停工的2天只顺延工期。`,
      }
    },
  },
  实务: {
    '施工技术 混凝土结构'(n) {
      const span = 1.2 + n * 0.4
      return {
        name: `某现浇混凝土板跨度为${span.toFixed(1)}m，拆除底模时，混凝土强度应达到设计强度等级值的（　）。`,
        right: span <= 2 ? '50%' : span <= 8 ? '75%' : '100%',
        wrong: ['50%', '75%', '100%', '60%'],
        analysis: '板跨不大于2m时为50%；大于2m、不大于8m时为75%；大于8m时为100%。',
      }
    },
    '施工技术 砌体与防水'(n) {
      const length = 4 + n * 0.5
      const bricks = (each: number) => `${length * 3 * each}块`
      return {
        name: `砌筑长${length}m、高3m的一砖厚（240mm）墙，每平方米用标准砖128块，不计损耗共需（　）。`,
        right: bricks(128),
        wrong: [bricks(64), bricks(192), bricks(256)],
        analysis: `${length} × 3 × 128 = ${bricks(128)}。半砖墙每平方米64块，一砖半墙192块。`,
      }
    },
    '施工技术 钢结构'(n) {
      const [size, length] = [[10, 12, 16, 18, 20, 22, 25][n % 7]!, 60 + n * 12]
      const weight = (factor: number) => `${(factor * size * size * length).toFixed(1)}kg`
      return {
        name: `直径${size}mm的钢筋共${length}m，理论重量约为（　）。`,
        right: weight(0.00617),
        wrong: [weight(0.00517), weight(0.00717), weight(0.00785)],
        analysis: `每米重量 = 0.00617 × ${size}² = ${(0.00617 * size * size).toFixed(3)}kg。`,
      }
    },
    '质量验收 验收组织'(n) {
      const [length, thick] = [18 + n, 100 + (n % 3) * 20]
      const volume = (factor: number) => `${((length * 12 * thick * factor) / 1000).toFixed(1)}m³`
      return {
        name: `某楼板长${length}m、宽12m、厚${thick}mm，检验批验收前核对混凝土用量，不计损耗应为（　）。`,
        right: volume(1),
        wrong: [volume(0.8), volume(1.2), volume(1.5)],
        analysis: `${length} × 12 × ${thick / 1000} = ${volume(1)}。`,
      }
    },
  },
}
