// Schools with their news and public classes.
import {
  ArchitectureSchool,
  type PublicClassVO,
  type SchoolNewsVO,
  type SchoolVO,
} from '../../../src/api/architectureSchool.ts'
import { daysAgo, get, one, page, post, seedId, seedText, table, where, type Call } from '../../kit.ts'

// Columns: name, mark, nature, the body above it, address, kind.
const schools = table(seedText('schools')).map(
  ([title = '', logo, nature, subjection, address, schoolType = ''], i): SchoolVO & { schoolType: string } => ({
    id: seedId(`school ${i}`),
    logo: `/static/seed/logo-${logo}.svg`,
    title,
    nature,
    subjection,
    address,
    schoolType,
    h5WebUrl: `www.example.com/school/${i}`,
    h5InfoUrl: `https://www.example.com/school/${i}/info`,
  }),
)
const listSchools = ({ input }: Call) => page(where(schools, { schoolType: input.schoolType }), input)
get(ArchitectureSchool.schoolList, listSchools)
post(ArchitectureSchool.schoolList, listSchools)

// Columns: type, days ago, school, title, what it says.
const news = table(seedText('schoolNews')).map(
  ([type = '', days, source, title = '', text], i): SchoolNewsVO & { type: string } => ({
    type,
    title,
    source,
    createTime: daysAgo(Number(days)),
    hit: 1_280 - i * 83,
    content: `<p>${text}</p><h3>怎么咨询</h3><p>拨打招生办公室电话，或在"升学历"里留下联系方式。</p>`,
  }),
)
get(ArchitectureSchool.cmsList, ({ input }) => page(where(news, { type: input.type }), input))

// Columns: title, price, former price, offer, school, lecturer, picture.
const classes = table(seedText('publicClasses')).map(
  ([title = '', price, oldPrice, activity, companyName, lecturerName, picture], i): PublicClassVO => ({
    id: seedId(`public class ${i}`),
    title,
    covers: `/static/seed/work-${picture}.jpg`,
    price: Number(price),
    oldPrice: Number(oldPrice),
    activity,
    companyName,
    lecturerName,
    details: `<p>${title}，共八节，每节四十分钟，结业有练习。</p><p>适合刚入行的同学和准备转岗的工友。</p>`,
  }),
)
get(ArchitectureSchool.publicclassList, ({ input }) => page(classes, input))
get(ArchitectureSchool.publicclassDetail, ({ input }) => one(classes, input.id, '公开课不存在'))
