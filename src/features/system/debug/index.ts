// Keys for everybody, and the tools of developers, which no delivered build contains.
import { provide } from '#kit';
import { MgrKB } from './MgrKB.ts';

declare module '#refs' {
  interface Slots {
    MgrKB: object;
  }
}
provide('MgrKB', MgrKB.getMe);
if (import.meta.env.DEV) await import('./tools.ts');
