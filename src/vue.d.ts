export {}

declare module 'vue' {
  /** What any component takes, besides its own: most goes on to its element. */
  interface AllowedComponentProps {
    modelModifiers?: { trim?: true }
    id?: string
    role?: string
    onClick?: (event: MouseEvent) => void
    onMousedown?: (event: MouseEvent) => void
  }
}
