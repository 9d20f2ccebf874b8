import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { upload } from '@/platform/network'
import { pageKey } from '@/platform/pages'
import picRow from './picRow.vue'

const file = new File(['a'], 'a.png')
vi.mock('@/platform/media', async (load) => ({ ...(await load<object>()), chooseImages: async () => [file] }))
vi.mock('@/platform/network', () => ({
  upload: vi.fn<typeof upload>(async () => ({ status: 200, text: '{"code":200,"data":{"link":"/a.png"}}' })),
}))

test('a picture is uploaded with the extra form fields of its row', async () => {
  const row = mount(picRow, {
    props: { label: '头像', fields: { user: 'test' } },
    global: { provide: { [pageKey]: { backHooks: new Set(), restored: {}, kept: new Map() } } },
  })
  await row.get('.upload-add').trigger('click')
  await flushPromises()
  expect(vi.mocked(upload).mock.lastCall).toMatchObject([/put-file/, file, { fields: { user: 'test' } }])
  expect(row.emitted('update:modelValue')).toEqual([['/a.png']])
  row.unmount()
})
