import { lookup } from 'node:dns/promises'
import { once } from 'node:events'
import http, { type IncomingMessage } from 'node:http'
import https from 'node:https'
import { BlockList } from 'node:net'
import { Readable } from 'node:stream'

/** The machine itself and its own network, where a redirect must not lead: everybody could read what is there. */
const inside = new BlockList()
for (const [net, prefix] of [
  ['0.0.0.0', 8],
  ['10.0.0.0', 8],
  ['100.64.0.0', 10],
  ['127.0.0.0', 8],
  ['169.254.0.0', 16],
  ['172.16.0.0', 12],
  ['192.168.0.0', 16],
] as const)
  inside.addSubnet(net, prefix)
for (const [net, prefix] of [
  ['::', 127],
  ['fc00::', 7],
  ['fe80::', 10],
] as const)
  inside.addSubnet(net, prefix, 'ipv6')

const pick = (headers: Record<string, unknown>, names: string) =>
  Object.fromEntries(names.split(' ').flatMap((name) => (headers[name] ? [[name, String(headers[name])]] : [])))
const wanted = 'range if-range'
/** What an answer says of its file. The rest, such as cookies, would count for the app's site. */
const told =
  'accept-ranges cache-control content-disposition content-encoding content-length content-range content-type etag expires last-modified'

/** Fetches a file from another host, which learns nothing of who asks: only the part of the file that is wanted. */
export async function fetchElsewhere(url: URL, asked: Request, redirects = 0): Promise<Response> {
  // It would ask itself for the same file again, without end.
  if (url.host === new URL(asked.url).host) throw new Error('another host leads back to this site')
  const places = await lookup(url.hostname.replace(/[[\]]/g, ''), { all: true })
  if (places.some(({ address, family }) => inside.check(address, family === 6 ? 'ipv6' : 'ipv4')))
    throw new Error(`${url.host} is inside this site's own network`)
  const call = (url.protocol === 'https:' ? https : http).request(url, {
    method: asked.method === 'HEAD' ? 'HEAD' : 'GET',
    headers: pick(Object.fromEntries(asked.headers), wanted),
    signal: asked.signal,
    // Exactly the places that were checked: a second look-up could name others.
    lookup: (_, __, found) => found(null, places),
  })
  // Once there is an answer, its stream tells of later errors. Without a listener they would end the whole site.
  call.on('error', () => {})
  const [answer] = (await once(call.end(), 'response')) as [IncomingMessage]
  const { statusCode = 0, headers } = answer
  if (statusCode > 300 && statusCode < 400 && headers.location) {
    answer.destroy()
    if (redirects > 9) throw new Error(`${url.host} leads in circles`)
    return fetchElsewhere(new URL(headers.location, url), asked, redirects + 1)
  }
  const body = Readable.toWeb(answer) as ReadableStream<Uint8Array>
  return new Response(body, { status: statusCode, headers: pick(headers, told) })
}
