// Keys for everybody, and the tools of developers, which no delivered build contains.
import { provide } from '#kit';
import { MgrKB } from './MgrKB.ts';

provide('MgrKB', MgrKB.getMe);
if (import.meta.env.DEV) await import('./tools.ts');
