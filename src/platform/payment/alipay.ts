import { registerPlugin } from '@capacitor/core'

/** The app's own plug-in, in `phone/`. */
export const Alipay = registerPlugin<{ pay(request: { order: string }): Promise<{ status: string }> }>('Alipay')
