// Whom the player puts on a vehicle.
import { FlowTextUtils, HeroPicker, passedOver } from '#kit';

/**
 * Filter and prompt share this bound: level 29 is left out, level 30 may go.
 */
const LEVEL = 30;
export const chooseHero = (deployed: readonly number[], done: (hero: number) => void) =>
  HeroPicker.getMe().pick(
    ({ Lev }) => Lev >= LEVEL,
    (hero) => (hero ? done(Number(hero.OnlyID)) : FlowTextUtils.messageLocal('请先选择英雄#101142')),
    `选择一名${LEVEL}级以上的英雄，登上战车`,
    {
      ignore: passedOver,
      best: 'of all',
      // A deployed hero stays in the list and gives this reason when picked.
      refuse: (hero) => deployed.includes(Number(hero.OnlyID)) && '已上阵',
    },
  );
