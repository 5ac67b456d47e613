// Boxes whose gifts the player chooses.
import { provide } from '#kit';
import { SelectTips, SelectTips1 } from './SelectTips.ts';

declare module '#refs' {
  interface Slots {
    SelectTips1: SelectTips;
  }
  interface SelectTips {
    TurnOff(): void;
  }
}
provide('SelectTips', SelectTips.getMe);
provide('SelectTips1', SelectTips1.getMe);
