// The codex on the stand-in server: a shelf for the greatest at their height, and one for each star that heroes are found with.
import { TblCard, TblItem, TblOperTip, TplCardLibra, TplWsLibra } from '#gen/tables';
import { ResTypeEm, row, rows } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { HEROES, heroId } from '#stand/rows/heroes';
import { thing } from '#stand/rows/items';
import '#stand/rows/index';

/** Star, group and its name, reward, and the level and grade in which they are shown. */
const SHELVES = [
  { star: 10, group: 1, groupName: '绝世', yb: 200, lev: 200, grade: 9, born: 5 },
  { star: 5, group: 2, groupName: '传说', yb: 100, lev: 100, grade: 4, born: 5 },
  { star: 4, group: 3, groupName: '名将', yb: 50, lev: 100, grade: 4, born: 4 },
  { star: 3, group: 4, groupName: '精英', yb: 20, lev: 100, grade: 4, born: 3 },
];
/** Nobody has the last one: it is told of here alone. */
const ARTIFACTS = [400201, 400202, 400203, 400204, 400209];
// Laid down before the rows below, which refer to it by id.
sample(TblItem, thing({ id: 400209, name: '无双.承影/剑', type: 21, typeName: '神器', quality: 5, useFor: '传说中的无影之剑' }));
const story = ({ name, title, small, great }: (typeof HEROES)[number]) =>
  `{c:5c3b38 s:24 ${name}，人称「${title}」。}<br/>{c:5c3b38 s:24 以「${small}」扬名，临阵每使「${great}」，敌军无不变色。乱世之中，但求不负此生所学。}`;
// Heroes born with five stars stand on two shelves, as ten-star and as five-star cards; the others
// on one. The order is the place among heroes of the same birth star, and only those born with
// five get an artifact, picked by job.
sample(
  TplCardLibra,
  ...SHELVES.flatMap(({ star, born, ...shelf }) =>
    HEROES.filter((hero) => hero.born === born).map((hero, order) => ({
      ...shelf,
      id: heroId(hero.sign, star),
      camp: hero.camp,
      order,
      desc: story(hero),
      sig: `{c:6a5442 s:22 ——${hero.name}}`,
      fairy: born === 5 ? ARTIFACTS[hero.job]! : 0,
    })),
  ),
);
// Pairs are written id_count and joined by a bar. In the second row sign 1001 gives "10012_4",
// which the window reads as skill 10012 at level 4.
sample(
  TplWsLibra,
  { id: 1, type: 1, name: '上古神器', content: ARTIFACTS.map((id) => `${id}_1`).join('|') },
  { id: 2, type: 0, name: '神器绝技', content: [1001, 2001, 3001, 4001].map((sign) => `${sign}2_4`).join('|') },
);
// The keys end in the retcode that the handler below pushes: 0 for paid, 1 for refused.
sample(TblOperTip, { id: '3.128.0', desc: '0' }, { id: '3.128.1', desc: '该奖励无法领取' });

/**
 * Keeps which cards the player has had and which rewards he has claimed. The log sync fills the
 * first, and a claim is checked against both.
 */
export const codexServer = stand(() => ({
  state: { had: new Set<number>(), claimed: [] as number[] },
  sync: {
    '3.127'({ had, claimed }, me) {
      // A hero counts for his own star and each lower one of the same sign: grown from three to
      // five, he still has the three-star card. Nothing is taken out again, so a hero who leaves
      // stays had.
      for (const { cardid } of me.of(player).heroes) {
        const own = row(TblCard, cardid);
        for (const { id, star } of rows(TblCard, { sign: own?.sign ?? 0 })) if (star <= (own?.star ?? 0)) had.add(id);
      }
      // The count is 1 for a claimed reward and 0 for one not yet claimed.
      return { log: [...had].map((itemid) => ({ itemid, itemcount: Number(claimed.includes(itemid)) })) };
    },
  },
  on: {
    '3.128'({ heroId: id }, { had, claimed }, push, me) {
      const yb = row(TplCardLibra, { id })?.yb ?? 0;
      const refused = !yb || !had.has(id) || claimed.includes(id);
      // The answer goes out before the early return, so a refusal is told as well.
      push('3.128', { heroId: id, retcode: Number(refused) });
      if (refused) return;
      claimed.push(id);
      me.of(player).win({ res: ResTypeEm.RTE_YB, cnt: yb });
    },
  },
}));
