import { $api } from '@/api/global'
import { askOnce } from '@/utils/askOnce'
import { $http } from '@/utils/request'

/** The others belong to the trade, and to another service. */
const systemDictionaries = ['eng_clazz', 'system_module']

/** The tree of a dictionary. */
export const dictionary = askOnce((code) =>
  $http.get(systemDictionaries.includes(code) ? $api.dictTree : $api.dictionaryTree, { code }, { load: false }),
)
