// Runes on the stand-in server: a bag of their own, what heroes wear, and all that betters them. What a recast brings waits until the
// player keeps it.
import { globals } from '#gen/globals';
import type { Id, RuneInfo } from '#gen/net';
import { TblCard, TblOperTip, TblRuneAttr, TblRuneInten, TplRuneCom, TplRuneSkill } from '#gen/tables';
import {
  ActivityDefine,
  AttrKind,
  type AttrPair,
  GlobalID,
  type IdCount,
  ItemEm,
  madeRune,
  Parse2Itm,
  row,
  rows,
  SkyBook,
  set,
  sorted,
  summed,
  WealthDefine,
} from '#kit';
import { Refusal } from '#stand/Bag';
import { Deed, deeds } from '#stand/deeds';
import { events } from '#stand/events';
import { type Hero, type Me, type Share, stand } from '#stand/feature';
import { type Goods, resources } from '#stand/goods';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { finery, seasonings } from '#stand/seasoned';
import { drawn, given, levelAt, recastCost } from './runes.ts';

/** Global value: the wish. */
const WISH = 131;
/** Global value: its price. */
const WISH_PRICE = 130;
/** Result of the wish for a rune with chosen skills: too few wish points. */
const SHORT = 2;
/**
 * The nRetVal of a success for 3.145, 3.147 and 3.149. MgrBook compares with the same number and
 * ignores newInfo without it.
 */
const Done = 5;
/** A merge that has failed, and gives something back. */
const Failed = 6;
/**
 * Wish points for each rune that goes into a merge, whether it succeeds or not: three runes bring
 * 15.
 */
const POINTS_EACH = 5;
/**
 * From this star on, attributes are a fifth higher.
 */
const RAISED = 2;
const PLACES = [0, 1];
// The texts are keyed by answer and result code: 3.145.5 is Done, 3.151.2 is SHORT.
sample(
  TblOperTip,
  ...Object.entries({
    '3.61.0': '装备成功',
    '3.78.0': '卸下成功',
    '3.145.5': '突破成功',
    '3.147.5': '强化成功',
    '3.149.5': '进阶成功',
    '3.151.2': '许愿值不足',
  }).map(([id, desc]) => ({ id, desc })),
);

type Rune = RuneInfo;
interface Runes {
  /**
   * Without the worn ones: those lie in the amulets of their hero, and a rune is in one of the
   * two.
   */
  bag: Rune[];
  /**
   * The id given last; addRune counts on from it.
   */
  last: number;
  /** Recasts since the last guaranteed one, by grade. */
  counts: Map<number, number>;
}
/**
 * One set of values. dattrs[0] is what the rune has, dattrs[1], if there, what a recast left
 * waiting.
 */
type Values = Rune['dattrs'][number];
/**
 * Relies on a row for each baseid that a rune can have.
 */
const kindOf = ({ baseid }: Rune) => row(TblRuneAttr, baseid)!;
const wornBy = (hero: Hero | undefined) => (hero?.amulets ?? []) as Rune[];
/**
 * The table gives a pair of texts. An item of 0, or one that is no number, means that there is
 * nothing to pay.
 */
const costs = ([item, cnt]: readonly string[], event = false): Goods[] =>
  Number(item) ? [{ id: Number(item), cnt: recastCost(Number(cnt), event) }] : [];
const eventIsOn = (me: Me) => me.of(events).some(({ tpl, isopen }) => isopen && tpl.type === ActivityDefine.AD_ZHUBAORANK);
const money = ([res, cnt]: readonly string[]): Goods[] => (Number(res) ? [{ res: Number(res), cnt: Number(cnt) }] : []);

/** Within a fifth of what its row says; the best is a fifth more. */
const rolled = (attr: AttrPair, star: number, best: boolean) => ({
  type: attr.type,
  value: Math.round(attr.value * (best ? 1.2 : 0.8 + 0.4 * Math.random()) * (star >= RAISED ? 1.2 : 1)),
});
/**
 * Rolls a full set of values for a kind; one without a row gets empty lists. A skill gains a level
 * by its star and another by best: level 2 with upSkill1 set becomes 4 in the first place.
 */
