/**
 * What every area is written with. A small one, whole:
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
 * Who calls, and what is theirs, stands in `accounts.ts`; what they buy in `wallet.ts`.
 */
export * from './kit/routes.ts'
export * from './kit/rows.ts'
export * from './kit/seeds.ts'
export * from './kit/worlds.ts'
