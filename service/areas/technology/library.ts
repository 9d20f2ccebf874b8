import { libraryRoot, TechnologyCenter, type ClassifyVO, type LibraryDocVO } from '../../../src/api/technologyCenter.ts'
import { marks, signedIn } from '../../accounts.ts'
import {
  daysAgo,
  get,
  one,
  page,
  post,
  records,
  Refusal,
  seedId,
  seedText,
  table,
  where,
  type Call,
} from '../../kit.ts'
import { payBody, sell } from '../../wallet.ts'

// A line: class, the class below it, kind, price in yuan, downloads, pages, title.
const lines = table(seedText('library'))
/** Slides are offered as PDF. */
const files: Record<string, string> = {
  pdf: 'winter-concrete.pdf',
  pptx: 'winter-concrete.pdf',
  docx: 'labour-contract.docx',
  doc: 'site-diary.doc',
  xlsx: 'bill-of-quantities.xlsx',
}

const classId = (name: string) => seedId(`class ${name}`)
const node = (name: string, children: string[] = []): ClassifyVO => ({
  id: classId(name),
  name,
  children: children.map((child) => node(child)),
})
const classes = [...new Set(lines.map(([top = '']) => top))].map((top) =>
  node(top, [...new Set(lines.filter(([own]) => own === top).map(([, below = '']) => below))]),
)

get(TechnologyCenter.lazyList, ({ input }) => (input.parentId === libraryRoot ? classes : []))
get(TechnologyCenter.typeList, () =>
  ['doc', 'pdf', 'xls', 'ppt'].map((type) => ({ label: type.toUpperCase(), value: type })),
)

interface Document extends LibraryDocVO {
  title: string
  /** Of both its classes, joined by "," */
  classifyId: string
}
const documents = records(() =>
  lines.map(([top = '', below = '', kind = '', price, downloads, pages, title = ''], i): Document => {
    const file = `/api/files/documents/${files[kind]}`
    return {
      id: seedId(`document ${i}`),
      contentId: seedId(`content ${i}`),
      title,
      annexType: kind,
      annexSize: Number(pages) * 18_430,
      pageNum: Number(pages),
      downloadNum: Number(downloads),
      price: Number(price),
      primaryForm: file,
      allPdfForm: file.endsWith('.pdf') ? file : '',
      createTime: daysAgo(i * 3),
      classifyName: below,
      classifyId: [top, below].map(classId).join(','),
    }
  }),
)
const bought = marks()

/** The file of a priced document is told only to those who have bought it. */
function shown(call: Call, document: LibraryDocVO): LibraryDocVO {
  const payed = bought.has(call, document.id)
  const open = payed || !Number(document.price)
  return { ...document, payed, ...(open ? {} : { primaryForm: '', allPdfForm: '' }) }
}

get(TechnologyCenter.technologyPage, (call) => {
  const { classifyId, keyword = '' } = call.input
  const inClass = where(documents(call.world), { classifyId: classifyId === libraryRoot ? '' : classifyId })
  return page(
    inClass.filter(({ title }) => title.includes(keyword)),
    call.input,
    (document) => shown(call, document),
  )
})
const byContent = ({ world, input }: Call, id: string) => {
  const document = documents(world).find(({ contentId }) => contentId === input[id])
  if (!document) throw new Refusal('文档不存在')
  return document
}
get(TechnologyCenter.technologyInfo, (call) => shown(call, byContent(call, 'contentId')))
get(TechnologyCenter.myBuy, (call) => {
  signedIn(call)
  const own = documents(call.world).filter(({ id }) => bought.has(call, id))
  return page(own, call.input, (document) => shown(call, document))
})
get(TechnologyCenter.addDown, ({ world, input }) => {
  const document = one(documents(world), input.id)
  document.downloadNum = Number(document.downloadNum) + 1
})

post(TechnologyCenter.createOrder, (call) => {
  const { id, price } = byContent(call, 'id')
  return sell(call, {
    price: Number(price) * 100,
    has: (buyer) => bought.has(buyer, id),
    paid: (buyer) => bought.add(buyer, id),
  })
})
post(TechnologyCenter.libraryPay, payBody)
