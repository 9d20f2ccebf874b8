import { registerPlugin } from '@capacitor/core'

/** The app's own plug-in, in `phone/`. */
export const Receipt = registerPlugin<{ refresh(): Promise<void> }>('Receipt')
