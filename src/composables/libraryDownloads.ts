import { TechnologyCenter, type LibraryDocVO } from '@/api/technologyCenter'
import { $http } from '@/utils/request'

export const folder = '_doc/technology/'
export const counted = ({ id }: LibraryDocVO) => $http.get(TechnologyCenter.addDown, { id }, { load: false })
