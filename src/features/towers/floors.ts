// A floor of a tower: who waits there, and the doors that hide it until the player comes.
import { TblInsMon, TblMonster } from '#gen/tables';
import type { CellKids } from '#gen/ui';
import {
  CardCampType,
  CardJobDefine,
  CommonColor,
  cell,
  clock,
  ESoundNames,
  FlowTextUtils,
  GlobalRef,
  type Label,
  LT,
  type Node,
  notYet,
  row,
  ShowPower,
  showModel,
  showPicture,
} from '#kit';

export interface Floor {
  readonly floor: number;
  /** Its instance; 0 above the top of the tower. */
  readonly ins: number;
  /** That the player should have. */
  readonly power: number;
  /** How many floors he has passed. */
  readonly passed: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTSLTMonMod: { tpl: TblMonster; mirror: boolean };
  }
}
/** The doors that have opened since the screen did; each does once. */
export type Doors = Map<number, { readonly over: boolean }>;
/**
 * With 4 floors passed, floor 5 is next; floor 4 and floor 6 are not.
 */
export const isNext = ({ floor, passed }: Floor) => floor === passed + 1;
export const floorName = (floor: number) => LT('第#100297') + floor + LT('层#100709');

type Kids = CellKids['RTSLTItmCell'];
type DoorParts = Pick<Kids, 'imgMask' | 'lmen' | 'rmen' | 'lwu' | 'rwu'>;
interface FloorParts extends DoorParts, Pick<Kids, 'imgtip' | 'labShut' | 'model0' | 'model1' | 'model2' | 'model3' | 'model4' | 'model5'> {
  labFloor: Label;
  labNeed: Label;
  labRecCP: Label;
}
/**
 * Boxes 0 to 2 face one way; from box 3 on the models are mirrored.
 */
const SIDE = 3;
const OPENS = 500;
const MIST_LIFTS = 600;
const LOCKED = CommonColor.CC_Anhui;

/**
 * Draws one floor from its place relative to `passed`. It may run many times for the same floor,
 * so `doors` remembers which ones have begun to open and keeps a redraw from starting them again.
 */
export function showFloor(k: FloorParts, at: Floor, doors: Doors, self: Node) {
  const { floor, ins, power, passed } = at;
  const ahead = floor > passed;
  // Guards are looked up for the next floor only. The sort works on a copy, because sorting in
  // place would reorder the list inside the table row.
  const foes = isNext(at) ? [...(row(TblInsMon, { id: ins })?.monInfo ?? [])].sort((a, b) => a.cnt - b.cnt) : [];
  // The next floor stays shut as well when it has no instance (`ins` 0); a tap then says that it
  // is not there yet.
  const shut = ahead && !(isNext(at) && ins);
  k.imgtip.visible = shut;
  k.labShut.text = ins ? '通关前一层后开启' : '敬请期待';
  self.tap = shut ? () => (ins ? FlowTextUtils.messageLocal('请先通关前一层') : notYet()) : undefined;
  k.labFloor.text = floorName(floor);
  k.labFloor.color = floor > passed + 1 ? LOCKED : '';
  k.labNeed.visible = k.labRecCP.visible = ahead && power > 0;
  k.labRecCP.text = ShowPower(power);
  for (const [n, box] of [k.model0, k.model1, k.model2, k.model3, k.model4, k.model5].entries()) {
    const tpl = foes[n] && row(TblMonster, foes[n].id);
    box.dataSource = tpl && { tpl, mirror: n >= SIDE };
  }
  // Undefined until the doors of this floor have begun to open.
  const opening = isNext(at) && ins ? doors.get(floor) : undefined;
  // While the doors still move, a redraw must leave here, or the loop below would stop the tweens
  // and put the doors back.
  if (opening && !opening.over) return;
  k.imgMask.visible = ahead && !opening;
  for (const part of [k.lmen, k.rmen, k.lwu, k.rwu]) {
    clock.stop(part);
    part.x = 0;
  }
  // This comes after the reset to 0, so that the doors start closed. The tween kept is one of the
  // 600 ms ones, which outlast the 500 ms ones, so `over` holds for all four parts.
  if (isNext(at) && ins && !opening) doors.set(floor, open(k));
}
function open({ lmen, rmen, lwu, rwu }: DoorParts) {
  const width = 1.05 * lmen.width; // out of sight
  GlobalRef.s_Sound.PlayEffVoice(ESoundNames.ESoundNames_TowerDoor);
  clock.tween(lmen, { x: -width }, OPENS, { ease: 'circOut' });
  clock.tween(rmen, { x: width }, OPENS, { ease: 'circOut' });
  clock.tween(lwu, { x: -width }, MIST_LIFTS, { ease: 'linear' });
  return clock.tween(rwu, { x: width }, MIST_LIFTS, { ease: 'linear' });
}

cell('RTSLTMonMod', (k, { tpl, mirror }) => {
  showModel(k.model, tpl.sceneModel);
  k.model.scaleX = mirror ? -1 : 1;
  k.level.text = String(tpl.level);
  showPicture(k.camp, CardCampType.getFlagRes1(tpl.camp));
  showPicture(k.job, CardJobDefine.GetModIcon(tpl.job));
});
