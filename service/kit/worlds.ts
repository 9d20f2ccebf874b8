/** One set of records. Each test names its own in the header `x-world` and starts from fresh seeds. */
export class World {
  private readonly kept = new Map<unknown, unknown>()

  keep<T>(seed: (world: World) => T): T {
    if (!this.kept.has(seed)) this.kept.set(seed, seed(this))
    return this.kept.get(seed) as T
  }

  /** Seeds everything anew when it is next asked for. */
  forget() {
    this.kept.clear()
  }
}

const unnamed = new World()
/** In the order of their last use. */
const named = new Map<string, World>()
/** Tests that run side by side need a few; those of tests long over would fill the memory. */
const most = 100

export function worldOf(name?: string): World {
  if (!name) return unnamed
  const world = named.get(name) ?? new World()
  named.delete(name)
  named.set(name, world)
  for (const [oldest, past] of named) {
    if (named.size <= most) break
    named.delete(oldest)
    past.forget()
  }
  return world
}

/** The next request in this name finds fresh seeds; what the past world's timers still change is their own. */
export const endWorld = (name = '') => named.delete(name)

/** Records of an area: `const posts = records(seedPosts)`, then `posts(world)` are this world's own. */
export const records =
  <T>(seed: (world: World) => T) =>
  (world: World): T =>
    world.keep(seed)
