// As whom the player may show himself: heads and figures that all have, and those of heroes, skins and VIP levels.
import { TblCard, TplFeature, TplPortBorder } from '#gen/tables';
import { type AttrPair, EntityCardMgr, GlobalData, GlobalRef, LoginDefine, once, row, rows, sorted } from '#kit';

/** A figure of a hero's skin. */
export const SKIN = 3;

/** What the server tells of them. */
export class Looks {
  static getMe = once(() => new Looks());
  unlocked: readonly number[] = [];
  skins: readonly number[] = [];
}
const told = (id: number) => Looks.getMe().unlocked.includes(id);
/** The hero whose look it is, at the star that it asks for. */
export const heroOf = ({ req0: sign, req1: star }: TplFeature) => (sign && star ? row(TblCard, { id: 100 * sign + star }) : undefined);
const isFree = ({ reqVIP, type, reqFashion, req0 }: TplFeature) => !reqVIP && (type === SKIN ? !reqFashion.length : !req0);
/** Some are listed only once the player has them, and some for one platform alone. */
export const isListed = ({ id, IsShow, plat }: Pick<TplFeature, 'id' | 'IsShow' | 'plat'>, has = told(id)) =>
  Boolean(IsShow || has) && (!plat || plat === LoginDefine.s_DQID);

/** Seconds until a frame runs out; what has no time limit never does. */
export const left = ({ expireT }: TplPortBorder, ends: number, now = GlobalData.SvrSecs) =>
  expireT ? ends - now : Number.POSITIVE_INFINITY;
/** What frames give to every hero, by the moments at which they end. */
export const frameAttrs = (owned: Iterable<readonly [id: number, ends: number]>, now?: number): AttrPair[] =>
  [...owned].flatMap(([id, ends]) => {
    const tpl = row(TplPortBorder, { id });
    return tpl && left(tpl, ends, now) > 0 ? tpl.attr : [];
  });

/** Any hero of the name opens his head; one that moves is opened by the server alone. */
export function headIsOpen(tpl: TplFeature): boolean {
  const { id, type, reqVIP, req0, reqFashion, effIcon } = tpl;
  const worn = (skin: number) => skin === id || reqFashion.includes(skin);
  if (told(id) || (type === SKIN && Looks.getMe().skins.some(worn))) return true;
  if (Number.parseInt(effIcon, 10)) return false;
  if (isFree(tpl)) return true;
  return reqVIP ? GlobalData.VipLev >= reqVIP : EntityCardMgr.getMe().Cards.some(({ Sign }) => Sign === req0);
}
/** A figure asks for the hero's stars, or for the skin. */
export const figureIsOpen = ({ id, type, reqFashion, req0, req1 }: TplFeature) =>
  type === SKIN
    ? reqFashion.some((skin) => skin && GlobalRef.s_CardDisTip.IsActOnce(skin))
    : told(id) || EntityCardMgr.getMe().Cards.some(({ Sign, Star }) => Sign === req0 && Star >= req1);

/** Each hero's head once, by the first row that has it. */
export function heads(): TplFeature[] {
  const series = new Set<number>();
  return rows(TplFeature).filter((tpl) => {
    const { head, reqVIP, req0 } = tpl;
    const again = !reqVIP && req0 && series.has(req0);
    if (!head || again) return false;
    series.add(req0);
    return isListed(tpl);
  });
}
export const figures = (type: number) =>
  rows(TplFeature, { type }).filter((tpl) => tpl.uiModel && tpl.sceneModel && (type === SKIN || isFree(tpl) || heroOf(tpl)));
/** The one in use first, then those that the player may have. */
export const inOrder = (all: readonly TplFeature[], current: number, isOpen: (tpl: TplFeature) => boolean) =>
  sorted(
    all,
    ({ id }) => id !== current,
    (tpl) => !isOpen(tpl),
    (tpl) => heroOf(tpl)?.quality ?? -1,
    (tpl) => heroOf(tpl)?.id ?? tpl.id,
  );
