import { confirm } from '@/platform/dialogs'

/** Before an owner's record goes for good. */
export const askDelete = () => confirm({ title: '确定删除？', text: '删除后信息将不能恢复，请确定！' })
