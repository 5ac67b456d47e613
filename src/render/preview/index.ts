// What opens next: functions that are still closed, and gameplays at set times.
import type { zhujiemian1UI } from '#gen/ui';
import { type Node, type PlainId, provide } from '#kit';
import './cells.ts';
import { FunPre } from './FunPre.ts';
import { LayACPreview } from './LayACPreview.ts';

declare module '#refs' {
  interface Slots {
    LayACPreview: LayACPreview;
  }
  interface LayACPreview {
    /** Announces a gameplay, which opens at a second of the server's time; `ext` has the word for while it runs. */
    SetVis(show: boolean, sender: object, fun: number, time?: number, ext?: { strID: PlainId }): void;
    readonly funlHeight: number;
  }
  interface s_HDEntry {
    readonly view: (Node & { readonly ui: zhujiemian1UI }) | undefined;
  }
}
provide('f_FunPre', FunPre.getMe);
provide('LayACPreview', LayACPreview.getMe);
