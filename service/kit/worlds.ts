const seeds: ((world: World) => unknown)[] = []

/** A separate set of all records. Each test names its own in the header `x-world` and starts from fresh seeds. */
export class World {
  private readonly kept = new Map<unknown, unknown>()
  private readonly plans: (() => void)[] = []
  private readonly isWalked: boolean
  private isSeeded = false

  /** In a browser test the staff waits until the test calls it, because nobody knows how long the test takes. */
  constructor({ isWalked = false } = {}) {
    this.isWalked = isWalked
  }

  /** The first access makes all records, so that none of them depends on what users have added since. */
  keep<T>(seed: (world: World) => T): T {
    if (!this.isSeeded) {
      this.isSeeded = true
      for (const each of seeds) this.keep(each)
    }
    if (!this.kept.has(seed)) this.kept.set(seed, seed(this))
    return this.kept.get(seed) as T
  }

  /** Does what the staff does after some time. */
  later(ms: number, act: () => void) {
    if (this.isWalked) this.plans.push(act)
    else setTimeout(act, ms).unref()
  }
  letStaffDecide() {
    for (const act of this.plans.splice(0)) act()
  }

  /** The next access seeds records again. */
  forget() {
    this.kept.clear()
  }
}

const unnamed = new World()
/** Ordered by their last use. */
const named = new Map<string, World>()
/** Parallel tests need only a few; those of finished tests would fill the memory. */
const maxWorlds = 30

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

/** Starts a browser test with a new world, which timers of the old one can't change. */
export const newWorld = (name = '') => void named.set(name, new World({ isWalked: true }))

/** Declares an area's records: after `const posts = records(seedPosts)`, `posts(world)` returns those of a world. */
export function records<T>(seed: (world: World) => T) {
  seeds.push(seed)
  return (world: World): T => world.keep(seed)
}
