// @vitest-environment node
import { expect, test } from 'vitest'
import { Common } from '../../../src/api/common.ts'
import { $api } from '../../../src/api/global.ts'
import { ProjectCenter } from '../../../src/api/projectCenter.ts'
import { TechnologyCenter } from '../../../src/api/technologyCenter.ts'
import type { DictTreeVO } from '../../../src/api/types.ts'
import { app } from '../../standIn.ts'
import { testPhone } from '../../testPhone.ts'
import { dictKeys, dictLabels } from './dictionaries.ts'

const phone = testPhone()

test('a dictionary is a tree whose keys and labels lead to each other', async () => {
  const { data } = await phone.get($api.dictionaryTree, { code: 'EnterpriseQualification' })
  const keys = (nodes: DictTreeVO[]): string[] => nodes.flatMap((node) => [node.dictKey, ...keys(node.children ?? [])])
  expect(new Set(keys(data)).size).toBe(keys(data).length)
  expect(data[0]?.children?.[1]?.children?.[0]).toMatchObject({ dictKey: '10201', dictValue: '特级' })

  expect(dictKeys('jobs_class', '钢筋工')).toBe('sub_jobs_EN06,sub_jobs_EN0601')
  expect(dictLabels('jobs_class', 'sub_jobs_EN06,sub_jobs_EN0601', '/')).toBe('建筑工人/钢筋工')
  expect(dictLabels('job_status', 0)).toBe('在职-有机会考虑')
})

test.each([
  [{ parentCode: '00', another: 0 }, 34, '北京市', undefined],
  [{ another: 0, code: 52 }, 9, '贵阳市', undefined],
  [{ parentCode: '5201' }, 10, '南明区', undefined],
  [{ parentCode: '1301' }, 1, '市辖区', undefined],
  [{ parentCode: '52' }, 9, '贵阳市', '南明区'],
  [{}, 9, '贵阳市', '南明区'],
])('regions below %o', async (query, length, first, child) => {
  const { data } = await phone.get(Common.areaCodesCitys, query)
  expect(data).toHaveLength(length)
  expect([data[0]?.name, data[0]?.children?.[0]?.name]).toEqual([first, child])
})

test('an uploaded file comes back byte for byte, and cannot run as a page of the app', async () => {
  const form = new FormData()
  form.append('file', new File([new Uint8Array([0, 255, 10])], '营业执照.html', { type: 'text/html' }))
  const { data } = await phone.post($api.putFile, form)
  expect(data.originalName).toBe('营业执照.html')
  const file = await app.request(data.link, { headers: phone.headers })
  expect([...new Uint8Array(await file.arrayBuffer())]).toEqual([0, 255, 10])
  expect(file.headers.get('content-security-policy')).toBe('sandbox')
  expect(await phone.post($api.putFile, new FormData())).toMatchObject({ code: 400 })
})

test('records name their files by whole addresses, also in the JSON texts that they keep', async () => {
  const { data } = await phone.get(TechnologyCenter.technologyPage, { current: 1, size: 1 })
  expect(data.records[0]?.primaryForm).toMatch(/^http:\/\/service\/api\/files\//)
  const providers = await phone.get(ProjectCenter.providerList, { current: 1, size: 10 })
  const videos = providers.data.records.flatMap(({ privaterVideo }) => privaterVideo ?? [])
  expect(JSON.parse(videos[0]!).link).toMatch(/^http:\/\/service\/api\/files\//)
})
