import { answer, expect, holdAnswer, test } from './kit'

const regions = '/api/projectapi/base/paramsregion/areaCodesCitys'
const dictionaries = '/api/base-api/dict-biz/dictionary-tree'

test('a region can be selected despite slow, outdated and lost answers; going back only closes the sheet', async ({
  page,
}) => {
  await page.goto('/#/examples')
  await page.getByText('regions', { exact: true }).click()
  const row = page.getByRole('textbox', { name: '现居地址' })
  const sheet = page.getByRole('dialog', { name: '现居地址' })
  const choice = (name: string) => sheet.getByRole('button', { name, exact: true })
  await row.click()
  await expect(choice('北京市')).toHaveCount(2)

  const answerFirst = await holdAnswer(page, regions)
  await choice('天津市').click()
  await expect(sheet.getByText('加载中')).toBeVisible()
  await choice('确定').dispatchEvent('click')
  await choice('河北省').click()
  await expect(choice('石家庄市')).toBeVisible()
  await answerFirst()
  await choice('确定').click()
  await expect(row).toHaveValue('河北省-石家庄市')
  await expect(page.getByText('"home": "13,1301"')).toBeVisible()

  await row.click()
  await answer(page, regions, { lost: true, times: 1 })
  await choice('山西省').click()
  await choice('重新加载').click()
  await expect(choice('太原市')).toBeVisible()
  await page.goBack()
  await expect(sheet).toBeHidden()
  await expect(row).toHaveValue('河北省-石家庄市')
})

test('a picker with three levels opens at the selected value', async ({ page }) => {
  await page.goto('/#/examples?name=regions')
  const row = page.getByRole('textbox', { name: '项目地区' })
  await row.click()
  const sheet = page.getByRole('dialog', { name: '项目地区' })
  await sheet.getByRole('button', { name: '兴义市' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(row).toHaveValue('贵州省-黔西南布依族苗族自治州-兴义市')
  await expect(page.getByText('"site": "52,5223,522301"')).toBeVisible()
})

test('dictionary entries report their keys; "不限" has none', async ({ page }) => {
  await page.goto('/#/examples?name=dictionaries')
  const pick = async (row: string, ...names: string[]) => {
    const sheet = page.getByRole('dialog').filter({ visible: true })
    await page.getByRole('textbox', { name: row }).click()
    for (const name of [...names, '确定']) await sheet.getByRole('button', { name, exact: true }).click()
    await expect(sheet).toHaveCount(0)
  }
  await pick('任职岗位', '现场管理', '质量员')
  await expect(page.getByText('[ [ "sub_jobs_EN02", "sub_jobs_EN0202" ], "质量员" ]')).toBeVisible()
  await pick('岗位类别')
  await expect(page.getByText('[ [ null, null ] ]')).toBeVisible()
  await expect(page.getByPlaceholder('岗位类别')).toHaveValue('不限')
})

test('several entries can be selected; "取消" restores the saved selection', async ({ page }) => {
  await answer(page, dictionaries, { lost: true })
  await page.goto('/#/examples?name=dictionaries')
  const row = page.getByRole('textbox', { name: '岗位福利' })
  const sheet = page.getByRole('dialog', { name: '岗位福利' })
  await row.click()
  await expect(sheet.getByText('没有加载出来')).toBeVisible()
  await sheet.getByRole('button', { name: '确定' }).dispatchEvent('click')
  await page.unrouteAll()
  await sheet.getByRole('button', { name: '重新加载' }).click()

  await expect(sheet.getByRole('button', { pressed: true })).toHaveText('包吃')
  await sheet.getByRole('button', { name: '五险一金' }).click()
  await expect(page.getByText('"welfareList": [ "2", "1" ]')).toBeVisible()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(row).toHaveValue('包吃,五险一金')

  await row.click()
  await sheet.getByRole('button', { name: '包吃' }).click()
  await expect(row).toHaveValue('五险一金')
  await sheet.getByRole('button', { name: '取消' }).click()
  await expect(row).toHaveValue('包吃,五险一金')
  await page.getByRole('button', { name: '清除', exact: true }).click()
  await expect(row).toHaveValue('')
  await expect(page.getByText('"welfareList": []')).toBeVisible()
})

test('changing the month keeps the day within it, and an optional date can be cleared', async ({ page }) => {
  await page.clock.install({ time: new Date('2026-03-31T12:00:00+08:00') })
  await page.goto('/#/examples?name=forms')
  const row = page.getByRole('textbox', { name: '出生日期' })
  const sheet = page.getByRole('dialog', { name: '出生日期' })
  await row.click()
  await sheet.getByRole('button', { name: '02月' }).click()
  await expect(sheet.getByRole('button', { name: '29日' })).toHaveCount(0)
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(row).toHaveValue('2026-02-28')
  await page.getByRole('button', { name: '清除', exact: true }).click()
  await expect(row).toHaveValue('')
})

/** Replaces the map service's script with a map of two places. */
function mapService() {
  const site = (title: string, lng: number) => ({ title, address: '观山湖区', point: { lng, lat: 26.65 } })
  let [middle, moved] = [{ lng: 0, lat: 0 }, () => {}]
  const api = {
    Point: function (lng: number, lat: number) {
      return { lng, lat }
    },
    Map: function () {
      return {
        enableScrollWheelZoom() {},
        centerAndZoom: (point: typeof middle) => (middle = point),
        getCenter: () => ({ ...middle }),
        addEventListener: (_: string, listener: () => void) => (moved = listener),
      }
    },
    Geocoder: function () {
      const near = () => ({
        address: '长岭北路',
        surroundingPois: [site(middle.lng > 107 ? '东工地' : '西工地', 106.7)],
      })
      return { getLocation: (_: object, answer: (place: object) => void) => answer(near()) }
    },
    LocalSearch: function (_: object, { onSearchComplete }: { onSearchComplete: (found: object) => void }) {
      return {
        search(keyword: string) {
          const found = { keyword, getCurrentNumPois: () => 1, getPoi: () => site(`${keyword}仓库`, 106.65) }
          const answer = () => onSearchComplete(found)
          if (keyword === '钢') Object.assign(window, { answerFirst: answer })
          else answer()
        },
      }
    },
  }
  const drag = () => {
    middle = { lng: 108, lat: 26.65 }
    moved()
  }
  const page = window as unknown as { mapReady: () => void }
  Object.assign(page, { BMap: api, drag })
  page.mapReady()
}

test('a place is found by moving the map, and by name', async ({ page }) => {
  await page.route('https://api.map.baidu.com/api?**', (route) => route.fulfill({ body: `(${mapService})()` }))
  // Of two that match, the later one comes first.
  await page.route('https://api.map.baidu.com/api?**', (route) => route.abort(), { times: 1 })
  await page.goto('/#/examples?name=places&key=mine')
  await page.getByText('请选择').click()
  const chooser = page.getByRole('dialog', { name: '选择地点' })
  await chooser.getByText('地图没有加载出来，点这里重试').click()
  await expect(chooser.getByText('西工地')).toBeVisible()
  await page.evaluate('drag()')
  await expect(chooser.getByText('东工地')).toBeVisible()

  const word = chooser.getByPlaceholder('搜索地点')
  await word.fill('钢')
  await word.fill('钢筋')
  await expect(chooser.getByText('钢筋仓库')).toBeVisible()
  await page.evaluate('answerFirst()')
  await chooser.getByText('钢筋仓库').click()
  // Baidu's coordinates differ by some hundred metres from those of other Chinese maps.
  await expect(page.getByRole('paragraph')).toContainText('"longitude": 106.643')
})