function valuesFor(baseid: number, best = false): Values {
  const { attrs = [], skills = [], star = 0, upSkill1 = 0, upSkill2 = 0 } = row(TblRuneAttr, baseid) ?? {};
  const raised = [upSkill1, upSkill2];
  const learned = drawn(skills, (text) => Parse2Itm(text)).map(({ id, cnt }, n) => ({
    id,
    cnt: cnt + Number(Boolean(raised[n])) + Number(best),
  }));
  // madeRune brings the lists into the form of the messages, and its first set is taken out. An
  // attribute of 100 at star 2 comes to 96 to 144, and to 144 if best.
  return madeRune(
    baseid,
    0,
    drawn(attrs, (text) => AttrKind.GetStrToPair(text)).map((attr) => rolled(attr, star, best)),
    learned,
  ).dattrs[0]!;
}
/**
 * Like skillsOf below, uses a passing rune to turn plain pairs into the form that messages have.
 */
const attrsOf = (list: readonly AttrPair[]) => madeRune(0, 0, list, []).dattrs[0]!.attrs;
const skillsOf = (list: readonly IdCount[]) => madeRune(0, 0, [], list).dattrs[0]!.skills;

/**
 * Rolls values for each rune unless they are given. Given values are put in as they are, so
 * several runes would share one object; the caller that gives them asks for one rune.
 */
export function addRune(me: Me, baseid: number, cnt = 1, values?: Values) {
  const s = me.of(runes);
  const changed = Array.from({ length: cnt }, () => ({
    ...madeRune(baseid, 0, [], []),
    onlyid: ++s.last,
    dattrs: [values ?? valuesFor(baseid)],
  }));
  s.bag.push(...changed);
  me.push('3.73', { changed, isadd: true });
  return changed;
}
/**
 * Compares objects, not ids: gone has to hold the very runes of the bag, as named gives them.
 */
function remove(me: Me, gone: readonly Rune[]) {
  const s = me.of(runes);
  s.bag = s.bag.filter((rune) => !gone.includes(rune));
  me.push('3.73', { changed: [...gone], isadd: false });
}
/** A rune, and the hero who wears it. */
function find(me: Me, id: Id) {
  const hero = me.of(player).heroes.find((h) => wornBy(h).some(({ onlyid }) => onlyid === id));
  return { hero, rune: [...me.of(runes).bag, ...wornBy(hero)].find(({ onlyid }) => onlyid === id) };
}
/** Those of the bag that are named, if all are there. */
function named(me: Me, ids: readonly Id[], but?: Rune) {
  // The counts must match, so an unknown id, a worn rune or a repeated id spoils the whole
  // request: [7, 7] finds one rune for two ids. With but left out, a rune cannot be used up for
  // its own sake.
  const found = me.of(runes).bag.filter((rune) => rune !== but && ids.includes(rune.onlyid));
  return ids.length > 0 && found.length === ids.length ? found : undefined;
}
/**
 * The first place opens at hero level 60, the second at star 7 of the hero's card.
 */
const isOpen = (hero: Hero, pos: number) => (pos ? (row(TblCard, hero.cardid)?.star ?? 0) >= 7 : (hero.lev ?? 0) >= 60);

