// Notices that belong to no feature of their own.
import { GlobalRef, homeEntries, once, provide } from '#kit';
import { GgzjNotice, HdRemindTips } from './challengeBook.ts';
import { MgrNoticeEvent } from './MgrNoticeEvent.ts';
import { SysTipBubble, type TipBB } from './TipBB.ts';

declare module '#refs' {
  interface Slots {
    p_NoticeEvent: Panel;
    HdRemindTips: HdRemindTips;
    GgzjNotice: GgzjNotice;
    SysTipBubble: SysTipBubble;
    s_cjTS: s_cjTS;
  }
  interface HdRemindTips {
    open(due: boolean): void;
  }
  interface SysTipBubble extends TipBB {}
  interface GgzjNotice {
    /** With its rewards as tables write them. */
    open(rewards: string): void;
  }
  // needed of others
  interface s_cjTS {
    /** A notice that comes and goes by itself. */
    openCarry(tip: { desc: string; limit: number; rwd: string }): void;
  }
}
provide('p_NoticeEvent', MgrNoticeEvent.getMe);
provide('HdRemindTips', HdRemindTips.getMe);
provide('GgzjNotice', GgzjNotice.getMe);
homeEntries({ imgAdChlgbook: () => GgzjNotice.getMe().open(GlobalRef.s_HDEntry?.reminder.rewards ?? '') });
provide(
  'SysTipBubble',
  once(() => new SysTipBubble()),
);
