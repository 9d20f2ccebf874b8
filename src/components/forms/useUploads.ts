import { computed, onScopeDispose, ref, type Ref } from 'vue'
import { $api } from '@/api/global'
import type { Path } from '@/api/path'
import type { UploadedFile } from '@/api/types'
import { confirm, toast } from '@/platform/dialogs'
import { chooseImages, chooseVideo, storedPhotos, useChosen } from '@/platform/media'
import { keep, usePage } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'

export interface UploadSettings {
  max?: number
  url?: Path<UploadedFile>
  /** Extra form fields for each upload. */
  fields?: Record<string, string>
  video?: boolean
  /** Stores the upload's record with the file's name, instead of only its link. */
  fullRecord?: boolean
  /** Asked when the user adds more than `max`. Confirming replaces all files. */
  replaceQuestion?: string
  /** Shown when the user adds more than `max`. Without it, the button disappears. */
  limitText?: string
}

interface Upload {
  file: File
  /** A local URL that shows the file. */
  preview: string
  /** From 0 to 1. */
  progress: number
  failed: boolean
  /** Aborted when the user removes the file or leaves the form: the next ones needn't wait for it. */
  removal: AbortController
  uploaded?: UploadedFile
}

/** Uploads files of a form. Failed uploads stay in the form and can be retried. */
export function useUploads<Stored extends string | UploadedFile>(files: Ref<Stored[]>, settings: UploadSettings) {
  const kindName = settings.video ? '视频' : '图片'
  const uploads = ref<Upload[]>([])
  const page = usePage()
  /** The local URLs of uploaded files by their links, so that they aren't downloaded again. */
  const previews = new Map<string, string>()
  onScopeDispose(() => {
    for (const { removal } of uploads.value) removal.abort()
    previews.forEach((url) => URL.revokeObjectURL(url))
  })
  const free = computed(() => (settings.max ?? 1) - files.value.length - uploads.value.length)

  /** One at a time: on a weak line the first ones arrive soon, and no other times out meanwhile. */
  let last = Promise.resolve()
  function send(item: Upload) {
    Object.assign(item, { failed: false, progress: 0 })
    last = last.then(() => upload(item))
  }
  async function upload(item: Upload) {
    const { signal } = item.removal
    if (signal.aborted) return
    const { url = $api.putFile, fields } = settings
    const onProgress = (part: number) => (item.progress = part)
    const sent = { files: [item.file], fields, onProgress, signal }
    const answer = await $http.urlFileUpload(url, sent).catch(() => undefined)
    if (signal.aborted) return
    if (!isOK(answer) || !answer.data?.link) {
      item.failed = true
      // Otherwise the service has told why.
      if (!answer) toast(`${kindName}没有传上去，点一下重试`)
      return
    }
    item.uploaded = answer.data
    store()
  }
  /**
   * Keeps the order of selection: a finished upload waits for those before it. A failed one would otherwise move away from
   * the thumb that retries it.
   */
  function store() {
    const unfinished = uploads.value.findIndex(({ uploaded }) => !uploaded)
    const done = uploads.value.splice(0, unfinished < 0 ? Infinity : unfinished)
    for (const { uploaded, preview } of done) previews.set(uploaded!.link, preview)
    const stored = done.map(({ uploaded }) => (settings.fullRecord ? uploaded : uploaded!.link) as Stored)
    if (!done.length) return
    // After a restart, nobody may have touched the page yet: this is the user's input all the same (useDraft.ts).
    page.layer?.dispatchEvent(new Event('input'))
    files.value = [...files.value, ...stored].slice(-(settings.max ?? 1))
  }
  function discard(item: Upload) {
    item.removal.abort()
    URL.revokeObjectURL(item.preview)
    uploads.value = uploads.value.filter((other) => other !== item)
    store()
  }
  function sendAll(chosen: File[]) {
    for (const file of chosen) {
      const preview = URL.createObjectURL(file)
      uploads.value.push({ file, preview, progress: 0, failed: false, removal: new AbortController() })
      send(uploads.value.at(-1)!)
    }
  }
  async function goOn(names: string[]) {
    const photos = await storedPhotos(names)
    sendAll(photos)
    const lost = names.length - photos.length
    if (lost) toast(`有${lost}个${kindName}没有传完，请重新添加`)
  }
  // The phone has dropped the page, and the files with it.
  const unfinished = keep(() => uploads.value.map(({ file }) => file.name))
  if (unfinished?.length) void goOn(unfinished)
  const choose = useChosen(() => (settings.video ? chooseVideo() : chooseImages(Math.max(1, free.value))), sendAll)
  async function add() {
    const { replaceQuestion, limitText } = settings
    if (free.value <= 0 && limitText) return toast(limitText, { ms: 2000 })
    if (free.value <= 0 && replaceQuestion) {
      if (!(await confirm({ title: '温馨提示', text: replaceQuestion }))) return
      files.value = []
    }
    await choose()
  }
  const urlOf = (link: string) => previews.get(link) ?? link
  return { kindName, uploads, free, send, discard, add, urlOf }
}
