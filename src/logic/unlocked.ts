// What the player may do by now. A feature that runs alone has no gate, and is open.
import { GlobalRef } from '../frame/GlobalRef.ts';

/** A question; 0 stands for what is always open. */
export const isUnlocked = (fun: number) => fun === 0 || (GlobalRef.s_FOpen?.FunOK(fun) ?? true);
/** The same when he wants in: he is told what lacks. */
export const mayEnter = (fun: number) => fun === 0 || (GlobalRef.s_FOpen?.LayCanOpen(fun) ?? true);
/** What stands on the lock of a closed function. */
export const lockText = (fun: number) => (isUnlocked(fun) ? '' : (GlobalRef.s_FOpen?.OpenDesc(fun) ?? ''));
