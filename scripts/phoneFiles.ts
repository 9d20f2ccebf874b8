// Removes compressed files from the native project: they are for web servers, and Android's build takes `x.js.gz` for a
// second `x.js`. Capacitor runs this after each copy of `dist/`.
import { globSync, rmSync } from 'node:fs'

for (const file of globSync('{android/app/src/main/assets,ios/App/App}/public/**/*.{br,gz}')) rmSync(file)
