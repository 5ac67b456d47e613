// Events to come on the stand-in server: the first one begins while the player may still be there.
import { TplActivityNotice } from '#gen/tables';
import { sample } from '#stand/pack';

const MINUTE = 60_000,
  ZONE = 8 * 60 * MINUTE;
/** A moment so many minutes from now, as tables write it. */
const later = (minutes: number) => new Date(Date.now() + ZONE + minutes * MINUTE).toISOString().slice(0, 19).replace(/\D/g, '-');
sample(
  TplActivityNotice,
  ...[3, 200, 1500, 5000, 9000, 20_000].map((minutes, n) => ({ index: n + 1, picRes: `活动预告${n + 1}.jpg`, beginTime: later(minutes) })),
);
