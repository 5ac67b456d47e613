// Battles on the stand-in server: the campaign's stages, and what the heroes bring in meanwhile.
import { TblAutoHunting, TblHuntRwd } from '#gen/tables';
import { Parse2Itm, row } from '#kit';
import { stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { gm } from '#stand/gm';

const FIGHT = 2;

export const adventure = stand((me) => {
  me.of(gm);
  // Idle time begins four hours back, so there is something to collect from the start.
  const s = { stage: 1, since: me.now - 4 * 3600 };
  return {
    state: s,
    sync: { '7.16': () => ({ curroundindex: s.stage, finishedroundindex: s.stage - 1, starttick: s.since }) },
    on: {
      '7.14': ({ opttype }) => {
        const tpl = row(TblAutoHunting, s.stage);
        // Other kinds of request, and a stage without a row, start no fight.
        if (opttype !== FIGHT || !tpl) return;
        const goods = Parse2Itm(row(TblHuntRwd, tpl.prevPrize)?.prevPrize ?? '');
        me.of(fights).begin(tpl.insID, {
          goods,
          // The stage moves on when `told` runs, not when the fight begins, and `sync` reads the
          // new number from `s`.
          told: () => {
            s.stage++;
            return { expdetail: { oldlevel: 1 } };
          },
        });
      },
    },
  };
});
