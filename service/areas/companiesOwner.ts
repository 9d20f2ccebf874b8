// What an owner keeps of a company: its data, its registered staff and its certificates.
import { CompanyCenter, type CompanyQualificationVO, type CompanyTalentVO } from '../../src/api/companyCenter.ts'
import { path, type Path } from '../../src/api/path.ts'
import { get, need, now, one, page, post, Refusal, remove, save, type World } from '../kit.ts'
import { certificates, claimedCompany, ownCompanies, shown, staff } from './companies.ts'

get(CompanyCenter.companyListUser, (call) =>
  page(
    ownCompanies(call).map((company) => shown(call, company)),
    call.input,
  ),
)

const editable = [
  'name',
  'companyType',
  'companyIndustry',
  'companyNature',
  'companyScale',
  'contacts',
  'position',
  'phone',
  'weixin',
  'qq',
  'email',
]

post(CompanyCenter.companySubmit, (call) => {
  const company = claimedCompany(call, call.input.id)
  need(call.input, { name: '企业名称', companyType: '企业类型' })
  for (const field of editable) if (field in call.input) Object.assign(company, { [field]: call.input[field] })
  return null
})

interface Kept {
  id?: string
  companyId?: string
  /** 1 cannot be deleted. */
  status?: number
  createTime?: string
}
type Paths<T> = Record<'info', Path<T>> & Record<'add' | 'update' | 'del', Path<null>>

/** Records that only the company's owner reads whole, adds, changes and deletes. */
function ownerKeeps<T extends Kept>(rows: (world: World) => T[], paths: Paths<T>, needed: Record<string, string>) {
  get(path<T>(`${paths.info}:id`), (call) => {
    const row = one(rows(call.world), call.request.param('id'))
    claimedCompany(call, row.companyId)
    return row
  })
  post(paths.add, (call) => {
    const { id: companyId } = claimedCompany(call, need(call.input, needed).companyId)
    const own: Kept = { id: undefined, companyId, status: 0, createTime: now() }
    save(rows(call.world), { ...call.input, ...own } as Partial<T>)
    return null
  })
  post(paths.update, (call) => {
    const { id, companyId, status } = one(rows(call.world), need(call.input, needed).id)
    claimedCompany(call, companyId)
    save(rows(call.world), { ...call.input, id, companyId, status } as Partial<T>)
    return null
  })
  post(paths.del, (call) => {
    for (const id of call.body) {
      const { companyId, status } = one(rows(call.world), id)
      claimedCompany(call, companyId)
      if (status === 1) throw new Refusal('该记录不能删除')
    }
    remove(rows(call.world), call.body)
    return null
  })
}

get(CompanyCenter.tianyanList, ({ world, input }) => {
  const found = staff(world).filter(({ companyId }) => companyId === input.companyId)
  return page(
    found.map((person) => ({ ...person, idCard: undefined })),
    input,
  )
})
ownerKeeps<CompanyTalentVO>(
  staff,
  {
    info: CompanyCenter.tianyanInfo,
    add: CompanyCenter.tianyanSubmit,
    update: CompanyCenter.tianyanUpdate,
    del: CompanyCenter.tianyanDel,
  },
  { name: '姓名', certTypeName: '证书类别', certNames: '证书名称', certNo: '证书编号' },
)

get(CompanyCenter.tianyanCertList, ({ world, input }) =>
  page(
    certificates(world).filter(({ companyId }) => companyId === input.companyId),
    input,
  ),
)
ownerKeeps<CompanyQualificationVO>(
  certificates,
  {
    info: CompanyCenter.tianyanCertInfo,
    add: CompanyCenter.tianyanCertSubmit,
    update: CompanyCenter.tianyanCertUpdate,
    del: CompanyCenter.tianyanCertDel,
  },
  { qualifyIds: '证书' },
)
