/*
 * Shows kits of exam materials, sells the files in them and delivers each file once it is open to
 * the caller. Whether a file was bought is worked out from the orders in orders.ts on each request
 * and is not stored here. The one piece of state kept here is a count of downloads per world,
 * which the download route raises and which is added to the seeded figure when a kit is shown.
 */
import { readFile } from 'node:fs/promises'
import { Exam, type MaterialKitVO, type MaterialVO } from '../../../src/api/exam.ts'
import { signedIn } from '../../accounts.ts'
import { get, need, one, page, post, records, Refusal, type Call } from '../../kit.ts'
import { seedKits } from '../../seeds/courses.ts'
import { isAskedFor } from './categories.ts'
import { bought, order } from './orders.ts'

/**
 * Sent as payStatus when every material of a kit is open to the caller, so a kit of free files has
 * it from the start; otherwise payStatus is 0.
 */
const nothingLeft = 2

/** Downloads of each file. */
const downloads = records(() => new Map<string, number>())

type Material = (typeof seedKits)[number]['materials'][number]

/**
 * A price of 0 opens the file without looking at orders.
 */
const isOpen = (call: Call, { id, price }: Material) => !price || bought(call, id)

/**
 * ynPay means bought, not open: a free file has its url filled in while ynPay stays false.
 */
const shown = (call: Call, material: Material): MaterialVO => ({
  ...material,
  ynPay: bought(call, material.id),
  url: isOpen(call, material) ? material.url : '',
  downloads: material.downloads + (downloads(call.world).get(material.id) ?? 0),
})

const shownKit =
  (call: Call) =>
  (kit: (typeof seedKits)[number]): MaterialKitVO => ({
    ...kit,
    materials: kit.materials.map((material) => shown(call, material)),
    payStatus: kit.materials.every((material) => isOpen(call, material)) ? nothingLeft : 0,
  })

post(Exam.materialkit, (call) =>
  page(
    seedKits.filter(({ categoryId }) => isAskedFor(categoryId, call.input.categoryId)),
    call.input,
    shownKit(call),
  ),
)
get(Exam.myMaterialkit, (call) => {
  signedIn(call)
  const own = seedKits.filter(({ materials }) => materials.some(({ id }) => bought(call, id)))
  return page(own, call.input, shownKit(call))
})

post(Exam.materialkitUnified, (call) => {
  const { ids, kitId } = need(call.input, { ids: '资料', kitId: '资料包' })
  const kit = one(seedKits, kitId, '资料不存在')
  // Ids arrive as "a,b" and each is looked up within this kit, not across all kits.
  const materials = String(ids)
    .split(',')
    .map((id) => one(kit.materials, id, '资料不存在'))
  // Several files are sold under the kit's name, a single one under its own. The first element
  // exists because split returns at least one part.
  return order(call, 'material', materials, materials.length > 1 ? kit.name : materials[0]!.name)
})

/**
 * The slash at the end matters: without it, resolving a file name against this URL would replace
 * the folder instead of going into it.
 */
const files = new URL('../../files/', import.meta.url)
get(Exam.download, async (call) => {
  signedIn(call)
  const material = one(
    seedKits.flatMap(({ materials }) => materials),
    call.input.id,
    '资料不存在',
  )
  if (!isOpen(call, material)) throw new Refusal('请先购买这份资料')
  downloads(call.world).set(material.id, (downloads(call.world).get(material.id) ?? 0) + 1)
  // Only the last part of the url is used, so a path ending in /plans/a.pdf reads a.pdf from the
  // files folder.
  return new Response(await readFile(new URL(material.url.split('/').at(-1)!, files)))
})
