export { asAddress, type PageIn, type Sent } from './address'
export { keep, keepState, onBack, onHandBack, onHide, onShow, pageKey, usePage } from './hooks'
export {
  back,
  backKey,
  backTo,
  keepPageIfAway,
  open,
  relaunch,
  replace,
  startPages,
  switchTab,
  userBack,
  userHome,
} from './navigation'
export { Page, type BackBy, type Person } from './page'
export { current, livingPages, opening, type PageTable } from './stack'
