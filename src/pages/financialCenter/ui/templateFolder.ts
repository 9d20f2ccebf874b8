/** Where downloaded templates lie on the phone. */
export const templateFolder = '_doc/financialDoc/'
