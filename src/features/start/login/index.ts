// The way into the game: login screen, first role, sign-in of testers. And payment from a channel's credit.
import { provide } from '#kit';
import { LayCreatePlayer } from './LayCreatePlayer.ts';
import { LayRechargeZV } from './LayRechargeZV.ts';
import { ViewLogonToken } from './ViewLogonToken.ts';

provide('ViewLogonToken', ViewLogonToken.getMe);
provide('LayCreatePlayer', LayCreatePlayer.getMe);
provide('LayRechargeZV', LayRechargeZV.getIns);
if (import.meta.env.DEV) await import('./accounts.ts'); // no delivered build lets anybody choose an account
