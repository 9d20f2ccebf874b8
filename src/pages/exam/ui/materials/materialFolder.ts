/** Where downloaded materials are saved on the phone. */
export const materialFolder = '_doc/update/'
