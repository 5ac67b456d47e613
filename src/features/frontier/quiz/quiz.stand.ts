// The quiz on the stand-in server: no question comes yet, only what the ranking would win is there.
import { TblQuanju } from '#gen/tables';
import { GlobalID } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import '../bands.stand.ts';
import { MATCHES, PRIZES } from './chijipipei.ts';

sample(
  TblQuanju,
  { id: MATCHES, value: 5, desc: '答题大逃杀每日场次' },
  { id: PRIZES, strValue: '701001_30000|701013_10000', desc: '答题单场奖励' },
);
export const quiz = stand(() => ({ state: {}, sync: { '13.67': () => ({ cj_daymatch: GlobalID.getVal(MATCHES) }) } }));
