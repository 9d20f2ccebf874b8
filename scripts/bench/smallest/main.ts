import 'vant/lib/index.css'
import { Button } from 'vant'
import { createApp, h } from 'vue'

createApp(() => h(Button, { type: 'primary' }, () => '确定')).mount('#app')
