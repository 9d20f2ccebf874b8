// What a company's owner can edit: its data, its registered staff and its certificates.
import { CompanyCenter, type CompanyQualificationVO, type CompanyTalentVO } from '../../../src/api/companyCenter.ts'
import { path, type Path } from '../../../src/api/path.ts'
import type { PageVO } from '../../../src/api/types.ts'
import { get, need, one, page, post, remove, save, type World } from '../../kit.ts'
import { certificates, claimedCompany, ownCompanies, shown, staff } from './companies.ts'

get(CompanyCenter.companyListUser, (call) => page(ownCompanies(call), call.input, (company) => shown(call, company)))

const editable =
  'name companyType companyIndustry companyNature companyScale contacts position phone weixin qq email'.split(' ')

post(CompanyCenter.companySubmit, (call) => {
  const company = claimedCompany(call, call.input.id)
  need(call.input, { name: '企业名称', companyType: '企业类型' })
  for (const field of editable) if (field in call.input) Object.assign(company, { [field]: call.input[field] })
})

interface Stored {
  id?: string
  companyId?: string
  /** 1 cannot be deleted. */
  status?: number
}
type Paths<T> = Record<'list', Path<PageVO<T>>> & Record<'info', Path<T>> & Record<'add' | 'update' | 'del', Path<null>>

/** The paths for a company's records: everybody gets a list of them as `shown`, only the owner can edit them. */
function serveRecords<T extends Stored>(
  rows: (world: World) => T[],
  paths: Paths<T>,
  needed: Record<string, string>,
  shown = (row: T) => row,
) {
  get(paths.list, ({ world, input }) =>
    page(
      rows(world).filter(({ companyId }) => companyId === input.companyId),
      input,
      shown,
    ),
  )
  get(path<T>(`${paths.info}:id`), (call) => {
    const row = one(rows(call.world), call.request.param('id'))
    claimedCompany(call, row.companyId)
    return row
  })

  post(paths.add, (call) => {
    const company = claimedCompany(call, need(call.input, needed).companyId)
    save(rows(call.world), { ...call.input, id: undefined }, { companyId: company.id } as Partial<T>)
  })
  post(paths.update, (call) => {
    const { companyId } = one(rows(call.world), need(call.input, needed).id)
    save(rows(call.world), call.input, { companyId: claimedCompany(call, companyId).id } as Partial<T>)
  })

  post(paths.del, (call) => {
    const all = rows(call.world)
    for (const id of [call.body].flat()) claimedCompany(call, one(all, id).companyId)
    const undecided = all.filter(({ status }) => status !== 1)
    remove(all, call.body, undecided)
  })
}

serveRecords<CompanyTalentVO>(
  staff,
  {
    list: CompanyCenter.tianyanList,
    info: CompanyCenter.tianyanInfo,
    add: CompanyCenter.tianyanSubmit,
    update: CompanyCenter.tianyanUpdate,
    del: CompanyCenter.tianyanDel,
  },
  { name: '姓名', certTypeName: '证书类别', certNames: '证书名称', certNo: '证书编号' },
  (person) => ({ ...person, idCard: undefined }),
)
serveRecords<CompanyQualificationVO>(
  certificates,
  {
    list: CompanyCenter.tianyanCertList,
    info: CompanyCenter.tianyanCertInfo,
    add: CompanyCenter.tianyanCertSubmit,
    update: CompanyCenter.tianyanCertUpdate,
    del: CompanyCenter.tianyanCertDel,
  },
  { qualifyIds: '证书' },
)
