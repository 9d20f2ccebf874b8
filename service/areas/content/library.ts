// Documents of the technology library, and templates for contracts and accounting.
import { Content, contentRoots, type ArticleVO, type LibraryDocVO } from '../../../src/api/content.ts'
import { LegalCenter } from '../../../src/api/legalCenter.ts'
import { TechnologyCenter } from '../../../src/api/technologyCenter.ts'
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
import { filed, type Root } from './categories.ts'

/** The sample file for each type; slides come as PDF. */
const files: Record<string, string> = {
  pdf: 'winter-concrete.pdf',
  pptx: 'winter-concrete.pdf',
  docx: 'labour-contract.docx',
  doc: 'site-diary.doc',
  xlsx: 'bill-of-quantities.xlsx',
}

get(Content.documentTypes, () =>
  ['doc', 'pdf', 'xls', 'ppt'].map((type) => ({ label: type.toUpperCase(), value: type })),
)

/**
 * What the service keeps for a document. The title and the joined category ids are required here
 * because the list filters by both.
 */
interface Document extends LibraryDocVO {
  title: string
  /** The ids of both its categories, joined by ",". */
  classifyId: string
}
/** Each document's category, then its file type, price in yuan, downloads, pages and title. */
const lines = [
  ...table(seedText('library')).map(([top = '', below = '', ...line]) => ({
    at: filed('library', top, below),
    below,
    line,
  })),
  ...table(seedText('templates')).map(([root, below = '', ...line]) => ({
    at: filed(root as Root, below),
    below,
    line,
  })),
]
/**
 * The position `i` runs on from the library lines into the templates and is the source of both ids
 * and the date: the tenth document has `i` 9 and is 27 days old. A line inserted in the middle
 * therefore shifts the ids of all documents after it.
 */
const documents = records(() =>
  lines.map(({ at, below, line: [kind = '', price, downloads, pages, title = ''] }, i): Document => {
    // Each type in the seeds needs an entry in `files`, or the path would end in "undefined".
    // Whether there is a PDF form depends on the sample file, not on the type: a pptx has one, a
    // docx gets an empty `allPdfForm`.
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
      classifyId: at,
      fileName: `${title}.${kind}`,
    }
  }),
)
/**
 * Holds the `id` of bought documents, not their `contentId`; `shown`, `myBuy` and `createOrder`
 * have to agree on that.
 */
const bought = marks()

/** Only buyers get the address of a priced document's file. */
function shown(call: Call, document: LibraryDocVO): LibraryDocVO {
  const payed = bought.has(call, document.id)
  // A price of 0 leaves the file open to everyone, while `payed` still tells only about a
  // purchase.
  const open = payed || !Number(document.price)
  // Returns a copy. Blanking the addresses in the stored document would take them from its buyers
  // as well.
  return { ...document, payed, ...(open ? {} : { primaryForm: '', allPdfForm: '' }) }
}

get(Content.documents, (call) => {
  // `documents` holds the templates, too, so a request without a category falls back to the root
  // of the library. An empty keyword is part of any title and filters nothing.
  const { classifyId = contentRoots.library, keyword = '' } = call.input
  const inClass = where(documents(call.world), { classifyId })
  return page(
    inClass.filter(({ title }) => title.includes(keyword)),
    call.input,
    (document) => shown(call, document),
  )
})
/**
 * `id` is the name of the input field to read, not a value. The field holds a `contentId` in
 * either case, even where `createOrder` reads it from a field called `id`.
 */
const byContent = ({ world, input }: Call, id: string) => {
  const document = documents(world).find(({ contentId }) => contentId === input[id])
  if (!document) throw new Refusal('文档不存在')
  return document
}
get(Content.document, (call) => shown(call, byContent(call, 'contentId')))
get(TechnologyCenter.myBuy, (call) => {
  signedIn(call)
  const own = where(documents(call.world), { classifyId: call.input.classifyId }).filter(({ id }) =>
    bought.has(call, id),
  )
  return page(own, call.input, (document) => shown(call, document))
})
// Here `input.id` is the document's own `id`, unlike in `createOrder`. The count is changed in the
// stored document, so later lists show it.
get(TechnologyCenter.addDown, ({ world, input }) => {
  const document = one(documents(world), input.id)
  document.downloadNum = Number(document.downloadNum) + 1
})

post(LegalCenter.addDown, ({ world, input }) => {
  // This request names a file instead of an id, so the title with its extension has to match
  // exactly. An unknown name changes nothing and is no error.
  const document = documents(world).find(({ fileName }) => fileName === input.fileName)
  if (document) document.downloadNum = Number(document.downloadNum) + 1
})

/** A document, as the articles' path returns it. */
export function documentArticle(call: Call, contentId: string): ArticleVO | undefined {
  // An unknown id gives undefined here, where `byContent` refuses the request.
  const document = documents(call.world).find((document) => document.contentId === contentId)
  if (!document) return undefined
  // Going through `shown` keeps the address of an unpaid file out of the article as well. `rest`
  // still carries the document's own `id`, which `contentId` must replace after the spread.
  const { title, createTime, ...rest } = shown(call, document)
  return {
    ...rest,
    id: contentId,
    title: title ?? '',
    createTime,
    browseNum: Number(document.downloadNum) * 3,
    commented: true,
    source: '范本库',
    downloadNum: Number(document.downloadNum),
    richText: `<p>${title}，可以直接下载使用，横线处按实际情况填写。</p>`,
  }
}

post(TechnologyCenter.createOrder, (call) => {
  // The price is read from the stored document, not from the request.
  const { id, price } = byContent(call, 'id')
  // Prices are kept in yuan and sold in hundredths, so 12 yuan become 1200. Ordering marks nothing
  // as bought; that is left to the `paid` callback, which stores the `id` that `shown` looks for.
  return sell(call, { price: Number(price) * 100, paid: (buyer) => bought.add(buyer, id) })
})
post(TechnologyCenter.libraryPay, payBody)
