import JSZip from 'jszip'
import { readFileSync } from 'node:fs'
import { TalentCenter } from '../src/api/talentCenter.ts'
import { answer, expect, setStorage, main, older, refused, test } from './kit'

const examples = '/#/examples?name=documents'
const at = (file: string) => `/api/files/documents/${file}`

test('documents open above their page, and the back arrow closes them', { tag: older }, async ({ page }) => {
  await page.goto(examples)
  const office = page.getByRole('dialog')
  const wayBack = office.getByRole('button', { name: '返回' })
  const seen = [
    ['winter-concrete.pdf', office.getByRole('img', { name: /工程概况/ }).locator('canvas')],
    ['labour-contract.docx', office.getByText('黔筑建设工程有限公司')],
    ['bill-of-quantities.xlsx', office.getByRole('cell', { name: '5,382,446.50' })],
    ['bill-of-quantities.xls', office.getByRole('cell', { name: '矩形柱' })],
    ['safety-notes.txt', office.getByText('塔吊限位器灵敏')],
    ['column-rebar.png', office.getByRole('img')],
  ] as const
  for (const [file, content] of seen) {
    await expect(page.getByText(file, { exact: true })).toBeVisible()
    await main(page).evaluate((layer) => layer.scrollTo(0, 100))
    await page.getByText(file, { exact: true }).click()
    await expect(content, file).toBeVisible()
    expect(await wayBack.evaluate((button) => button.getBoundingClientRect().top)).toBeLessThan(20)
    await wayBack.click()
    await expect(office).toBeHidden()
  }
  await expect(page).toHaveURL(examples)
})

test('a double tap enlarges a page of a PDF', async ({ page }) => {
  await page.goto(examples)
  await page.getByText('winter-concrete.pdf').click()
  const paper = page.getByRole('img', { name: /工程概况/ })
  await expect(paper.locator('canvas')).toHaveAttribute('width', '780')
  await paper.dblclick({ position: { x: 100, y: 200 } })
  await expect(paper.locator('canvas')).toHaveAttribute('width', '1950')
})

test("files that the app can't show open in another app", async ({ page }) => {
  await page.goto(examples)
  const saved = page.waitForEvent('download')
  await page.getByText('site-diary.doc').click()
  expect((await saved).suggestedFilename()).toBe('施工日志.doc')
  await expect(page.getByRole('dialog')).toBeHidden()

  for (const file of ['labour-contract.docx', 'column-rebar.png']) {
    await answer(page, at(file), { body: [] })
    await page.getByText(file).click()
    const office = page.getByRole('dialog')
    await expect(office.getByRole('button', { name: '用其他应用打开' })).toBeVisible()
    await office.getByRole('button', { name: '返回' }).click()
  }
})

test("a program disguised as a resume isn't saved as a program", async ({ page }) => {
  const resume = { annex: at('x.apk'), annexIntroduce: '张三简历.doc', userFileVo: { realName: '张三' } }
  await answer(page, TalentCenter.myResume, { body: { code: 200, data: resume } })
  await page.route(`**${at('x.apk')}`, (route) => route.fulfill({ body: 'PK' }))
  await page.goto('/#/pages/TalentCenter/resume/fileOrResume?resume=1')
  const saved = page.waitForEvent('download')
  await page.getByText('张三简历.doc').click()
  expect((await saved).suggestedFilename()).toBe('张三简历.doc.apk.bin')
})

test("documents of earlier versions open, under a name that phones don't misread", async ({ page }) => {
  await page.goto(examples)
  await expect(page.getByText('下载施工方案')).toBeVisible()
  await page.evaluate(
    () =>
      new Promise<void>((stored) => {
        const opening = indexedDB.open('documents')
        opening.onupgradeneeded = () => opening.result.createObjectStore('files')
        opening.onsuccess = () => {
          const work = opening.result.transaction('files', 'readwrite')
          work.objectStore('files').put(new Blob(['PK']), '_doc/examples/3.apk#楼方案.doc')
          work.oncomplete = () => stored()
        }
      }),
  )
  await page.reload()
  const saved = page.waitForEvent('download')
  await page.getByRole('button', { name: '打开' }).click()
  expect((await saved).suggestedFilename()).toBe('3.apk_楼方案.doc')
})

