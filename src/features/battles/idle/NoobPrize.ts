// The prize that a new player fights for next.
import { TblCard, TplCardStarItem, TplStageNoobRwd } from '#gen/tables';
import type { zhandou5UI } from '#gen/ui';
import {
  clock,
  EntityItem,
  GlobalRef,
  type IdCount,
  ImgApeIcon,
  type Node,
  png,
  row,
  rows,
  ShowCoinStr,
  set,
  showHead,
  showPicture,
  sorted,
  summed,
} from '#kit';
import { Hunt } from './Hunt.ts';

/** The picture for any hero at all. */
const ANYBODY = 'yicon_100053';
/** Icons of a prize fly to the bag, one after the other. */
const FLIGHT = { apart: 100, ms: 800, side: 64 };

/** Prizes are claimed in their order, so their number tells which is next. */
export function offeredPrize() {
  const { info, passed } = Hunt.getMe();
  const tpl = info && rows(TplStageNoobRwd)[info.newplayerprize.length];
  return tpl && { tpl, passed, can: passed >= tpl.reqStage };
}
/** Fragments and cards show their hero, with his stars. */
function faceOf({ dwBaseId, baseInfo, fragTpl, equipInfo }: EntityItem) {
  const circle = (hero: TblCard | undefined) => hero?.icon.replace(/\w?icon_/, 'yicon_');
  const card = baseInfo?.cardID ? row(TblCard, baseInfo.cardID) : undefined;
  const standIn = row(TplCardStarItem, { id: dwBaseId });
  if (fragTpl) {
    const { job, camp, products, starNum } = fragTpl;
    return { hero: job === -1 || camp === -1 ? ANYBODY : circle(row(TblCard, products[0]?.id ?? 0)), stars: starNum };
  }
  if (card) return { hero: circle(card), stars: card.star };
  return standIn ? { hero: ANYBODY, stars: standIn.star } : { stars: equipInfo?.star ?? 0 };
}

export function drawPrize(ui: zhandou5UI) {
  const offered = offeredPrize();
  ui.boxStageNoobRwd.visible = offered !== undefined;
  if (!offered) return;
  const { tpl, passed, can } = offered;
  const [{ id, cnt } = { id: 0, cnt: 0 }] = tpl.rwd;
  const item = new EntityItem(id, cnt);
  const { hero, stars } = faceOf(item);
  if (hero) showHead(ui.imgIcon, png(hero));
  else showPicture(ui.imgIcon, item.baseInfo?.icon);
  set(ui.listStar, { Star: stars, visible: stars > 0 });
  ui.labCount.text = cnt > 1 ? ShowCoinStr(cnt) : '';
  ui.labNoobRwdDesc.html = tpl.rwdDesc;
  ui.btnGetNoobRwd.visible = can;
  ui.prgNoobRwd.value = can ? 1 : passed / tpl.reqStage;
  ui.labNoobRwdReq.text = `${passed}/${tpl.reqStage}`;
}

/** Lists what was won, each kind once. */
export function showPrize(items: readonly IdCount[]) {
  GlobalRef.LayGotEasy.OpenLay(sorted(summed(items), ({ id }) => id));
}
/** The function returned ends all flights. */
export function flyToBag(items: readonly IdCount[], from: Node, layer: Node) {
  const bag = GlobalRef.s_FunEntry.view?.ui.btnBag;
  const place = (node: Node) => {
    const [x, y] = layer.fromStage(...node.toStage(node.width / 2, node.height / 2));
    return { x: x - FLIGHT.side / 2, y: y - FLIGHT.side / 2 };
  };
  const icons = items.flatMap(({ id }, n) => {
    if (!bag) return [];
    const icon = layer.add(new ImgApeIcon(new EntityItem(id).baseInfo?.icon ?? '', false, false));
    Object.assign(icon, place(from), { name: 'aniIcon', width: FLIGHT.side, height: FLIGHT.side, mouseEnabled: false });
    clock.tween<Node>(icon, place(bag), FLIGHT.ms, { delay: n * FLIGHT.apart, done: () => icon.destroy() });
    return icon;
  });
  return () => {
    for (const icon of icons) icon.destroy();
  };
}
