/**
 * The helpers for all areas of the stand-in service. A small but complete area:
 *
 *     const jobs = records(() =>
 *       seeded('job', table(seedText('jobs')).map(([name, city, who = '']) => ({ name, city, userId: seedId(who) }))),
 *     )
 *     get(Talent.list, ({ world, input }) => page(where(jobs(world), { city: input.city }), input))
 *     get(Talent.detail, ({ world, input }) => one(jobs(world), input.id))
 *     get(Talent.own, (call) => page(own(call, jobs(call.world)), call.input))
 *     post(Talent.save, (call) => {
 *       const { userId } = signedIn(call)
 *       save(jobs(call.world), need(call.input, { name: '岗位名称' }), { userId })
 *     })
 *
 * `accounts.ts` knows the caller and their own records, `wallet.ts` sells things.
 */
export * from './kit/routes.ts'
export * from './kit/rows.ts'
export * from './kit/seeds.ts'
export * from './kit/worlds.ts'