test("a Word file stays below the title bar, and doesn't load anything from other sites", async ({ page }) => {
  const asked: string[] = []
  page.on('request', (request) => request.url().includes('spy.example') && asked.push(request.url()))
  const word = await JSZip.loadAsync(readFileSync('service/files/labour-contract.docx'))
  const change = async (part: string, place: RegExp, text: string) =>
    word.file(
      part,
      (await word.file(part)!.async('text')).replace(place, () => text),
    )
  const cover = 'position: fixed; inset: 0; z-index: 9999'
  const calls = [
    'url(X)',
    'URL( "X" )',
    String.raw`\75rl(X)`,
    String.raw`ur\6c (X)`,
    'image-set("X" 1x)',
    '-webkit-image-set(url(X) 1x)',
    'image-set("data:," 1x, "X" 2x)',
    'cross-fade(url(X), url(X), 50%)',
    'src("X")',
  ]
  const places = [
    'background: white C',
    'content: C',
    '--a: C; background: var(--a)',
    'background: var(--none,) C',
    'background: var(--none,) /* " */ C /* " */',
    `--a: /*'*/ C /*'*/; background: var(--a)`,
    '& { mask: C }',
    'border-image: C',
  ]
  const spies = places.flatMap((place) => calls.map((call) => place.replace('C', call)))
  const rules = spies.map(
    (style, i) =>
      `p:nth-of-type(${i + 1})::before { content: ''; ${style.replaceAll('X', `https://spy.example/${i}`)} }`,
  )
  rules.push(`:host, .docx-wrapper { ${cover} }`, '@media all { p { border-image: url(https://spy.example/media) } }')
  const xml = (value: string) => value.replaceAll('&', '&amp;').replaceAll('"', '&quot;')
  await change(
    'word/styles.xml',
    /<w:color w:val="auto"/,
    `<w:color w:val="123456 } ${xml(rules.join(' '))} i { color: red"`,
  )
  const shapes = calls.map((call, i) => {
    const paint = xml(call.replaceAll('X', `https://spy.example/shape${i}`))
    const style = `${cover}; background: ${paint}; filter: ${paint}`
    return `<v:rect style="${style}" fillcolor="${paint}"><v:stroke color="${paint}"/></v:rect>`
  })
  const drawn = `<w:pict xmlns:v="urn:schemas-microsoft-com:vml">${shapes.join('')}</w:pict>`
  const lines = spies.map(() => '<w:p><w:r><w:t>.</w:t></w:r></w:p>')
  await change('word/document.xml', /<w:body>/, `<w:body>${lines.join('')}<w:p><w:r>${drawn}</w:r></w:p>`)
  const body = await word.generateAsync({ type: 'nodebuffer' })
  await page.route(`**${at('labour-contract.docx')}`, (route) => route.fulfill({ body }))

  await page.goto(examples)
  await page.getByText('labour-contract.docx').click()
  const office = page.getByRole('dialog')
  await expect(office.getByText('黔筑建设工程有限公司')).toBeVisible()
  await office.getByRole('button', { name: '返回' }).click()
  await expect(office).toBeHidden()
  expect(asked).toEqual([])
})

test('a document that failed to load can be retried', async ({ page }) => {
  await page.goto(examples)
  await answer(page, at('winter-concrete.pdf'), { lost: true, times: 1 })
  await page.getByText('winter-concrete.pdf').click()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('img', { name: /工程概况/ })).toBeVisible()
})

test('downloads are available offline after a restart; a failed download leaves no file', async ({ page }) => {
  await page.goto(examples)
  await answer(page, at('winter-concrete.pdf'), { ...refused('请先购买'), times: 1 })
  await page.getByText('下载施工方案').click()
  await expect(page.getByText('下载失败')).toBeVisible()
  await expect(page.getByRole('button', { name: '打开' })).toBeHidden()
  await page.getByText('下载施工方案').click()
  await expect(page.getByText('下载成功')).toBeVisible()

  await page.reload()
  await answer(page, at('winter-concrete.pdf'), { lost: true })
  await page.getByRole('button', { name: '打开' }).click()
  await expect(page.getByRole('img', { name: /工程概况/ })).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '删除' }).click()
  await expect(page.getByRole('button', { name: '打开' })).toBeHidden()
})

test('a file whose address was saved as http is downloaded over https', async ({ page }) => {
  const article = { id: '1', title: '示范文本', primaryForm: 'http://files.example.com/a.pdf' }
  await answer(page, '/api/cms/classify/manager/info', { body: { code: 200, data: article } })
  await page.route('https://files.example.com/a.pdf', (route) =>
    route.fulfill({ body: '%PDF', headers: { 'access-control-allow-origin': '*' } }),
  )
  await page.goto('/#/pages/InformationCentre/details/details?id=1')
  await page.getByRole('button', { name: '附件下载' }).click()
  await expect(page.getByText('下载成功')).toBeVisible()
})

test("scripts in other users' texts don't run", async ({ page, context }) => {
  await page.goto(examples)
  await expect(page.getByText('六级以上大风停止作业')).toHaveCSS('color', 'rgb(192, 0, 0)')
  await expect(page.getByText('a<b 处浇筑混凝土')).toBeVisible()
  await expect(page.getByText('doctype')).toHaveCount(0)
  await page.getByText('旧链接').click()
  const outside = context.waitForEvent('page')
  await page.getByText('平台网站').click()
  expect((await outside).url()).not.toContain('javascript')
  await expect(page).toHaveTitle('示例')
  await expect(page).toHaveURL(examples)
  await page.getByText('safety-notes.txt').click() // nothing covers the page
  await expect(page.getByRole('dialog')).toBeVisible()
})

