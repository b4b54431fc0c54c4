import { lazy, Suspense, useState } from 'react'
import { ComponentGallery } from './components/ComponentGallery'
import { sceneQuery } from './sceneQuery'

const SceneGallery = lazy(() =>
  import('./SceneGallery').then(({ SceneGallery }) => ({ default: SceneGallery })),
)

/** Shows what the program is drawn from, without a running one: its components, or a scene at a chosen moment. */
export function Gallery() {
  const [scene] = useState(() => sceneQuery(location.search))
  if (!scene) return <ComponentGallery />
  return (
    <Suspense>
      <SceneGallery query={scene} />
    </Suspense>
  )
}
