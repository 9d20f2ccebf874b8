import type { Ref } from 'vue'
import { onBackground } from '@/platform/foreground'
import { onHide } from '@/platform/pages'

/** Pauses a video when another page covers it, or the app goes to the background. */
export function pauseWhenHidden(video: Readonly<Ref<HTMLVideoElement | null>>) {
  const pause = () => video.value?.pause()
  onHide(pause)
  onBackground(pause)
}
