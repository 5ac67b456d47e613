// What the home screen tells the player of things that wait for him. Its red dots are bound in the scene.
import type { zhujiemian1UI } from '#gen/ui';
import { atSecond, type CmdIn, CRedDot, GlobalData, GlobalID, GlobalRef, type Image, MgrCmn } from '#kit';
import { bookLevel, ChallengeReminder } from './ChallengeReminder.ts';

/** Labels that tell how long events last, by the number under which their features know them. */
const LABELS = [
  'labZhuwangTime',
  'labFateTime',
  'labGodStoneTime',
  'labWishTime',
  'labYBTime',
  'labMoJinTime',
  'labQiankunTime',
  'labKOITime',
  'labHefuTime',
  'labTLuckBox',
] as const;
/** The server counts top-ups in tenths. */
const TENTHS = 10;
const VIDEOS_A_DAY = 478;
export interface LoginDay {
  icon: string;
  index: number;
}

/** Keeps what features tell it, also before there is a view, and shows it once there is one. */
export abstract class HomeHints extends MgrCmn<zhujiemian1UI> {
  readonly reminder = new ChallengeReminder();
  /** All that the player has paid. */
  TotalRmb = 0;
  m_LoginLB: LoginDay | undefined;
  /** Rewarded videos watched today. */
  m_TAdCnt = 0;
  readonly #times = new Map<number, string>();
  #fightDot: Image | undefined;
  #campaign: CmdIn['7.16'] | undefined;

  override on = this.msgs({
    '9.10': ({ nMoney }) => {
      this.TotalRmb = nMoney / TENTHS;
    },
    '9.36': (b) => {
      this.reminder.update(b);
      this.later(() => this.ChkBtnVis()); // the book may hear it after this
    },
    '28.115': ({ nVal }) => {
      this.m_TAdCnt = nVal;
      this.ChkBtnVis();
      if (GlobalRef.MgrLayADPrize.isOpen) GlobalRef.MgrLayADPrize.UpdateLay();
    },
    '7.16': (campaign) => {
      this.#campaign = campaign;
      this.#showFightDot();
      this.later(() => this.ChkBtnVis());
    },
    UIE_PLevChanged: ({ curLv }) => {
      this.later(() => {
        this.ChkBtnVis();
        if (curLv === bookLevel()) GlobalRef.HdRemindTips.open(true); // its icon is there by now
      });
    },
  });
  /** Shows the single buttons that the player can use by now. */
  abstract ChkBtnVis(): void;

  override InitLay() {
    CRedDot.DBind(this.ui.imgTipMail, 'RedEm_Youjian5', this.ui.labMail);
    this.SetTimeDic();
    this.#wearLoginDay();
  }
  SetTimeDic() {
    for (const [index, text] of this.#times) this.SetTimeEnd(index, text);
  }
  /** Writes how long an event lasts below its icon. */
  SetTimeEnd(index: number, text: string) {
    const name = LABELS[index];
    this.#times.set(index, text);
    if (name && this.view) this.ui[name].text = text;
  }
  /** The button of the login rewards wears the picture of the day. */
  SetLogonIcon(day: LoginDay) {
    if (this.m_LoginLB?.index === day.index) return;
    this.m_LoginLB = day;
    this.#wearLoginDay();
  }
  #wearLoginDay() {
    const icon = this.m_LoginLB?.icon;
    if (icon && this.view) this.ui.btnAddLog.skin = icon;
  }
  UpdateTipMail(count: number, show: boolean) {
    CRedDot.STip(this, 'RedEm_Youjian5', show, String(count));
    if (this.view) this.ui.labMail.visible = show;
  }
  /** The dot shows while the boss of the current stage can be challenged. */
  BindFightImg(dot: Image) {
    this.#fightDot = dot;
    this.#showFightDot();
  }
  #showFightDot = () => {
    const { curroundindex = 0, finishedroundindex = 0, elitetick = 0 } = this.#campaign ?? {};
    const waits = elitetick > GlobalData.SvrSecs;
    if (this.#fightDot) this.#fightDot.visible = curroundindex !== finishedroundindex && !waits;
    if (waits) atSecond(elitetick, this, this.#showFightDot);
  };
  /** Whether another rewarded video may be watched today. */
  get ADCntOK() {
    return this.m_TAdCnt < GlobalID.getVal(VIDEOS_A_DAY);
  }

  /** Whether the challenge book may remind of itself. */
  Flag() {
    return this.reminder.m_flag && this.reminder.m_flag1;
  }
  /** The player allows the reminders for the rest of the login, or has had enough of them. */
  checkFlag(on: boolean) {
    this.reminder.m_flag1 = on;
  }
  /** The same switch, turned off for a player who has lost a fight of the book. */
  checkFg(on: boolean) {
    this.checkFlag(on);
  }
  getimg() {
    return GlobalRef.s_FightBook.next?.gkimg ?? '';
  }
}
