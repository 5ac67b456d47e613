// What the treasure turntable offers and needs.
import { provide } from '#kit';
import { MgrTanBao } from './MgrTanBao.ts';

declare module '#refs' {
  interface Slots {
    MgrTanBao: MgrTanBao;
    PanelRule: PanelRule;
  }
  interface MgrTanBao extends Panel {
    /** Opens on a wheel, or tells why that is still locked. */
    OpenByIdx(wheel: number): boolean;
  }
  // needed of others
  /** The prizes of a pool with their odds. */
  interface PanelRule {
    OpenLay(pool: number, title1: string, title2: string): void;
  }
}
provide('MgrTanBao', MgrTanBao.getMe);
