// Flowers on the stand-in server: some lie in the bag, and the strongest neighbour sends one back.
import { TblItem, TblOperTip, TblQuanju, TplCrossAct, TplCrossActRwd } from '#gen/tables';
import { ActionID, RankEm, row } from '#kit';
import { type Me, stand } from '#stand/feature';
import { moment, sample } from '#stand/pack';
import { people } from '#stand/people';
import { player } from '#stand/player';
import { boards, rankings } from '#stand/rankings';
import { thing } from '#stand/rows/items';

/**
 * The item id. The client finds it through row 403 of TblQuanju below.
 */
const FLOWER = 800_403;
/**
 * Charm, then flowers given. The reward ids and the values at the end of the file go by this
 * order.
 */
const BOARDS = [RankEm.RankEm_Meili, RankEm.RankEm_XianHua];
const MOST = 99;
/**
 * These codes end the ids of the 16.68 texts below; 0 means that the gift was sent.
 */
const LACKING = 1;
const OVER = 2;
sample(
  TblItem,
  thing({
    id: FLOWER,
    name: '玫瑰/花',
    type: 21,
    quality: 3,
    useFor: '节日期间可赠送给其他玩家',
    useStr: '赠送',
    gameActionId: ActionID.Flowers,
  }),
);
sample(TblQuanju, { id: 403, value: FLOWER });
sample(TblOperTip, { id: '16.68.0', desc: '鲜花已送出' }, { id: '16.68.1', desc: '鲜花不足' }, { id: '16.68.2', desc: '活动已结束' });
sample(TplCrossAct, { id: 1, version: 1, btnRes: '花.png', start: moment(-60), end: moment(7 * 24 * 60) });
// Ids run from 5100 for the first board and from 5110 for the second. Rewards fall with the rank:
// 1500 and 20 for the first, 500 and 4 for the last.
sample(
  TplCrossActRwd,
  ...BOARDS.flatMap((type, board) =>
    [1, 2, 3, 10, 50].map((rank, n) => ({
      id: 5100 + 10 * board + n,
      actType: 1,
      type,
      rank,
      rwds: `701002_${1500 - 250 * n}|207012_${20 - 4 * n}`,
    })),
  ),
);
/**
 * Without a row the end is 0, so the event counts as over.
 */
const runs = ({ now }: Me) => now < (row(TplCrossAct, { id: 1, version: 1 })?.end ?? 0);
export const flowers = stand<{ sent: number; got: number; begun: boolean }>((me) => {
  me.of(rankings);
  return {
    state: { sent: 0, got: 0, begun: false },
    sync: { '28.91': () => ({ infos: runs(me) ? [{ oatype: 1, ver: 1 }] : [] }) },
    enter(s) {
      // Nine flowers on the first entry alone; begun stays in the state, so coming back gives no
      // more.
      if (!s.begun) me.of(player).give({ id: FLOWER, cnt: 9 });
      s.begun = true;
    },
    on: {
      '16.69': ({ targetonlyid }, _, push) =>
        push('16.70', { rargetonlyid: targetonlyid, hasplayer: me.of(people).find(targetonlyid) !== undefined }),
      '16.67': ({ targetonlyid, num }, s, push) => {
        // Checked before anything is spent, so a late gift costs no flowers.
        if (!runs(me)) return push('16.68', { thecode: OVER });
        const who = me.of(people).find(targetonlyid);
        // spend gives something truthy when it fails. An unknown receiver ends the check before
        // it, so nothing is taken from the bag then.
        const thecode = who && !me.of(player).spend({ id: FLOWER, cnt: num }) ? 0 : LACKING;
        push('16.68', { thecode });
        if (thecode || !who) return;
        s.sent += num;
        s.got++;
        // The receiver thanks with one flower whatever was sent, so got grows by 1 for each gift
        // and sent by its number.
        push('16.72', { sender: who.name, num: 1, whosend: who.onlyId });
      },
    },
  };
});
// The player's own value comes from the state above: got for the first board, sent for the second.
// The others get a made-up one.
for (const [n, type] of BOARDS.entries())
  boards.set(type, (one, me) => (one.isMe ? (n ? me.of(flowers).sent : me.of(flowers).got) : one.some(type, MOST)));
