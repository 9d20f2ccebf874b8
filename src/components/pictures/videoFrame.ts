/** A picture out of a stored video, which the storage draws. */
export const videoFrame = (url: string) => `${url}?x-oss-process=video/snapshot,t_10000,m_fast`

/** What stands for a record with a video: its own cover, or else a picture out of the video. */
export const stillOf = ({ cover, videoUrl }: { cover?: string; videoUrl?: string } = {}) =>
  cover || (videoUrl ? videoFrame(videoUrl) : undefined)