/** What a recast does, by the kind of its request. It changes the rune's values, or those that wait; gives the result code. */
type Recast = (me: Me, rune: Rune, ask: { chosen: readonly number[]; use: boolean }) => number;
/** Rolls some of the values; the others stay. */
function roll(parts: readonly (keyof Values)[], price: 'item' | 'attr'): Recast {
  return (me, rune, { use }) => {
    const tpl = kindOf(rune);
    const { counts } = me.of(runes);
    // Counts the present recast: with a superCnt of 10 and nine counted, this one is the tenth and
    // is sure.
    const count = (counts.get(tpl.lev) ?? 0) + 1;
    const sure = use || (tpl.superCnt > 0 && count >= tpl.superCnt);
    const item = price === 'item' ? tpl.itemCost : tpl.attrItemCost;
    const res = price === 'item' ? tpl.srcCost : tpl.attrSrcCost;
    const lacking = me.of(player).spend(...costs(item, eventIsOn(me)), ...money(res), ...(use && tpl.superitem ? [tpl.superitem] : []));
    // Paid before anything changes, so a refusal leaves the count and the values as they were.
    if (lacking) return lacking;
    // Recasts with the super item leave the count alone, as do those that roll attributes without
    // skills. A sure one starts again from 0.
    if (!use && tpl.superCnt && parts.includes('skills')) counts.set(tpl.lev, sure ? 0 : count);
    const fresh = valuesFor(rune.baseid, sure);
    const waiting = rune.dattrs[1] ?? { attrs: [], attrsPlus: [], skills: [] };
    // The first set stays untouched until keep. The rolled parts replace those that waited, and
    // other waiting parts survive.
    rune.dattrs = [rune.dattrs[0]!, { ...waiting, ...Object.fromEntries(parts.map((part) => [part, fresh[part]])) }];
    return 0;
  };
}
function keep(...parts: readonly (keyof Values)[]): Recast {
  return (_, rune) => {
    const [now, waiting] = rune.dattrs;
    // Parts with nothing waiting are left out, or keeping would wipe what the rune has.
    const there = parts.filter((part) => waiting?.[part].length);
    if (!now || !waiting || !there.length) return Refusal.impossible;
    const taken = Object.fromEntries(there.map((part) => [part, waiting[part]]));
    const left = { ...waiting, ...Object.fromEntries(there.map((part) => [part, []])) };
    // What is taken leaves the waiting set, and an empty set goes altogether. If attributes and
    // skills wait and the skills are kept, the attributes go on waiting.
    rune.dattrs = [{ ...now, ...taken }, ...(Object.values(left).some((list: object[]) => list.length) ? [left] : [])];
    return 0;
  };
}
const refineOptions = () => {
  // The first row with five stars speaks for all runes. Without one both groups are empty, and
  // refining is refused.
  const { refineArr = [], magicArr = [] } = rows(TblRuneAttr, { star: 5 })[0] ?? {};
  return [refineArr, magicArr];
};
/**
 * By the optype of 3.87; one that is not here is refused as impossible.
 */
const RECASTS: Record<number, Recast> = {
  0: roll(['attrs', 'skills'], 'item'),
  1: keep('attrs', 'skills'),
  2: roll(['attrs'], 'attr'),
  3: roll(['skills'], 'item'),
  4: keep('skills'),
  5: keep('attrs'),
  // The player names the types himself. It changes the present values at once, with nothing left
  // waiting.
  6(me, rune, { chosen }) {
    const tpl = kindOf(rune);
    const all = tpl.attrs.flatMap((text) => AttrKind.GetStrToPair(text));
    const found = chosen.flatMap((type) => all.find((attr) => attr.type === type) ?? []);
    const [now] = rune.dattrs;
    // There must be as many known types as the rune has attributes, so their number stays the
    // same.
    if (!now || found.length !== now.attrs.length) return Refusal.impossible;
    const lacking = me.of(player).spend({ id: GlobalID.getVal(globals.runeAttrs), cnt: 1 });
    // Not rolled: the value of the row, and from star 2 a fifth more, rounded down, so 150 becomes
    // 180.
    if (!lacking) now.attrs = attrsOf(found.map((attr) => ({ ...attr, value: Math.floor(attr.value * (tpl.star >= RAISED ? 1.2 : 1)) })));
    return lacking;
  },
  // Takes two rows of TplRuneSkill that are open to choice, and replaces the present skills at
  // once. An unknown index or one without select drops out, and the request is then refused before
  // payment.
  7(me, rune, { chosen }) {
    const { upSkill1, upSkill2 } = kindOf(rune);
    const raised = [upSkill1 || upSkill2, upSkill2];
    const found = chosen.flatMap((index) => row(TplRuneSkill, index) ?? []).filter(({ select }) => select);
    if (found.length !== 2) return Refusal.impossible;
    const lacking = me.of(player).spend({ id: GlobalID.getVal(globals.runeSkills), cnt: 1 });
    if (!lacking) rune.dattrs[0]!.skills = skillsOf(found.map(({ id, lev }, n) => ({ id, cnt: lev + Number(Boolean(raised[n])) })));
    return lacking;
  },
  // Refines a rune of five stars with one attribute from each group. With use the player names the
  // types and pays an extra item; otherwise chance decides. The result waits for kind 11.
  10(me, rune, { chosen, use }) {
    const { itemCost, srcCost, star } = kindOf(rune);
    const groups = refineOptions();
    const found = groups.flatMap((options, n) => {
      const fitting = use ? options.filter(({ type }) => type === chosen[n]) : options;
      // With a named type the last option of that type is taken. A group with no fitting option
      // adds nothing, so the length check below refuses.
      return (use ? fitting.at(-1) : fitting[Math.floor(Math.random() * fitting.length)]) ?? [];
    });
    if (star !== 5 || found.length < groups.length) return Refusal.impossible;
    const lacking = me
      .of(player)
      .spend(...costs(itemCost), ...money(srcCost), ...(use ? [{ id: GlobalID.getVal(globals.runeAttrs), cnt: 1 }] : []));
    // attrsPlus comes after the spread so that it replaces an older one, while other waiting
    // values stay.
    if (!lacking) rune.dattrs = [rune.dattrs[0]!, { attrs: [], skills: [], ...rune.dattrs[1], attrsPlus: attrsOf(found) }];
    return lacking;
  },
  11: keep('attrsPlus'),
};
/** Kinds of requests that roll skills: these count. */
const COUNTED = [0, 3];

