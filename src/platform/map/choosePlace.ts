import { createApp, watch } from 'vue'
import { current, type BackBy } from '../pages'
import placeChooser from './placeChooser.vue'
import type { Place } from './position'

export type { Place }

/** Opens a full-screen map. Resolves to undefined when the user cancels or leaves the page. */
export function choosePlace(mapKey: string): Promise<Place | undefined> {
  return new Promise((resolve) => {
    const page = current()!
    const chooser = createApp(placeChooser, { mapKey, onChoose: close })
    const layer = document.body.appendChild(document.createElement('div'))
    const onBack = (by: BackBy) => {
      close()
      return by === 'page'
    }
    function close(place?: Place) {
      stopWatching()
      page.backHooks.delete(onBack)
      chooser.unmount()
      layer.remove()
      resolve(place)
    }
    page.backHooks.add(onBack)
    const stopWatching = watch(page.visible, () => close())
    chooser.mount(layer)
  })
}
