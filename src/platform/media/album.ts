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
  if (isPhone && systemName === 'ios') {
    const { Media } = await import('@capacitor-community/media')
    return void (await Media.savePhoto({ path: new URL(link, location.href).href }))
  }
  // On Android, all plug-ins would wait while this one loads the picture.
  const picture = await download(link)
  // Phones take the type from the address, which may have none. Albums only show pictures.
  const file = fileName(name, /^image\/(\w+)/.exec(picture.type)?.[1] ?? 'jpg')
  if (!isPhone) return save(picture, file)
  const { Media } = await import('@capacitor-community/media')
  const { uriOf, withTemporaryFolder, write } = await import('../files/phoneFolder')
  const albumIdentifier = await ownAlbum()
  await withTemporaryFolder(async (folder) => {
    await write(folder + file, picture)
    await Media.savePhoto({ path: await uriOf(folder + file), albumIdentifier })
  })
}
