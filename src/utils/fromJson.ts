/** What a JSON text holds; nothing when it is empty, or none. */
export function fromJson<T>(text?: string | null): T | undefined {
  try {
    return JSON.parse(text || 'null') ?? undefined
  } catch {
    return undefined
  }
}
