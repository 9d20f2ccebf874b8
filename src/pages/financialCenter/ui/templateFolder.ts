/** Where downloaded templates are saved on the phone. */
export const templateFolder = '_doc/financialDoc/'
