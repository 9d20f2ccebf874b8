import { computed, onScopeDispose, ref, type Ref } from 'vue'
import { $api } from '@/api/global'
import type { Path } from '@/api/path'
import type { UploadedFile } from '@/api/types'
import { confirm, toast } from '@/platform/dialogs'
import { chooseImages, chooseVideo } from '@/platform/media'
import { $http, isOK } from '@/utils/request'

export interface UploadSettings {
  max?: number
  url?: Path<UploadedFile>
  /** Further form fields that go with each file. */
  fields?: Record<string, string>
  video?: boolean
  /** Keeps what the upload answered instead of the link alone. */
  whole?: boolean
  /** The question after which pictures that fill all places give way to new ones. */
  full?: string
  /** What a tap says once all places are filled. Without it there is nothing to tap then. */
  limit?: string
}

interface Sending {
  file: File
  shown: string
  part: number
  failed: boolean
  sent?: UploadedFile
}

/** Files of a form on their way. What could not be sent stays in its place, to be sent again. */
export function useUploads<Kept extends string | UploadedFile>(files: Ref<Kept[]>, settings: UploadSettings) {
  const what = settings.video ? '视频' : '图片'
  const sending = ref<Sending[]>([])
  /** By their links: what was chosen here is shown as it lies on the phone, and need not come back over the line. */
  const chosen = new Map<string, string>()
  onScopeDispose(() => [...chosen.values()].forEach(URL.revokeObjectURL))
  const room = computed(() => (settings.max ?? 1) - files.value.length - sending.value.length)

  async function send(item: Sending) {
    const { url = $api.putFile, fields } = settings
    item.failed = false
    const onProgress = (part: number) => (item.part = part)
    const answer = await $http.urlFileUpload(url, { files: [item.file], fields, onProgress }).catch(() => undefined)
    if (!isOK(answer) || !answer.data?.link) {
      item.failed = true
      return toast(`${what}没有传上去，点一下重试`)
    }
    item.sent = answer.data
    handOn()
  }
  /** In the order of choosing: what is sent waits for those before it. */
  function handOn() {
    const waiting = sending.value.findIndex(({ sent }) => !sent)
    const done = sending.value.splice(0, waiting < 0 ? Infinity : waiting)
    for (const { sent, shown } of done) chosen.set(sent!.link, shown)
    const kept = done.map(({ sent }) => (settings.whole ? sent : sent!.link) as Kept)
    if (done.length) files.value = [...files.value, ...kept].slice(-(settings.max ?? 1))
  }
  function drop(item: Sending) {
    URL.revokeObjectURL(item.shown)
    sending.value = sending.value.filter((other) => other !== item)
    handOn()
  }
  async function add() {
    const { full, limit, video } = settings
    if (room.value <= 0 && limit) return toast(limit, { ms: 2000 })
    if (room.value <= 0 && full) {
      if (!(await confirm({ title: '温馨提示', text: full }))) return
      files.value = []
    }
    for (const file of await (video ? chooseVideo() : chooseImages(Math.max(1, room.value)))) {
      sending.value.push({ file, shown: URL.createObjectURL(file), part: 0, failed: false })
      void send(sending.value.at(-1)!)
    }
  }
  const urlOf = (link: string) => chosen.get(link) ?? link
  return { what, sending, room, send, drop, add, urlOf }
}
