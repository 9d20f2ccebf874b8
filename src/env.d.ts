declare module 'virtual:uno.css'
declare module '@vant/touch-emulator'
