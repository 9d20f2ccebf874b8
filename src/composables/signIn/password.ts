import { md5 } from 'js-md5'

/** The service expects passwords as MD5 hash. */
export const transformPassword = (typed: string) => md5(typed)
