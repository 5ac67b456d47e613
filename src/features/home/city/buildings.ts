// The buildings of the city: each opens a function, once that is open to the player.
import type { Cell, zhujiemian1UI } from '#gen/ui';
import { actionOf, clock, FunctionID as F, GameAction, GlobalData, type Image, isUnlocked, lockText, type Node, set } from '#kit';

type Ui = zhujiemian1UI;
type Named<K> = { [N in keyof Ui]: Ui[N] extends K ? N : never }[keyof Ui];
type Building = Cell<'HomeBuilding'>;
const BUILDINGS: readonly (readonly [fun: number, box: Named<Building>, picture: Named<Image>])[] = [
  [F.FID_RKZhaoHuan, 'boxSummon', 'imgSummon'],
  [F.FID_RKRace, 'boxArena', 'imgArena'],
  [F.FID_RKShilianta, 'boxTower', 'imgTower'],
  [F.FID_Com, 'boxMelt', 'imgMelt'],
  [F.FID_RKXuanyuan, 'boxWish', 'imgWish'],
  [F.FID_RKGongdian, 'boxPalace', 'imgPalace'],
  [F.FID_RKCS, 'boxCS', 'imgCS'],
  [F.FID_Shangdian, 'boxShop', 'imgShop'],
  [F.FID_QXZL, 'boxQXZL', 'imgQXZL'],
  [F.FID_WGOD, 'boxWSZB', 'imgWSZB'],
  [F.FID_Xiulian, 'boxDev', 'imgDev'],
  [F.FID_Bossrukou, 'boxIns', 'imgBoss'],
];
const PRESSED = 0.95;
const PRESS_MS = 100;

export function bindBuildings(ui: Ui) {
  for (const [fun, box] of BUILDINGS) bindBuilding(ui[box], actionOf(fun));
}
/** A building follows a tap, and gives way a little under the finger. */
function bindBuilding(building: Building, action: number) {
  const { lock } = building.ui;
  const scaleTo = (scale: number) => () => void clock.tween<Node>(building, { scaleX: scale, scaleY: scale }, PRESS_MS);
  building.tap = () => GameAction.doAction(action);
  building.on('press', scaleTo(PRESSED));
  building.on('out', scaleTo(1));
  building.on('release', scaleTo(1));
  building.add(lock); // above the picture
  set(lock, { centerX: 0, bottom: 40 });
}
export function drawBuildings(ui: Ui) {
  for (const [fun, box, picture] of BUILDINGS) drawBuilding(fun, ui[box], ui[picture]);
}
/** A closed building is grey, and says what it waits for, as soon as the player's level is known; what takes more words, a tap tells. */
function drawBuilding(fun: number, { ui }: Building, picture: Image) {
  const open = isUnlocked(fun);
  picture.gray = !open;
  ui.desc.text = lockText(fun);
  ui.lock.visible = !open && ui.desc.text !== '' && GlobalData.MyLev() > 0;
  ui.model.visible = ui.content.visible = open;
}
