import release from '../../../package.json' with { type: 'json' }
import { Common } from '../../../src/api/common.ts'
import { get } from '../../kit.ts'

/** The app's own version, so that no update is offered. */
get(Common.version, () => ({
  baseVersion: release.version,
  wgtVersion: release.version,
  iosAudit: false,
  iosUrl: '',
  androidUrl: '',
  wgtUrl: [],
  silent: 0,
  force: 0,
  netCheck: 1,
  content: '',
}))
