import { Common } from '../../../src/api/common.ts'
import { get } from '../../kit.ts'

/** The release that the app carries: nothing newer to offer. */
get(Common.version, () => ({
  baseVersion: '1.1.0',
  wgtVersion: '1.1.0',
  iosAudit: false,
  iosUrl: '',
  androidUrl: '',
  wgtUrl: [],
  silent: 0,
  force: 0,
  netCheck: 1,
  content: '',
}))
