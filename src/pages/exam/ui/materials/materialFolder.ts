/** Where the phone keeps downloaded materials. */
export const materialFolder = '_doc/update/'
