import type { Ref } from 'vue'
import { onBackground } from '@/platform/foreground'
import { onHide } from '@/platform/pages'

/** Nothing plays on a covered page, nor behind another app. */
export function pauseWhenLeft(video: Readonly<Ref<HTMLVideoElement | null>>) {
  const pause = () => video.value?.pause()
  onHide(pause)
  onBackground(pause)
}
