// What everybody is told when he comes in: a welcome, and who was lucky.
import { TblNotice } from '#gen/tables';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { people } from '#stand/people';

const DRAWN = 101;
sample(
  TblNotice,
  { id: 0, type: 1, content: '恭喜[1|0]成为尊贵的VIP[5|0]' },
  { id: DRAWN, type: 1, content: '恭喜[1|0]在招募中获得[4|0]，{我也要去|4}' },
);
export const notices = stand<object>((me) => ({
  state: {},
  enter() {
    const [lucky] = me.of(people).neighbours;
    me.push('26.5', { byNtTypeByLink: 1, szBuf: '欢迎主公，愿您早日平定四方！' });
    if (lucky) me.push('2.28', { nID: DRAWN, szSrcName: [lucky.name], onlyids: [lucky.onlyId], nParam: [lucky.heroes[0]?.cardid ?? 0] });
  },
}));
