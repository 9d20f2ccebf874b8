import { $api } from '@/api/global'
import type { RoleVO } from '@/api/roles'
import { sendChange } from '@/composables/actions/sendChange'
import { $http, requireData, rowsOf } from '@/utils/request'

/** Nothing was sent yet, or the staff refused it. */
export const isOpen = (record?: { id?: string; accreditationStatus?: number }) =>
  !record?.id || record.accreditationStatus === 2

/** Of several records of a type the last counts. */
export const roleOf = (roles: RoleVO[], type: RoleVO['type']) => roles.findLast((role) => role.type === type)

/** Sends the record of a role to the staff. */
export const sendRole = (type: RoleVO['type']) =>
  sendChange(async () => {
    const role = roleOf(rowsOf(requireData(await $http.get($api.roleList))), type)
    return !!role?.id && (role.infoStatus ?? role.accreditationStatus) !== 2
  })
