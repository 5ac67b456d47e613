// Friendly fights on the stand-in server: they bring nothing but a count.
import { TblIns, TblOperTip } from '#gen/tables';
import { InsMapType, TypeOfFight } from '#kit';
import { stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { sample } from '#stand/pack';
import { displayOf, people, sideOf } from '#stand/people';

const GROUND = 23001;
const { IMT_QieCuo: type } = InsMapType;
sample(TblIns, { id: GROUND, name: '友好切磋', mapActType: type, combatType: type, mapRes: 2, maxRound: 20 });
sample(TblOperTip, { id: '29.22.1', desc: '找不到该玩家' });

export const spar = stand(() => ({
  state: { won: 0, lost: 0 },
  sync: { '29.23': ({ won, lost }) => ({ mywintime: won, mylosetime: lost }) },
  on: {
    '29.21'({ taronlyid }, s, push, me) {
      const rival = me.of(people).find(taronlyid);
      // Somebody unknown and the player himself are refused alike, with the code whose text stands
      // under 29.22.1.
      if (!rival || rival.isMe) return 1;
      const fightrecord = me.of(fights).record(GROUND, { foes: sideOf(rival) });
      me.of(fights).await(GROUND, fightrecord, { kept: TypeOfFight.TF_FIGHT });
      // Counted from the challenger's side; the rival's own state is not touched.
      s[fightrecord.win ? 'won' : 'lost']++;
      const told = { attonlyid: me.who.onlyId, fightrecord, tardisplayinfo: displayOf(rival) };
      // Both sides get the same message. The client compares attonlyid with its own id: the
      // challenger sees the fight, the challenged player only a line in the chat.
      rival.role?.push('29.22', told);
      return push('29.22', told);
    },
  },
}));
