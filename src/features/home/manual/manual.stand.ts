// The manual's pages, and the targets that it sets.
import { TblShouCe } from '#gen/tables';
import { achievements } from '#stand/achievements';
import { stand } from '#stand/feature';
import { lines, sample } from '#stand/pack';
import { FUNCTIONS, pictureOf } from '#stand/rows/functions';

const HEROES = 1;
const GROWTH = 2;
const PVP = 3;
const PVE = 4;
// The first row gives function 58 type 1, detail text 0 and three targets; a target written
// without a guide gets guide 0 when the manual reads it.
sample(
  TblShouCe,
  ...lines(
    'funId type DetialText task',
    `
    58 ${HEROES} 0 301|302|401
    123 ${GROWTH} 100127 701|702
    39 ${GROWTH} 101987 101|102
    113 ${GROWTH} 100118 101|103
    114 ${GROWTH} 100122 104
    5 ${PVP} 0 901|902
    60 ${PVP} 100070 501|502
    1 ${PVP} 0 103
    31 ${PVP} 100080 503
    63 ${PVE} 100000 601|602
    12 ${PVE} 100094 201
    116 ${PVE} 100072 202|203
    34 ${PVE} 100095 204`,
  ).map((page, sort) => {
    const fun = FUNCTIONS.find((f) => f.funcID === page.funId);
    // Row order becomes the sort value, from 1 up, so a page amended to 0 or below comes before
    // these.
    return { ...page, sort: sort + 1, showImg: pictureOf(fun), showHtml: `${fun?.funcDesc}。<br/>达成下列目标，便可领取奖励。` };
  }),
);

/** Its targets are achievements, with a claim of their own. */
export const manualServer = stand((me) => {
  const all = me.of(achievements);
  // A falsy result of the claim becomes undefined.
  return { state: {}, on: { '2.163': ({ index }) => all.claim(index) || undefined } };
});
