// Goods that can be exchanged for points, and the points of 罗建国.
import type { ScoreGoodsVO, ScoreLogVO } from '../../src/api/mall.ts'
import { daysAgo, seeded, seedId, table } from '../kit.ts'

// Columns: points, price elsewhere in yuan, picture, specification with its values, brand, name.
const gifts = table(`
120 39.9 cup 颜色:藏青,橙色 栖色 304不锈钢保温杯 500ml
80 19.9 gloves 尺码:M,L,XL 山盾 防割手套 五双装
260 89 headlamp 亮度:500流明,900流明 匠耕 充电头灯 可挂安全帽
60 15.8 tape 长度:5米,7.5米 准绳 钢卷尺 双面刻度
180 59.9 helmet 颜色:黄色,白色 山盾 玻璃钢安全帽
150 49 raincoat 尺码:L,XL,XXL 山盾 分体雨衣 反光条
320 119 backpack 颜色:黑色 匠耕 工具双肩包 防水底
90 25 goggles 镜片:透明,灰色 山盾 防雾护目镜
480 168 level 线数:2线,5线 准绳 迷你激光水平仪
220 69 battery 容量:20000mAh 星讯 三防充电宝
40 9.9 bottle 规格:50片 清渠 电解质泡腾片 防中暑
140 45 chair 颜色:军绿 松岭 折叠椅 承重 120 公斤`)

const notice =
  '<p>兑换后积分不退回，礼品在 10 个工作日内寄出。</p><p>礼品有质量问题，请在签收后 7 天内联系客服换货。</p>'

export const seedScoreGoods = () =>
  seeded(
    'gift',
    gifts.map(([points, yuan, picture, choice = '', brand, ...words]): Omit<ScoreGoodsVO, 'id'> => {
      const [attribute = '', values = ''] = choice.split(':')
      const name = words.join(' ')
      const thumbnail = picture === 'helmet' ? '/static/seed/goods-helmet.jpg' : `/static/seed/gift-${picture}.png`
      return {
        name,
        brand,
        price: Number(points),
        thumbnail,
        gallery: thumbnail,
        exchangeNotice: notice,
        skus: values.split(',').map((value, i) => ({
          id: seedId(`gift ${name} ${value}`),
          field: JSON.stringify({ [attribute]: value }),
          price: Number(points) + i * 10,
          stock: i === 2 ? 0 : 12 - i * 5,
          originalePrice: Number(yuan) + i * 4,
        })),
      }
    }),
  )

// Columns: days ago, why (see the types of entries), points.
const moves = table(`
2 1 104
4 2 120
5 1 37
9 4 50
11 1 54
12 3 18
14 1 62
15 2 60
17 1 210
19 5 30
21 1 46
24 4 20
26 1 88
33 2 180
41 1 130
58 0 64
70 1 92
84 2 80
101 1 164
120 4 100
133 0 40
160 1 206
175 4 300`)

export interface ScoreLog extends ScoreLogVO {
  userId: string
  /** The exchange that the points paid for. */
  orderNo?: string
}

export function seedScoreLogs(): ScoreLog[] {
  const goods = seedScoreGoods()
  let surplusTotal = 0
  // From the oldest, to work out the balance after each entry.
  const logs = moves.toReversed().map(([days, type, points], i): ScoreLog => {
    const busType = Number(type)
    const total = Number(points)
    surplusTotal += busType === 1 || busType === 4 ? total : -total
    const gift = busType === 2 ? goods[i % goods.length] : undefined
    return {
      id: seedId(`points ${i}`),
      userId: seedId('罗建国'),
      busType,
      total,
      createTime: daysAgo(Number(days), '19:42:00'),
      logNo: seedId(`points number ${i}`),
      surplusTotal,
      order: gift && { realPrice: total, brand: gift.brand },
      orderGoods: gift && {
        id: gift.id,
        goodsName: gift.name,
        specifications: gift.skus![0]!.field,
        goodsSum: 1,
        thumbnail: gift.thumbnail,
      },
    }
  })
  return logs.toReversed()
}