/** The level that experience comes to. */
/** The rune becomes another kind, and keeps what it has. */
function rise(rune: Rune, baseid: number) {
  const [now] = rune.dattrs;
  const tpl = row(TblRuneAttr, baseid)!;
  // Serves as a stock for places that the new kind has and the rune has not filled yet.
  const fresh = valuesFor(baseid);
  if (!now) return;
  // Equality, not "at least": the fifth is added once, on reaching star 2, and later stars find it
  // in the value already.
  const factor = tpl.star === RAISED ? 1.2 : 1;
  const raised = [tpl.upSkill1, tpl.upSkill2];
  // Two present attributes and three fresh ones give the two, raised by the factor, and the third
  // fresh one. That one has its fifth from rolled.
  now.attrs = attrsOf([
    ...now.attrs.map(({ attrtype: type, attrvalue }) => ({ type, value: Math.floor(attrvalue * factor) })),
    ...fresh.attrs.slice(now.attrs.length).map(({ attrtype: type, attrvalue: value }) => ({ type, value })),
  ]);
  now.skills = skillsOf([
    ...now.skills.map(({ itemid: id, itemcount }, n) => ({ id, cnt: itemcount + Number(Boolean(raised[n])) })),
    ...fresh.skills.slice(now.skills.length).map(({ itemid: id, itemcount: cnt }) => ({ id, cnt })),
  ]);
  rune.baseid = baseid;
  // Drops what was waiting, as it was rolled for the former kind.
  rune.dattrs = [now];
}
/** Does something to a rune, tells whoever wears it, and answers. */
function operate(me: Me, cmd: '3.145' | '3.147' | '3.149', id: Id, work: (rune: Rune) => number) {
  const { hero, rune } = find(me, id);
  const refused = rune ? work(rune) : Refusal.impossible;
  // work has changed the rune in place, so no field is passed on; the call is there to make the
  // change count for its hero.
  if (!refused && hero) me.of(player).grow(hero, {});
  me.push(cmd, refused || !rune ? { nRetVal: refused } : { nRetVal: Done, newInfo: rune });
}

/**
 * Builds the first state and ties runes to the rest of the player: an item of this kind becomes a
 * rune through addRune, and runes come back to the bag when their hero leaves or loses a place.
 */
