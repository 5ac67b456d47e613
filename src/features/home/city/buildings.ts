// The buildings of the city: each opens a function, once that is open to the player.
import type { Cell, zhujiemian1UI } from '#gen/ui';
import { clock, FunctionID as F, GameAction, GlobalRef, type Image, type Node } from '#kit';

type Ui = zhujiemian1UI;
type Named<K> = { [N in keyof Ui]: Ui[N] extends K ? N : never }[keyof Ui];
type Building = Cell<'HomeBuilding'>;
const m_FunVis: readonly (readonly [fun: number, action: number, box: Named<Building>, picture: Named<Image>])[] = [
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
const PRESSED = 0.95,
  PRESS_MS = 100;

export function BindSomeFunc(ui: Ui) {
  for (const [, action, box] of m_FunVis) BindFuncToUIComp(ui[box], action);
}
/** A building follows a tap, and gives way a little under the finger. */
function BindFuncToUIComp(building: Building, action: number) {
  const { lock } = building.ui,
    scaleTo = (scale: number) => () => void clock.tween<Node>(building, { scaleX: scale, scaleY: scale }, PRESS_MS);
  building.tap = () => GameAction.doAction(action);
  building.on('press', scaleTo(PRESSED));
  building.on('out', scaleTo(1));
  building.on('release', scaleTo(1));
  building.add(lock); // above the picture
  Object.assign(lock, { centerX: 0, bottom: 40 });
}
export function ChkCanPlayFunVis(ui: Ui) {
  for (const [fun, , box, picture] of m_FunVis) UpdateFuncVis(fun, ui[box], ui[picture]);
}
/** A closed building is grey, and says what it waits for. */
function UpdateFuncVis(fun: number, { ui }: Building, picture: Image) {
  const { s_FOpen } = GlobalRef,
    open = s_FOpen?.FunOK(fun) ?? true;
  ui.lock.visible = picture.gray = !open;
  ui.model.visible = ui.content.visible = open;
  ui.desc.text = open ? '' : (s_FOpen?.OpenDesc(fun) ?? '');
}
