/** Where downloaded templates lie on the phone. */
export const folder = '_doc/financialDoc/'
