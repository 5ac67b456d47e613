// The features that can be played here, by their folders; naming them loads none.
export const STANDS = import.meta.glob<Record<string, unknown>>('../src/features/*/*/*.stand.ts');
export const folderOf = (path: string) => path.split('/').at(-2) ?? '';
export const features = [...new Set(Object.keys(STANDS).map(folderOf))];
