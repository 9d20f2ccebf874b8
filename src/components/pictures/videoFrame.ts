/** The service's file storage returns a frame of a video as a picture. */
export const videoFrame = (url: string) => `${url}?x-oss-process=video/snapshot,t_10000,m_fast`

/** The record's cover, or else a frame of its video. */
export const coverOf = ({ cover, videoUrl }: { cover?: string; videoUrl?: string } = {}) =>
  cover || (videoUrl ? videoFrame(videoUrl) : undefined)
