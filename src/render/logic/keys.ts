// Shortcuts of developers, by the code of the key that is pressed with Ctrl. Features add their own.
export const devKeys: Record<number, () => unknown> = {};
