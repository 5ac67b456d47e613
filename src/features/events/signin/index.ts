// Days to sign in, of merged servers and of new heroes.
import { RegAct } from '#kit';
import { ManagerHefuSignIn } from './ManagerHefuSignIn.ts';

for (const kind of [52, 151]) RegAct(kind, ManagerHefuSignIn.getMe);
