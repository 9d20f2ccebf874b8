/** A picture out of a stored video, which the storage draws. */
export const videoFrame = (url: string) => `${url}?x-oss-process=video/snapshot,t_10000,m_fast`
