export { asAddress, type PageIn, type Sent } from './address'
export { onBack, onHide, onShow, pageKey, usePage } from './hooks'
export { Page, type BackBy, type Person } from './page'
export {
  back,
  backKey,
  backTo,
  below,
  current,
  livingPages,
  open,
  opening,
  relaunch,
  replace,
  startPages,
  switchTab,
  userBack,
  userHome,
  type PageTable,
} from './stack'
