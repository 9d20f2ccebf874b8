const icon = (name: string) => ({
  iconPath: `/static/icon/tab/${name}-icon.png`,
  selectedIconPath: `/static/icon/tab/${name}-icon-ok.png`,
})

export const homePage = 'pages/home/home'

/** The tabs of the app. The button "发布需求" is shown between them. */
export const tabBar = [
  { pagePath: homePage, text: '首页', ...icon('sy') },
  { pagePath: 'pages/enterprises/enterprises', text: '找企业', ...icon('qy') },
  { pagePath: 'pages/project/project', text: '找项目', ...icon('xm') },
  { pagePath: 'pages/my/userPage', text: '我的', ...icon('my') },
] as const
