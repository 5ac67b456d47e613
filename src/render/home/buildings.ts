// The buildings of the city: each opens a function, once that is open to the player.
import type { Cell, zhujiemian1UI } from '#gen/ui';
import { clock, FunctionID as F, GameAction, GlobalRef, type Image, type Node } from '#kit';

type Ui = zhujiemian1UI;
type Named<K> = { [N in keyof Ui]: Ui[N] extends K ? N : never }[keyof Ui];
const BUILDINGS: readonly (readonly [fun: number, action: number, box: Named<Cell<'HomeBuilding'>>, picture: Named<Image>])[] = [
  [F.FID_RKZhaoHuan, 4, 'boxSummon', 'imgSummon'],
  [F.FID_RKRace, 6, 'boxArena', 'imgArena'],
  [F.FID_RKShilianta, 7, 'boxTower', 'imgTower'],
  [F.FID_Com, 14, 'boxMelt', 'imgMelt'],
  [F.FID_RKXuanyuan, 74, 'boxWish', 'imgWish'],
  [F.FID_RKGongdian, 83, 'boxPalace', 'imgPalace'],
  [F.FID_RKCS, 84, 'boxCS', 'imgCS'],
  [F.FID_Shangdian, 118, 'boxShop', 'imgShop'],
  [F.FID_SMTX, 155, 'boxSMTX', 'imgSMTX'],
  [F.FID_QXZL, 156, 'boxQXZL', 'imgQXZL'],
  [F.FID_WGOD, 157, 'boxWSZB', 'imgWSZB'],
  [F.FID_Xiulian, 143, 'boxDev', 'imgDev'],
  [F.FID_Bossrukou, 147, 'boxIns', 'imgBoss'],
];
/** Every building follows a tap, and gives way a little under the finger. */
export function bindBuildings(ui: Ui) {
  for (const [, action, box] of BUILDINGS) {
    const building = ui[box];
    building.tap = () => GameAction.doAction(action);
    building.on('press', () => void clock.tween<Node>(building, { scaleX: 0.95, scaleY: 0.95 }, 100));
    building.on('release', () => void clock.tween<Node>(building, { scaleX: 1, scaleY: 1 }, 100));
  }
}
/** A closed one is grey, and says what it waits for. */
export function showBuildings(ui: Ui) {
  for (const [fun, , box, picture] of BUILDINGS) {
    const { lock, desc, model, content } = ui[box].ui,
      open = GlobalRef.s_FOpen?.FunOK(fun) ?? true;
    lock.visible = !open;
    model.visible = content.visible = open;
    lock.centerX = 0;
    desc.font = { ...desc.font, size: 22, align: 'center' };
    desc.text = open ? '' : (GlobalRef.s_FOpen?.OpenDesc(fun) ?? '');
    ui[picture].gray = !open;
  }
}
