// Earlier activity in the mall. 罗建国 has used every feature, the others few or none.
import type { GoodsFaqVO, MeasureFieldVO } from '../../src/api/mall.ts'
import { daysAgo, seeded, seedId } from '../kit.ts'
import { seedGoods, type Goods } from './goods.ts'
import { questions } from './machines.ts'

const [builder, operator] = [seedId('罗建国'), seedId('周德明')]
const goods = seedGoods()
const machines = goods.filter(({ goodsNature }) => goodsNature)
const windows = goods.filter(({ ynMeasure }) => ynMeasure)
export const goodsNamed = (word: string) => goods.find(({ brand = '', name }) => (brand + name).includes(word))!

/** Some goods with a time for each, several on the same day. */
const visited = (name: string, rows: Goods[], perDay: number) =>
  seeded(
    name,
    rows.map(({ id }, i) => ({
      userId: builder,
      goodsId: id,
      updateTime: daysAgo(Math.floor(i / perDay), `${18 - (i % perDay)}:2${i % 10}:00`),
    })),
  )
export const seedFollows = () =>
  visited(
    'follow',
    goods.filter((_, i) => i % 3 === 1),
    2,
  )
export const seedFootprints = () => visited('footprint', goods.toReversed().slice(0, 27), 4)

const official = (aqText: string, i: number): GoodsFaqVO => ({ id: seedId(`answer ${aqText} ${i}`), aqText })
const askers = ['石磊', '', '潘家贵', '吴清']

/** The first machine has the most questions. */
export const seedQuestions = () =>
  machines.flatMap(({ id: goodsId, goodsNature, name: goodsName, thumbnail }, machine) =>
    questions
      .slice(machine && machine % 7, machine ? (machine % 7) + 3 : undefined)
      .map(([aqText = '', ...answers], i) => {
        const own = (machine + i) % 3 === 0
        return {
          id: seedId(`question ${machine} ${i}`),
          userId: own ? builder : operator,
          userName: own ? '罗建国' : askers[(machine + i) % askers.length],
          goodsId,
          goodsNature,
          goodsName,
          thumbnail,
          aqText,
          // Some of the user's own questions are waiting, some were rejected.
          examined: own && i % 3 === 1 ? (machine % 2 ? 2 : 0) : 1,
          children: answers.map(official),
        }
      }),
  )

const field = (fieldType: string, fieldName: string, items?: string): MeasureFieldVO => ({
  fieldType,
  fieldName,
  items,
})

/** The questions of an appointment form, by its id. */
export const measureForms = new Map<string, MeasureFieldVO[]>([
  [
    seedId('measure 门窗'),
    [
      field('input', '小区与楼栋'),
      field('select', '楼层', '1—3层,4—9层,10—18层,19层以上'),
      field('radio', '墙体是否粉刷', '已粉刷,未粉刷'),
      field('checkbox', '需要测量的位置', '客厅,卧室,厨房,阳台,卫生间'),
      field('date', '希望的安装日期'),
      field('time', '电梯可用时间'),
      field('textarea', '现场情况'),
    ],
  ],
  [
    seedId('measure 幕墙'),
    [
      field('input', '项目名称'),
      field('datetime', '吊篮到场时间'),
      field('radio', '是否需要深化图', '需要,不需要'),
      field('textarea', '现场情况'),
    ],
  ],
])

const answers: { [fieldName: string]: MeasureFieldVO['value'] } = {
  小区与楼栋: '观山湖区云岭湾 3 栋',
  楼层: '10—18层',
  墙体是否粉刷: '未粉刷',
  需要测量的位置: ['客厅', '阳台'],
  希望的安装日期: daysAgo(-20).slice(0, 10),
  现场情况: '外窗洞口已收口，阳台有旧护栏。\n进场前请打电话，保安要登记。',
  项目名称: '云岭湾二期裙楼',
  是否需要深化图: '需要',
}
const filled = (measureId = '') =>
  JSON.stringify(measureForms.get(measureId)!.map((field) => ({ ...field, value: answers[field.fieldName!] })))

export const seedAppointments = () =>
  Array.from({ length: 13 }, (_, i) => {
    const measured = i % 3 === 1
    const { id: goodsId, measureId, skus } = measured ? windows[i % windows.length]! : machines[i % machines.length]!
    const appointmentTime = daysAgo(i * 9 - 3, '10:00:00')
    const [[name = '', value] = []] = Object.entries<string>(JSON.parse(skus[0]!.field))
    const visit = {
      contactsName: '罗工',
      contactsMobile: '13800138000',
      lookeCarTime: appointmentTime,
      skuValue: `${name}:${value}`,
    }
    return {
      id: seedId(`appointment ${i}`),
      userId: builder,
      userName: i % 5 === 4 ? undefined : '罗建国',
      goodsId,
      appointmentType: measured ? 1 : 2,
      createTime: daysAgo(i * 9, '15:20:00'),
      appointmentTime,
      ...(measured ? { modelJson: filled(measureId) } : visit),
    }
  })

export const seedCart = () =>
  seeded(
    'cart row',
    [
      { word: '铜芯电线 BV 2.5', sku: 0, goodsSum: 3 },
      { word: 'V 型透气', sku: 0, goodsSum: 1 },
      { word: '净味乳胶漆', sku: 3, goodsSum: 2 },
      { word: '断桥铝系统窗', sku: 0, goodsSum: 6 },
    ].map(({ word, sku, goodsSum }) => ({ userId: builder, skuId: goodsNamed(word).skus[sku]!.id, goodsSum })),
  )

export const seedAddresses = () =>
  seeded('address', [
    {
      userId: builder,
      name: '库房 老陈',
      phone: '0851-84812260',
      regionCode: '52,5201,520113',
      regionValue: '贵州省贵阳市白云区',
      address: '麦架镇建材路 9 号 A&B 库 #3 门',
      isDefault: false,
    },
    {
      userId: builder,
      name: '罗建国',
      phone: '13800138000',
      regionCode: '52,5201,520115',
      regionValue: '贵州省贵阳市观山湖区',
      address: '长岭北路 28 号 2 号楼工地东门',
      isDefault: true,
    },
    {
      userId: operator,
      name: '周德明',
      phone: '13800138001',
      regionCode: '52,5203,520302',
      regionValue: '贵州省遵义市红花岗区',
      address: '南宫山路 16 号 塔吊班宿舍',
      isDefault: false,
    },
  ])
