/*
 * Serves a document library: a category tree, 36 generated documents and their purchase. Replies
 * that describe a document go through `shown`, which blanks the file paths unless the caller has
 * bought it or it is free. Buying takes two calls: `createOrder` files the document under a new
 * order number, then `libraryPay` looks that number up and gives `payBody` a callback that records
 * the purchase. Documents, purchases and orders are kept per world.
 */
import { libraryRoot, TechnologyCenter, type ClassifyVO, type LibraryDocVO } from '../../src/api/technologyCenter.ts'
import { caller, signedIn } from '../accounts.ts'
import { daysAgo, get, need, newId, one, page, post, records, Refusal, seeded, seedId, type Call } from '../kit.ts'
import { payBody } from '../wallet.ts'

const classes: Record<string, string[]> = {
  规范标准: ['国家标准', '行业标准', '贵州省地方标准'],
  施工方案: ['深基坑', '高支模', '塔吊安拆', '外脚手架'],
  技术交底: ['钢筋工程', '模板工程', '混凝土工程', '防水工程'],
  工程资料: ['验收表格', '检验批', '安全台账'],
  造价算量: ['清单计价', '签证结算'],
}
/**
 * The id is derived from the name alone, and documents build their `classifyId` in the same way,
 * so renaming a class moves both together. The arrow in `map` keeps the index from being passed as
 * `children`.
 */
const node = (name: string, children: string[] = []): ClassifyVO => ({
  id: seedId(`class ${name}`),
  name,
  children: children.map((child) => node(child)),
})
const tree = Object.entries(classes).map(([name, children]) => node(name, children))

// The root answer already carries the children, so there is nothing more to load for any other
// parent.
get(TechnologyCenter.lazyList, ({ input }) => (input.parentId === libraryRoot ? tree : []))
get(TechnologyCenter.typeList, () =>
  ['doc', 'pdf', 'xls', 'ppt'].map((type) => ({ label: type.toUpperCase(), value: type })),
)

const titles = [
  '深基坑支护与降水专项施工方案',
  '高支模安全专项施工方案（专家论证版）',
  '塔式起重机安装拆卸方案',
  '悬挑脚手架搭设技术交底',
  '屋面防水工程检验批质量验收记录',
  '混凝土结构工程施工质量验收要点',
  '钢筋加工与绑扎技术交底',
  '装配式叠合板吊装作业指导书',
  '清单计价综合单价分析表',
  '工程签证与结算台账模板',
  '临时用电组织设计',
  '安全文明施工标准化图册',
]
/** Kind and file; slides are offered as PDF. */
const kinds = [
  ['pdf', 'winter-concrete.pdf'],
  ['docx', 'labour-contract.docx'],
  ['xlsx', 'bill-of-quantities.xlsx'],
  ['pptx', 'winter-concrete.pdf'],
  ['doc', 'site-diary.doc'],
] as const

/** Prices in yuan; every third document is free. */
const documents = records(() =>
  seeded(
    'document',
    Array.from({ length: 36 }, (_, i): Omit<LibraryDocVO, 'id'> & { classifyId: string } => {
      // Takes the class at position i % 5, so the 5 must not exceed the number of classes. For i =
      // 13 that is the fourth class, the second title marked as version 2 (14 / 12 rounded up),
      // and a price of 12.
      const [group] = Object.keys(classes).slice(i % 5)
      const [kind, name] = kinds[i % kinds.length]!
      const file = `/api/files/documents/${name}`
      return {
        contentId: seedId(`content ${i}`),
        title:
          titles[i % titles.length]! + (i < titles.length ? '' : `（第 ${Math.ceil((i + 1) / titles.length)} 版）`),
        annexType: kind,
        annexSize: 48_000 + i * 73_313,
        pageNum: 4 + ((i * 7) % 60),
        downloadNum: (i * 37) % 900,
        price: i % 3 ? [5, 12, 18][i % 3] : 0,
        primaryForm: file,
        allPdfForm: name.endsWith('.pdf') ? file : '',
        createTime: daysAgo(i * 3),
        classifyName: group,
        classifyId: seedId(`class ${group}`),
      }
    }),
  ),
)
/** `user document` of each purchase. */
const bought = records(() => new Set<string>())

/** The file of a priced document is told only to those who have bought it. */
function shown(call: Call, document: LibraryDocVO): LibraryDocVO {
  // Visitors who are not signed in get a key starting with "undefined", which matches no purchase
  // because `libraryPay` takes its id from a signed-in user.
  const payed = bought(call.world).has(`${caller(call)?.userId} ${document.id}`)
  const open = payed || !Number(document.price)
  // Works on a copy, so the stored document keeps its paths for those who have paid.
  return { ...document, payed, ...(open ? {} : { primaryForm: '', allPdfForm: '' }) }
}

get(TechnologyCenter.technologyPage, (call) => {
  // The root id stands for all classes, and the empty default keyword is contained in every title.
  const { classifyId, keyword = '' } = call.input
  const found = documents(call.world).filter(
    (document) =>
      document.title!.includes(keyword) && (classifyId === libraryRoot || document.classifyId === classifyId),
  )
  return page(
    found.map((document) => shown(call, document)),
    call.input,
  )
})
/**
 * `id` names the input field to read, not a value: `createOrder` receives the content id in a
 * field called `id`, while `addDown` expects the document's own id there.
 */
const byContent = ({ world, input }: Call, id: string) => {
  const document = documents(world).find(({ contentId }) => contentId === input[id])
  if (!document) throw new Refusal('文档不存在')
  return document
}
get(TechnologyCenter.technologyInfo, (call) => shown(call, byContent(call, 'contentId')))
get(TechnologyCenter.myBuy, (call) => {
  signedIn(call)
  // `payed` is set by `shown`, so the mapping has to come before the filter. Free documents are
  // left out unless they were bought as well.
  const own = documents(call.world).map((document) => shown(call, document))
  return page(
    own.filter(({ payed }) => payed),
    call.input,
  )
})
get(TechnologyCenter.addDown, ({ world, input }) => {
  const document = one(documents(world), input.id)
  document.downloadNum = Number(document.downloadNum) + 1
  return null
})

const orders = records(() => new Map<string, LibraryDocVO>())
post(TechnologyCenter.createOrder, (call) => {
  signedIn(call)
  const document = byContent(call, 'id')
  const orderNo = newId()
  orders(call.world).set(orderNo, document)
  // The price goes out in hundredths of a yuan, so 12 yuan becomes 1200; `libraryPay` multiplies
  // in the same way.
  return { orderNo, price: Number(document.price) * 100 }
})
post(TechnologyCenter.libraryPay, (call) => {
  const { userId } = signedIn(call)
  const { orderNo } = need(call.input, { orderNo: '订单号' })
  const document = orders(call.world).get(orderNo)
  if (!document) throw new Refusal('订单不存在')
  // The purchase is recorded when `payBody` runs the callback, not when the bill is made. As
  // `bought` is a set, recording it twice changes nothing.
  return payBody(call, Number(document.price) * 100, () => bought(call.world).add(`${userId} ${document.id}`))
})
