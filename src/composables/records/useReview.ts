import { computed, onActivated, proxyRefs, ref } from 'vue'
import type { CompanyAuditVO } from '@/api/companyCenter'
import { $api } from '@/api/global'
import type { ApiResult } from '@/api/types'
import { keepState } from '@/platform/pages'
import { $http, isOK, isRefusal, recordOf } from '@/utils/request'
import { useRecord } from './useRecord'

/** A request that the staff has to approve. */
export interface Reviewed {
  /** 1 under review, 2 rejected, 3 passed; anything else: not sent yet. */
  state?: number
  /** Why it was rejected. */
  message?: string
}

/** Loads the state of a request for `reviewProgress`. `again` shows the form again after a rejection. */
export function useReview<T extends Reviewed>(call: () => Promise<ApiResult<T> | undefined>) {
  const retried = keepState(ref(false))
  const {
    record,
    state: loaded,
    load,
  } = useRecord(async () => {
    let answer = await call()
    // The service may refuse to show a request that doesn't exist.
    if (isRefusal(answer) && Number(answer!.code) !== 401) answer = { code: 200, data: {} as T }
    const data = recordOf(answer?.data) ?? ({} as T)
    // The user has sent the form again.
    if (isOK(answer) && data.state !== 2) retried.value = false
    return answer && { ...answer, data }
  })
  // The user is back on this tab.
  onActivated(() => loaded.value !== 'loading' && void load())
  const state = computed(() => (retried.value && record.value?.state === 2 ? 0 : record.value?.state))
  const again = () => (retried.value = true)
  return proxyRefs({ record, loaded, load, state, again })
}
export type Review = ReturnType<typeof useReview>

/** The last claim or verification of a company. */
export type CompanyReview = Partial<CompanyAuditVO> & Reviewed
export async function companyReview(companyId: string): Promise<ApiResult<CompanyReview> | undefined> {
  const answer = await $http.get($api.companyAuditStatus, { companyId }, { isPrompt: false })
  return answer && { ...answer, data: answer.data && { ...answer.data, state: (answer.data.auditStatus ?? -1) + 1 } }
}
