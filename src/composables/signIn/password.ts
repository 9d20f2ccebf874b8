import { md5 } from 'js-md5'

/** The form in which the token service compares passwords: no typed one has 32 characters. */
export const transformPassword = (typed: string) => md5(typed)
