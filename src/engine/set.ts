/** Gives a thing these values, and returns it. Unlike `Object.assign`, only what the thing has, and of its type. */
export const set = <T extends object>(thing: T, values: NoInfer<Partial<T>>): T => Object.assign(thing, values);
