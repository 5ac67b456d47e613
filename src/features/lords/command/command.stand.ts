// The command on the stand-in server.
import { TblItem, TblOperTip, TblTongYu, TblUpgrade } from '#gen/tables';
import { BagUpgradeDefine, upgradeStep, WealthDefine } from '#kit';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { ways } from '#stand/rows/functions';
import { thing } from '#stand/rows/items';
import { finery } from '#stand/seasoned';
import { heroAttrs } from '../../../logic/entity/hero/growth.ts';
import { level, lordBonus } from './command.ts';

const LEVELS = 20;
const TALLY = 400125;
/** From this level of the player on he commands heroes. */
const OPENS = 30;
const PLACES = 6;
/** What heroes pass on. */
const KINDS = [1, 2, 3];
sample(TblItem, thing({ id: TALLY, name: '统御令/虎符', type: 21, quality: 3, useFor: '提升统御等级', getWay: ways(9) }));
// Level 3 gives 1_450 and 2_45 with a ratio of 1600, which is 16%.
sample(TblTongYu, ...upTo(LEVELS).map((level) => ({ level, attr: `1_${150 * level}|2_${15 * level}`, ratio: 1000 + 200 * level })));
sample(
  TblUpgrade,
  ...upTo(LEVELS).map((lev) => ({ id: BagUpgradeDefine.LordTY, lev, reqType: 1, itemCost: lev < LEVELS ? `${TALLY}_${2 * lev}` : 0 })),
);
const SAID = { 0: '操作成功', 1: '该英雄无法统御', 4: '统御令不足' };
sample(TblOperTip, ...Object.entries(SAID).map(([code, desc]) => ({ id: `2.154.${code}`, desc })));

interface Commanded {
  lev: number;
  places: number[];
}
export const commandServer = stand<Commanded>((me) => {
  const p = me.of(player);
  // Passes on half of the attributes of kinds 1 to 3, rounded. An empty place, or a hero who is
  // gone, passes on nothing.
  const passedOn = (id: number) => {
    const hero = p.hero(id);
    const attrs = hero ? heroAttrs(hero.cardid, { Lev: hero.lev ?? 1, GLev: hero.insqua ?? 0, Task: hero.task ?? 0 }) : [];
    return attrs
      .filter(({ type }) => KINDS.includes(type))
      .map(({ type: attrtype, value }) => ({ attrtype, attrvalue: Math.round(value / 2) }));
  };
  const isOpen = () => p.amount(WealthDefine.WT_DENGJI) >= OPENS;
  // Empty places are sent along as 0, because the client tells the position by the index.
  const info = ({ lev, places }: Commanded) => ({ lev, syscons: places.map((cardoid) => ({ cardoid, attrs: passedOn(cardoid) })) });
  return {
    state: { lev: 1, places: Array<number>(PLACES).fill(0) },
    // A commanded hero counts as in use, so other features can refuse him.
    holds: (hero, { places }) => places.includes(hero),
    // The level strengthens those who fight under a lord; without a lord, or before the command
    // opens, there is nothing.
    attrs: (_, { lev }, __, lord) => (lord !== undefined && isOpen() ? (level(lev)?.attr ?? []) : []),
    lordAttrs: (_, s) => (isOpen() ? lordBonus(info(s)) : []),
    sync: { '2.152': (s) => (isOpen() ? { info: info(s) } : undefined) },
    on: {
      '2.153'({ optype, parm1, parm2 }, s) {
        // Refused are positions outside the six, heroes who are already commanded and heroes the
        // player doesn't own. Whoever stood in the place is simply replaced.
        if (optype === 0) {
          if (s.places[parm2] === undefined || s.places.includes(parm1) || !p.heroes.some(({ cardonlyid }) => cardonlyid === parm1))
            return 1;
          s.places[parm2] = parm1;
        }
        // The place turns to 0 instead of being cut out, so the others keep their positions.
        if (optype === 2) s.places = s.places.map((hero) => (hero === parm1 ? 0 : hero));
        // Asking for everything has no result code; placing and removing end here with success.
        if (optype !== 3) return optype === 4 ? undefined : 0;
        const cost = upgradeStep(BagUpgradeDefine.LordTY, s.lev)?.tpl.itemCost ?? [];
        // The highest level has an empty cost and is refused like a lack of tallies. Payment comes
        // before the level goes up, so a failed one changes nothing: level 1 takes 2 tallies,
        // level 2 takes 4.
        if (!cost.length || p.spend(...cost)) return 4;
        s.lev++;
        return 0;
      },
    },
  };
});
// Goes to the first empty place. Once all are full the index is -1, which the handler refuses with
// 1.
finery.push(({ me }, { cardonlyid }) => me.ask('2.153', { parm1: cardonlyid, parm2: me.of(commandServer).places.indexOf(0) }));
