import { GlobalRef } from '../frame/GlobalRef.ts';

/** Whether the player may use a function by now; 0 stands for what is always open. A feature that runs alone has no gate. */
export const isUnlocked = (fun: number) => fun === 0 || (GlobalRef.s_FOpen?.FunOK(fun) ?? true);
