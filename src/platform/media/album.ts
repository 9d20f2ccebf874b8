import { fileName } from '../files'
import { save } from '../files/browserFolder'
import { isPhone, systemName } from '../native'
import { download } from '../network'

const name = 'Kestova'

/** Android saves pictures only to an album that the app created itself. */
async function ownAlbum() {
  const { Media } = await import('@capacitor-community/media')
  const { path } = await Media.getAlbumsPath()
  const find = async () =>
    (await Media.getAlbums()).albums.find((album) => album.name === name && album.identifier.startsWith(path))
  if (!(await find())) await Media.createAlbum({ name })
  return (await find())?.identifier
}

/** Saves to the phone's album, or to a browser's downloads. */
export async function savePicture(link: string) {
  if (!isPhone) {
    const file = await download(link)
    return save(file, fileName(name, file.type.replace(/.*\//, '') || 'jpg'))
  }
  const { Media } = await import('@capacitor-community/media')
  const path = new URL(link, location.href).href
  await Media.savePhoto({ path, albumIdentifier: systemName === 'android' ? await ownAlbum() : undefined })
}
