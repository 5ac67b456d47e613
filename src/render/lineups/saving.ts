// What the server is told of a line-up that the player has arranged.
import { Cmd } from '#gen/net';
import { CardFormatDefine } from '../../define/CardFormatDefine.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { sendOnce } from '../deals/sendOnce.ts';
import type { LineUpDraft } from './LineUpDraft.ts';
import { FULL, type LineUp, LineUps, type Placed } from './LineUps.ts';

/** The lord stands among the heroes of a full line-up. */
const LORD = -1;
const places = (heroes: readonly (EntityCard | undefined)[]) => heroes.flatMap((hero, pos) => (hero ? { hero, pos } : []));
const own = (heroes: readonly (EntityCard | undefined)[]) =>
  places(heroes).map(({ hero, pos }): Placed => ({ hero: hero.OnlyID, owner: 0, pos }));
const asSaved = ({ heroes, assists, lord, art, shape }: LineUpDraft): LineUp => ({
  heroes: own(heroes),
  assists: own(assists),
  lord,
  art,
  shape,
});
/** The same heroes on the same places. */
const alike = (one: readonly Placed[], other: readonly Placed[]) =>
  one.length === other.length && one.every(({ hero, pos }) => other.some((there) => there.pos === pos && there.hero === hero));
const same = (one: LineUp, other: LineUp) =>
  alike(one.heroes, other.heroes) &&
  alike(one.assists, other.assists) &&
  one.lord === other.lord &&
  one.art === other.art &&
  (one.shape || 1) === (other.shape || 1);

/** The types whose line-up the player has arranged by itself, and would lose if all had this one; that of a tribulation begins anew each time. */
export function replaced(draft: LineUpDraft): number[] {
  const { type } = draft.rules;
  const all = LineUps.getMe();
  const kept = [all.of(type), asSaved(draft)];
  return all.types.filter(
    (other) =>
      other < FULL &&
      other !== type &&
      other !== CardFormatDefine.CardFormatDefine_TEMP_FEISHENG &&
      !kept.some((lineUp) => same(lineUp, all.of(other))),
  );
}

/** Tells whether there was anything to ask for; `all` gives the line-up to all types. */
export function saveLineUp(draft: LineUpDraft, all = false): boolean {
  const { type } = draft.rules;
  if (type >= FULL) {
    saveFull(draft);
    return true;
  }
  if (!all && same(asSaved(draft), LineUps.getMe().of(type))) return false;
  const body = {
    ftype: type,
    cardids: places(draft.heroes).map(({ hero, pos }) => ({ cardonlyid: hero.OnlyID, belongtype: type, postype: pos })),
    godweaponindex: draft.lord,
    zhenfatype: draft.art,
    zhenxingindex: draft.shape,
    afinfos: places(draft.assists).map(({ hero, pos }) => ({ cardonlyid: hero.OnlyID, afpostype: pos })),
  };
  sendOnce(Cmd.saveLineUp, all ? { ...body, syncother: true } : body, `line-up ${type}`);
  return true;
}
/** These are sent also when nothing has changed: their heroes may have. `task` is that of a story. */
export function saveFull({ rules, heroes, assists, lord, art, shape }: LineUpDraft, task: { param1?: number; param2?: number } = {}) {
  const me = GlobalData.Only64ID;
  const info = (isafcard: boolean) => (one: ReturnType<typeof places>[number]) => ({
    playeronlyid: one.hero.OnlyID < 0 ? 0 : one.hero.playerOnlyID || me, // one whom the game lends is nobody's
    cardonlyid: one.hero.OnlyID,
    cardpos: one.pos,
    isafcard,
  });
  const setinfos = [...places(heroes).map(info(false)), ...places(assists).map(info(true))];
  if (lord) setinfos.push({ playeronlyid: me, cardonlyid: lord, cardpos: LORD, isafcard: false });
  sendOnce(
    Cmd.saveWholeLineUp,
    { formationtype: rules.type - FULL, setinfos, zhenfatype: art, zhenxingindex: shape, ...task },
    `line-up ${rules.type}`,
  );
}
