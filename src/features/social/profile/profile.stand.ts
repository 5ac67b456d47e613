// Settings and names on the stand-in server.
import type { Cmd2_27 } from '#gen/net';
import { TblCityChat, TblOperTip, TplFeature } from '#gen/tables';
import { type Draft, rows, set } from '#kit';
import { type Me, stand } from '#stand/feature';
import { lines, sample } from '#stand/pack';
import { people } from '#stand/people';
import { player } from '#stand/player';
import '#stand/rows/lords';

const AREAS = {
  北京: ['北京'],
  上海: ['上海'],
  湖北: ['武汉', '襄阳', '荆州', '宜昌'],
  四川: ['成都', '绵阳', '乐山'],
  河南: ['洛阳', '许昌', '开封'],
};
// Ids run from 1 across all provinces: 北京 is 1, 上海 2, 武汉 3 and 襄阳 4.
sample(
  TblCityChat,
  ...Object.entries(AREAS)
    .flatMap(([province, cities]) => cities.map((city) => ({ province, city })))
    .map((area, n) => ({ id: n + 1, ...area })),
);
sample(TblOperTip, ...lines('id desc', '2.56.0 改名成功\n2.56.1 名字已被使用\n13.2.1 尚未获得该称号'));
/** Looks that everybody may choose. */
const FREE = rows(TplFeature, { req0: 0 }).flatMap(({ id, type, IsShow }) => (type || !IsShow ? [] : id));
const CARD = { id: 206005, cnt: 1 };
/**
 * Codes of refusal as the client gets them; 3 is the one on which it offers to buy a card.
 */
const Refused = { taken: 1, card: 3, noTitle: 1 };

const begin = (me: Me) => {
  const s = { settings: { dwUserConfig: 0 } as Draft<Cmd2_27>, renamed: 0 };
  // Given as a function, so the count is read anew whenever the facts about the player are
  // gathered.
  me.of(player).facts.push(() => ({ changenametime: s.renamed }));
  return s;
};
export const profile = stand((me: Me) => ({
  state: begin(me),
  sync: {
    '2.27': ({ settings }) => ({ ...settings, appearanceids: FREE }),
    '13.2': () => ({ titleId: me.of(people).title }),
  },
  on: {
    '13.2'({ titleId }) {
      const crowd = me.of(people);
      // Titles are earned in the order of their ids: with earned at 3, he has 1 to 3 and is
      // refused 4.
      if (titleId > crowd.earned) return Refused.noTitle;
      // Asking for the title already worn takes it off, which is 0.
      crowd.worn = crowd.title === titleId ? 0 : titleId;
      return undefined;
    },
    '2.27'(settings, s) {
      const p = me.of(player);
      const { headId: HeadId, bodyId: BodyId, headframeid: frame } = settings;
      // The message replaces all that was kept, so a setting that the client leaves out is lost.
      s.settings = settings;
      set(p.look, { HeadId, BodyId, frame });
      p.show();
    },
    '2.55'({ newname }, s, push) {
      // Names are kept with their zone in front, so a bare "赵云" also collides with "s1.赵云".
      const taken = me.of(people).all.some(({ name }) => name === newname || name.endsWith(`.${newname}`));
      // The order matters: a taken name costs no card, and while renamed is 0 spend is not even
      // called, which makes the first change free. A true result of spend means that the card was
      // lacking.
      const thecode = taken ? Refused.taken : s.renamed && me.of(player).spend(CARD) ? Refused.card : 0;
      if (!thecode) {
        s.renamed++;
        me.who.name = `s${me.who.zone.id}.${newname}`;
      }
      // Success sends back the full name with its zone, a refusal the name as it was asked for.
      push('2.56', { thecode, newname: thecode ? newname : me.who.name });
    },
  },
}));
