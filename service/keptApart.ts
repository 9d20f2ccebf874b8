/** What a browser may open in a tab of its own: nothing that has buttons or fields. */
const plain = /^(image\/(png|jpeg|gif|webp|bmp|avif)|(audio|video)\/[\w.+-]+|text\/plain|application\/json)(;[^,]*)?$/i

/**
 * Anybody can upload a page. Under the app's address it must neither run scripts nor ask for a password, so it is saved
 * instead of opened. Pictures inside of pages still show, also as SVG.
 */
export function keepApart(headers: Headers) {
  headers.append('content-security-policy', 'sandbox')
  if (plain.test(headers.get('content-type') ?? '')) return
  const name = headers.get('content-disposition')?.replace(/^[^;]*/, '') ?? ''
  headers.set('content-disposition', `attachment${name}`)
}
