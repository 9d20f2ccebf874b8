/** The service writes null for what a record lacks, and pages know one way to lack something: it is not there. */
const withoutNulls = (_: string, value: unknown) => {
  if (value === null) return undefined
  // What was left out leaves holes, which `filter` passes over.
  return Array.isArray(value) ? value.filter(() => true) : value
}

/** What a JSON text holds; nothing when it is empty, or none. */
export function fromJson<T>(text?: string | null): T | undefined {
  try {
    return JSON.parse(text || 'null', withoutNulls)
  } catch {
    return undefined
  }
}
