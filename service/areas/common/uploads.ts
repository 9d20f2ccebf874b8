import { $api } from '../../../src/api/global.ts'
import { path } from '../../../src/api/path.ts'
import type { UploadedFile } from '../../../src/api/types.ts'
import { keepApart } from '../../keptApart.ts'
import { get, newId, post, records, Refusal, type Call } from '../../kit.ts'

const files = records(() => new Map<string, File>())

function keep({ world, input: { file }, request }: Call): UploadedFile {
  if (!(file instanceof File)) throw new Refusal('请选择要上传的文件')
  const id = newId()
  files(world).set(id, file)
  return { link: new URL(`/api/files/${id}`, request.url).href, originalName: file.name }
}
post($api.putFile, keep)
post(path<UploadedFile>('/api/blade-resource/oss/endpoint/put-file'), keep)

get(path('/api/files/:id'), ({ world, request }) => {
  const file = files(world).get(request.param('id') ?? '')
  if (!file) throw new Refusal('文件不存在', 404, 404)
  const headers = new Headers({ 'content-type': file.type, 'x-content-type-options': 'nosniff' })
  keepApart(headers)
  return new Response(file, { headers })
})