function begun(me: Me): Runes {
  const p = me.of(player);
  p.elsewhere.set(ItemEm.ItemEm_Tianshu, (id, cnt) => addRune(me, id, cnt));
  const takeBack = (taken: readonly Rune[]) => {
    if (!taken.length) return;
    // Asks for the state when called, not before: while begun runs, the state does not exist yet.
    me.of(runes).bag.push(...taken);
    me.push('3.73', { changed: [...taken], isadd: true });
  };
  p.farewells.push((hero) => takeBack(wornBy(hero)));
  p.rebirths.push((hero) => {
    // After a rebirth the hero may no longer meet isOpen for a place; a rune without pos counts as
    // in the first.
    const closed = wornBy(hero).filter(({ pos = 0 }) => !isOpen(hero, pos));
    p.grow(hero, { amulets: wornBy(hero).filter((rune) => !closed.includes(rune)) });
    takeBack(closed);
  });
  // The first rune gets the id 5001.
  return { bag: [], last: 5000, counts: new Map() };
}
export const runes: Share<Runes> = stand<Runes>((me) => ({
  state: begun(me),
  // Sends the whole bag, the points and the counts, from which MgrBook fills itself anew on 3.33.
  enter: ({ bag, counts }, { push }) =>
    push('3.33', {
      amulets: bag,
      amuletpoint: me.of(player).amount(WealthDefine.WT_TIANSHUSCORE),
      refreshtimes: [...counts].map(([itemid, itemcount]) => ({ itemid, itemcount })),
    }),
  // The same given that MgrBook binds for heroes, so both sides reckon the attributes alike.
  attrs: (hero) =>
    given(
      wornBy(hero).map((rune) => new SkyBook(rune)),
      (hero.juexue ?? []) as Parameters<typeof given>[1],
    ),
  on: {
    '3.60': ({ amuletonlyid, cardonlyid, pos }, s, push) => {
      const hero = me.of(player).hero(cardonlyid);
      const rune = s.bag.find(({ onlyid }) => onlyid === amuletonlyid);
      // The rune must lie in the bag, be more than food for others, and go to a place that the
      // hero has open.
      if (!hero || !rune || kindOf(rune).isExp || !PLACES.includes(pos) || !isOpen(hero, pos)) return Refusal.impossible;
      const freed = wornBy(hero).filter((worn) => worn.pos === pos);
      // A rune already in the place goes back to the bag, and 3.73 tells of it. The newly worn one
      // is not announced as gone: MgrBook removes it on a 3.61 without thecode.
      s.bag = [...s.bag.filter((other) => other !== rune), ...freed];
      if (freed.length) push('3.73', { changed: freed, isadd: true });
      me.of(player).grow(hero, { amulets: [...wornBy(hero).filter((worn) => worn.pos !== pos), set(rune, { pos })] });
      return 0;
    },
    '3.77': ({ amuletonlyid }, s, push) => {
      const { hero, rune } = find(me, amuletonlyid);
      if (!hero || !rune) return Refusal.impossible;
      s.bag.push(rune);
      push('3.73', { changed: [rune], isadd: true });
      me.of(player).grow(hero, { amulets: wornBy(hero).filter((worn) => worn !== rune) });
      return 0;
    },
    '3.83': ({ amulets }) => {
      const used = named(me, amulets);
      const quality = used ? kindOf(used[0]!).quality : 0;
      // The recipe depends on the quality of the first rune and on the number of runes; alike then
      // makes sure that the others have the same quality.
      const [recipe] = rows(TplRuneCom, { quality, cnt: amulets.length });
      const alike = used?.every((rune) => kindOf(rune).quality === quality && !kindOf(rune).isExp);
      if (!used || !recipe || !alike || me.of(player).amount(WealthDefine.WT_DENGJI) < Number(recipe.reqLev)) return Refusal.impossible;
      const lacking = me.of(player).spend(...money(recipe.cost));
      if (lacking) return lacking;
      // The runes are used up and the points given before chance decides, so a failure costs as
      // much as a success.
      remove(me, used);
      me.of(deeds).did(Deed.Rune);
      me.of(player).give({ wealth: WealthDefine.WT_TIANSHUSCORE, cnt: POINTS_EACH * used.length });
      // The rate is in ten-thousandths: 2500 succeeds in a quarter of the merges.
      const lucky = 10000 * Math.random() < recipe.rate;
      const gains = lucky ? [{ id: Number(recipe.sucItems), cnt: 1 }] : Parse2Itm(recipe.failItems);
      // A gain that is itself a rune reaches the bag through the hook set in begun.
      me.of(player).give(...gains);
      return { code: lucky ? 0 : Failed, items: gains.map(({ id: itemid, cnt: itemcount }) => ({ itemid, itemcount })) };
    },
    '3.85': () => {
      const lacking = me.of(player).spend({ wealth: WealthDefine.WT_TIANSHUSCORE, cnt: GlobalID.getVal(WISH_PRICE) });
      if (!lacking) me.of(player).win({ id: GlobalID.getVal(WISH), cnt: 1 });
    },
    '3.87': ({ optype, amuletonlyid, usesuperitem: use, customAttrIndex: chosen }, s, push) => {
      const { hero, rune } = find(me, amuletonlyid);
      // Needs ?? and not ||, as a result of 0 means success.
      const thecode = (rune && RECASTS[optype]?.(me, rune, { chosen, use })) ?? Refusal.impossible;
      if (thecode || !rune) return push('3.88', { thecode, optype });
      if (hero) me.of(player).grow(hero, {});
      const { lev: refreshtype } = kindOf(rune);
      push('3.88', {
        target: rune,
        optype: COUNTED.includes(optype) ? 0 : optype,
        refreshtype,
        refreshtime: s.counts.get(refreshtype) ?? 0,
      });
    },
    '3.144': ({ amuletonlyid, resAmuletonlyid }) =>
      operate(me, '3.145', amuletonlyid, (rune) => {
        const { breakId, upSrcCost } = kindOf(rune);
        const used = named(me, resAmuletonlyid, rune);
        // Takes two more of the same kind from the bag, so three alike become one of the kind
        // breakId.
        if (!breakId || used?.length !== 2 || used.some(({ baseid }) => baseid !== rune.baseid)) return Refusal.impossible;
        const lacking = me.of(player).spend(...money(upSrcCost));
        if (lacking) return lacking;
        remove(me, used);
        rise(rune, breakId);
        return 0;
      }),
    '3.146': ({ amuletonlyid, resAmuletonlyid }) =>
      operate(me, '3.147', amuletonlyid, (rune) => {
        const used = named(me, resAmuletonlyid, rune);
        // Without a row for the next level the rune is full, and nothing is devoured.
        if (!used || !kindOf(rune).canInten || !row(TblRuneInten, rune.lev + 1)) return Refusal.impossible;
        remove(me, used);
        rune.exp += used.reduce((sum, food) => sum + kindOf(food).exp + food.exp, 0);
        // Reckoned from the whole experience, so one meal can bring several levels.
        rune.lev = levelAt(rune.exp);
        return 0;
      }),
    '3.148': ({ amuletonlyid }) =>
      operate(me, '3.149', amuletonlyid, (rune) => {
        const { upGradeId, upGradeItemCost = [], upGradeSrcCost = [] } = kindOf(rune);
        if (!upGradeId) return Refusal.impossible;
        const lacking = me.of(player).spend(...upGradeItemCost, ...resources(upGradeSrcCost));
        if (!lacking) rise(rune, upGradeId);
        return lacking;
      }),
    '3.150': ({ skill1, skill2 }, _, push) => {
      const chosen = [skill1, skill2].flatMap((index) => row(TplRuneSkill, index) ?? []).filter(({ select }) => select);
      const thecode =
        chosen.length === 2
          ? me.of(player).spend({ wealth: WealthDefine.WT_TIANSHUSCORE, cnt: GlobalID.getVal(WISH_PRICE) }) && SHORT
          : Refusal.impossible;
      if (thecode) return push('3.151', { thecode });
      const baseid = GlobalID.getVal(WISH);
      const skills = skillsOf(chosen.map(({ id, lev }) => ({ id, cnt: lev })));
      // addRune runs first and sends its 3.73, so the client has the rune in its bag before 3.151
      // shows it as a gain. The chosen skills replace the rolled ones.
      push('3.151', { newamulet: addRune(me, baseid, 1, { ...valuesFor(baseid), skills })[0]! });
    },
    '3.252': ({ delamuletid }) => {
      const gone = named(me, delamuletid);
      const gains = gone?.map((rune) => kindOf(rune).resolveEquips ?? []) ?? [];
      // The same global value limits the choice in resolving.ts. One rune that gives nothing back
      // refuses the whole request.
      if (!gone || gone.length > GlobalID.getVal(389) || gains.some((items) => !items.length)) return Refusal.impossible;
      // Room is checked while the runes are still there, so a refusal costs nothing.
      if (!me.of(player).hasRoom(...gains.flat())) return Refusal.noRoom;
      remove(me, gone);
      me.of(player).win(...summed(gains.flat()));
      return 0;
    },
  },
}));
/** Some of each kind, and enough alike to be merged and to break through. */
const SOME = [
  800001, 800001, 800001, 800002, 800003, 800005, 800006, 800021, 800021, 800022, 800023, 800023, 800024, 800024, 800025, 800025,
];
seasonings.push(({ me }) => [...SOME, 800025, 800033, 800102, 800102].map((id) => addRune(me, id)));
finery.push(({ me }, hero) => {
  for (const pos of PLACES.filter((place) => isOpen(hero, place))) {
    // Looked up again for each place, as the rune put on before has left the bag by then.
    const [best] = sorted(me.of(runes).bag, (rune) => -kindOf(rune).quality);
    // Goes the way of a player's own request, so the checks of 3.60 hold here too.
    if (best) me.ask('3.60', { amuletonlyid: best.onlyid, cardonlyid: hero.cardonlyid, pos });
  }
});
