// What tells the player of the link to the server.
import { provide } from '#kit';
import { TipReLink } from './TipReLink.ts';

declare module '#refs' {
  interface TipReLink extends Panel {
    chkRelink(): void;
  }
}
provide('TipReLink', TipReLink.getMe);
