// Rows and places of the expedition's map, and the flag of the player.
import type { stExpeditionStage } from '#gen/net';
import { BlingForYY, Box, cell, clock, GlobalRef, once, ResUtils, ShowPower, set, showPicture, VQFilter } from '#kit';
import { Foe, isFoe, lookOf, YZTypeDef } from './stages.ts';

export interface Place {
  readonly stage: stExpeditionStage;
  /** The player stands there. */
  readonly here: boolean;
  /** He can go there next. */
  readonly near: boolean;
  /** How many steps to the side his own place lies from there. */
  readonly way: number;
  readonly far: boolean;
  /** He has been there: what it had is used up. */
  readonly passed: boolean;
  tap(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTYZLvCell: readonly Place[];
    RTYZStage: Place;
  }
}
const { YD_Nothing, YD_Start } = YZTypeDef;
/** All effects that can stand on a place. */
const STANDING = ['11038', '11039', '11040', '11041', '11042', '11043'];
const DARK = VQFilter.GetDarkFilter(26, 27, 44);
const FLAG = '11044';
const SLIDES = 280;
const FALLS = 600;
const HEIGHT = 300;
/** Between the places of a row. */
const GAP = 4;

/** The only one there is: it goes from place to place with the player. */
const flag = once(() => {
  const box = new Box();
  ResUtils.playSkEffect(box, FLAG, 'texiao', true);
  return box;
});
function plant(place: Box, falls: boolean) {
  const own = flag();
  const from = own.parent?.toStage(own.x, own.y);
  if (own.parent === place) return;
  place.add(set(own, { x: place.width / 2, y: place.height }));
  if (falls || !from) return dropFlag();
  const to = { x: own.x, y: own.y };
  const [x, y] = place.fromStage(...from);
  GlobalRef.s_Sound.PlayEffVoice('vqty_qiziyidong.mp3');
  clock.tween(set(own, { x, y }), to, SLIDES);
}
/** It comes from above: on a new floor, and whenever the map opens. */
export function dropFlag() {
  const own = flag();
  const y = own.parent?.height;
  if (y !== undefined) clock.tween(set(own, { y: y - HEIGHT }), { y }, FALLS, { ease: 'backOut' });
}

cell('RTYZLvCell', ({ listStages }, places) => {
  listStages.width = places.length * (listStages.cellWidth + listStages.spaceX) - listStages.spaceX;
  listStages.array = places;
});
cell('RTYZStage', (k, { stage, here, near, way, far, passed, tap }, self) => {
  const { nType, nState, nParm } = stage;
  const [effect, picture] = here || passed ? [] : lookOf(stage);
  const foe = isFoe(nType);
  const steps = [k.imgWay0, k.imgWay1, k.imgWay2];
  self.visible = nType !== YD_Nothing;
  self.filters = far ? DARK : undefined;
  self.tap = tap;
  for (const id of STANDING) ResUtils.showTipOperEff(k.boxModel, id === effect, id);
  k.imgEvent.visible = Boolean(picture);
  showPicture(k.imgEvent, picture);
  k.imgCP.visible = foe && !here && !passed && nState === Foe.waits;
  k.cp.text = ShowPower(nParm);
  k.buff.visible = k.buff1.visible = foe && nState === Foe.beaten;
  k.imgTipSelect.visible = near;
  BlingForYY[near ? 'register' : 'unregister'](k.imgTipSelect);
  for (const [n, step] of steps.entries()) {
    step.visible = near;
    step.x = (self.width - step.width) / 2 + (way * (self.width + GAP) * (n + 1)) / (steps.length + 1);
  }
  k.boxFlag.visible = here;
  if (here) plant(k.boxFlag, nType === YD_Start);
});
