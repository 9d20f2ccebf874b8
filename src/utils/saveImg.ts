import { loading, toast } from '@/platform/dialogs'
import { savePicture } from '@/platform/media/album'
import { fetchLink } from './links'

/** Saves a picture to the photo album and toasts the result. */
export async function saveImg(link: string) {
  const end = loading('保存中...')
  try {
    await savePicture(fetchLink(link))
    toast('图片已保存', { icon: 'success' })
  } catch (error) {
    console.debug(error)
    toast('图片没有保存，请检查网络和相册权限')
  } finally {
    end()
  }
}
