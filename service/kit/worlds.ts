/** A separate set of all records. Each test names its own in the header `x-world` and starts from fresh seeds. */
export class World {
  private readonly kept = new Map<unknown, unknown>()

  keep<T>(seed: (world: World) => T): T {
    if (!this.kept.has(seed)) this.kept.set(seed, seed(this))
    return this.kept.get(seed) as T
  }

  /** The next access seeds all records again. */
  forget() {
    this.kept.clear()
  }
}

const unnamed = new World()
/** Ordered by their last use. */
const named = new Map<string, World>()
/** Parallel tests need only a few; those of finished tests would fill the memory. */
const maxWorlds = 100

export function worldOf(name?: string): World {
  if (!name) return unnamed
  const world = named.get(name) ?? new World()
  named.delete(name)
  named.set(name, world)
  for (const [oldest, past] of named) {
    if (named.size <= maxWorlds) break
    named.delete(oldest)
    past.forget()
  }
  return world
}

/** Gives the next request with this name a new world, which timers of the old one can't change. */
export const endWorld = (name = '') => named.delete(name)

/** Declares an area's records: after `const posts = records(seedPosts)`, `posts(world)` returns those of a world. */
export const records =
  <T>(seed: (world: World) => T) =>
  (world: World): T =>
    world.keep(seed)
