// What opens next: functions that are still closed, and gameplays at set times.
import type { Id } from '#gen/net';
import { type EntityCard, type EntityItem, type PlainId, provide } from '#kit';
import './cells.ts';
import { BtnFunPre, FunPre } from './FunPre.ts';
import { LayACPreview } from './LayACPreview.ts';

declare module '#refs' {
  interface Slots {
    LayACPreview: LayACPreview;
    f_FunEnter: Panel;
    s_CEquipMgr: s_CEquipMgr;
  }
  interface LayACPreview {
    /** Announces a gameplay, which opens at a second of the server's time; `ext` has the word for while it runs. */
    SetVis(show: boolean, sender: object, fun: number, time?: number, ext?: { strID: PlainId }): void;
    /** The home screen has a place for it now. */
    speOpen(): void;
    readonly funlHeight: number;
  }
  // needed of others
  interface s_FormationMgr {
    GetHerosInType(type: number): readonly EntityCard[];
  }
  interface s_CEquipMgr {
    getEquip(owner: Id, slot: number): EntityItem | null | undefined;
  }
}
provide('f_FunPre', FunPre.getMe);
provide('f_FunEnter', BtnFunPre.getMe);
provide('LayACPreview', LayACPreview.getMe);
