import { $api } from '@/api/global'
import type { UserInfo } from '@/api/types'
import { once } from '@/composables/actions/once'
import { toast } from '@/platform/dialogs'
import { useSession } from '@/store/session'
import { $http, isOK } from '@/utils/request'
import { filled } from './useForm'
import { useRecordForm } from './useRecordForm'

type Person = Partial<UserInfo>

/** The form for the user's profile; calls `saved` after the service has saved it. */
export function usePersonForm(saved: () => Promise<unknown>) {
  const { check, ...rest } = useRecordForm<Person>(() => $http.get($api.getPersonInfo), filled({ name: '请输入昵称' }))

  const { run: postVEven, busy } = once(async () => {
    if (!check() || !isOK(await $http.post($api.updateInfo, rest.form))) return
    toast('保存成功！', { ms: 2000 })
    useSession().SET_USER_INFO({ ...rest.form } as UserInfo)
    await saved()
  })
  return { postVEven, busy, ...rest }
}
