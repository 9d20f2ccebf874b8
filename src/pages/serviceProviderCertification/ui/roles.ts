import { $api } from '@/api/global'
import type { RoleVO } from '@/api/roles'
import { sendChange } from '@/composables/actions/sendChange'
import { $http, requireData, rowsOf } from '@/utils/request'

/** The user hasn't sent the record yet, or it was rejected. */
export const isEditable = (record?: { id?: string; accreditationStatus?: number }) =>
  !record?.id || record.accreditationStatus === 2

/** If there are several records of a type, the last one counts. */
export const roleOf = (roles: RoleVO[], type: RoleVO['type']) => roles.findLast((role) => role.type === type)

/** Sends the record of a role for review. */
export const sendRole = (type: RoleVO['type']) =>
  sendChange(async () => {
    const role = roleOf(rowsOf(requireData(await $http.get($api.roleList))), type)
    return !!role?.id && (role.infoStatus ?? role.accreditationStatus) !== 2
  })
