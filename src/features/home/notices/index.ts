// Notices that belong to no feature of their own.
import { GlobalRef, homeEntries, once, provide } from '#kit';
import { GgzjNotice } from './GgzjNotice.ts';
import { HdRemindTips } from './HdRemindTips.ts';
import { MgrNoticeEvent } from './MgrNoticeEvent.ts';
import { SysTipBubble } from './TipBB.ts';

provide('p_NoticeEvent', MgrNoticeEvent.getMe);
provide('HdRemindTips', HdRemindTips.getMe);
provide('GgzjNotice', GgzjNotice.getMe);
// Without a next stage the window still opens, with no rewards.
homeEntries({ imgAdChlgbook: () => GgzjNotice.getMe().open(GlobalRef.s_FightBook.next?.rewards ?? []) });
// SysTipBubble has no getMe, so once() holds the single one and builds it when first asked.
provide(
  'SysTipBubble',
  once(() => new SysTipBubble()),
);
