// The hall's tabs with their filters.
import { globals } from '#gen/globals';
import { TblQuanju, TblVideo } from '#gen/tables';
import { sample } from '#stand/pack';

// The likes test counts down from this 10: one like leaves 9.
sample(TblQuanju, { id: globals.likes, value: 10, desc: '每日点赞次数' }, { id: globals.keptReplays, value: 20, desc: '录像收藏上限' });
// `con` joins a tab's filters with "|"; a lone '0' leaves one filter, so that tab shows no filter
// list.
sample(
  TblVideo,
  { index: 1, desc: '热门', con: '0', type: -1 },
  { index: 2, desc: '竞技场', con: '0|1_10|11_50|50', type: 2 },
  { index: 3, desc: '冠军赛', con: '0|1|2', type: 9 },
  { index: 4, desc: '天梯', con: '0', type: 16 },
  { index: 5, desc: '切磋', con: '0|50|50_100|100_200', type: 18 },
);
