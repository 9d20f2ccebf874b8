/**
 * What every area is written with. Its records stand in a table, its paths in a line or a few:
 *
 *     const seedJobs = () => seeded('job', table(seedText('jobs')).map(([name, city]) => ({ name, city, userId: '' })))
 *     const jobs = records(seedJobs)
 *
 *     get(Talent.jobs, ({ world, input }) => page(where(jobs(world), { city: input.city }), input))
 *     get(Talent.job, ({ world, input }) => one(jobs(world), input.id))
 *     get(Talent.ownJobs, (call) => page(own(call, jobs(call.world)), call.input))
 *     post(Talent.saveJob, (call) => {
 *       const { userId } = signedIn(call)
 *       save(jobs(call.world), need(call.input, { name: '岗位名称' }), { userId })
 *       return null
 *     })
 */
export * from './kit/routes.ts'
export * from './kit/rows.ts'
export * from './kit/seeds.ts'
export * from './kit/worlds.ts'