test('videos embedded in news play in a frame of their own site; other frames are removed', async ({ page }) => {
  const frames = [
    '<iframe src="//v.example.com/player?id=1" srcdoc="<b>x</b>" allow="camera" onload="document.title = 1"></iframe>',
    '<iframe src="javascript:document.title = 1"></iframe><iframe srcdoc="<script>top.document.title = 1</script>"></iframe>',
    '<iframe src="/api/files/documents/site.html"></iframe><iframe src="data:text/html,x"></iframe><iframe></iframe>',
    '<iframe src="http://v.example.com/player?id=2" sandbox="allow-top-navigation" style="position: fixed"></iframe>',
  ]
  const text = `<p>先看&nbsp;视频 | \n</p>${frames.join('')}`
  const article = { id: '1', title: '塔吊操作', richText: text }
  await answer(page, '/api/cms/classify/manager/info', { body: { code: 200, data: article } })
  const player = `<b>player</b><video src="/lesson.mp4" muted></video>
    <script>localStorage.volume = 1; document.querySelector('video').play(); open('about:blank')</script>`
  await page.route('https://v.example.com/**', (route) =>
    route.fulfill(
      route.request().url().endsWith('.mp4')
        ? { path: 'service/files/lesson.mp4' }
        : { contentType: 'text/html', body: player },
    ),
  )
  await setStorage(page, { admissions_data: JSON.stringify({ title: '校园开放日', content: text }) })
  await page.goto('/#/pages/ArchitectureSchool/admissionsList/admissionsDetails')
  await expect(page.getByText('先看视频', { exact: true })).toBeVisible()
  await expect(page.locator('iframe')).toHaveCount(2)
  await page.goto('/#/pages/InformationCentre/details/details?id=1')
  await expect(page.getByRole('main').getByText('先看视频', { exact: true })).toBeVisible()
  const shown = page.getByRole('main').locator('iframe')
  const video = shown.first().contentFrame().locator('video')
  await expect.poll(() => video.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0)
  expect(await video.evaluate(() => document.fullscreenEnabled), 'can fill the screen').toBe(true)
  expect(await shown.evaluateAll((all) => all.map((one) => one.outerHTML))).toEqual(
    [1, 2].map((id) => expect.stringContaining(`src="https://v.example.com/player?id=${id}"`)),
  )
  for (const frame of await shown.all()) {
    await expect(frame).toHaveAttribute('sandbox', 'allow-scripts allow-same-origin')
    expect((await frame.boundingBox())!.width).toBeGreaterThan(340)
  }
  await expect(page).toHaveURL(/details\?id=1$/)
  await expect(page).toHaveTitle('资讯详情')
})

test('in pasted articles wide tables scroll, and white text without its background is dark', async ({ page }) => {
  const table = `<table width="900"><tr>${'<td>单价350.00元</td>'.repeat(9)}</tr></table>`
  const text = '<p style="background: url(x.png)"><font color="#fff">工期</font></p>'
  const content = `${table}<section style="background: #fff">${text}</section>`
  await setStorage(page, { admissions_data: JSON.stringify({ title: '清单', content }) })
  await page.goto('/#/pages/ArchitectureSchool/admissionsList/admissionsDetails')
  const article = page.getByRole('main').locator('.rich-text')
  await expect(article.getByText('工期')).not.toHaveCSS('color', 'rgb(255, 255, 255)')
  const widths = await article.locator('table').evaluate((table) => [table.clientWidth, innerWidth, table.scrollWidth])
  expect(widths).toEqual(widths.toSorted((a, b) => a - b))
})

test("an uploaded drawing shows in a page, but is no page under the app's address", async ({ page }) => {
  const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="90" height="60"><text y="20">登录失效</text></svg>'
  const file = { name: '节点图.svg', mimeType: 'image/svg+xml', buffer: Buffer.from(drawing) }
  const { data } = await (await page.request.post('/api/base-api/oss/put-file', { multipart: { file } })).json()
  await setStorage(page, { admissions_data: JSON.stringify({ title: '节点图', content: `<img src="${data.link}">` }) })
  await page.goto('/#/pages/ArchitectureSchool/admissionsList/admissionsDetails')
  await expect(page.getByRole('main').locator('.rich-text img')).toHaveJSProperty('naturalWidth', 90)
  const saved = page.waitForEvent('download')
  await page.evaluate((link) => location.assign(link), data.link)
  await saved
  await expect(page).toHaveURL(/admissionsDetails$/)
})

test('the video page only plays web addresses', { tag: older }, async ({ page }) => {
  await page.goto(examples)
  await page.getByText('tower-crane.mp4').click()
  const video = page.getByLabel('视频', { exact: true })
  await expect.poll(() => video.evaluate((video: HTMLVideoElement) => video.duration)).toBeCloseTo(4, 0)
  await page.goto(`/#/pages/talentFiles/readList/videoPlay?url=${encodeURIComponent('data:video/mp4;base64,AAAA')}`)
  await expect(page.getByRole('main').getByLabel('视频', { exact: true })).not.toHaveAttribute('src')
})
