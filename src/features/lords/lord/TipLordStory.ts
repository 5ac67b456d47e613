// The story of a lord, and what the player gets for it with each rank that he reaches.
import type { CmdIn } from '#gen/net';
import { TblChar, TblItem } from '#gen/tables';
import { tujian1UI } from '#gen/ui';
import {
  Cmd,
  claim,
  type EntityLeadrole,
  ESoundNames,
  FlowTextUtils,
  GlobalRef,
  html,
  LT,
  once,
  row,
  rows,
  ShowCoinStr,
  sendOnce,
  TipsCmn,
} from '#kit';
import { lordOf } from '../lords.ts';

/** Where each of the lords comes from, by his name. */
const HOMES = [
  ['青主', '东境'],
  ['赤主', '南境'],
  ['玄主', '北境'],
] as const;

/** Which rewards the player has had. */
export class Stories {
  static getMe = once(() => new Stories());
  readonly #claimed = new Map<number, readonly number[]>();
  /** Lords that are not told of keep theirs. */
  sync(claimed: CmdIn['3.27']['gradeawardgot']) {
    for (const { lordindex, gotgrades } of claimed) this.#claimed.set(lordindex, gotgrades);
  }
  /** The next one that he has not had, whether or not the lord has come that far. */
  next(lord: number) {
    return rows(TblChar, { relicID: lord }).find(({ rwd, grade }) => rwd.length && !this.#claimed.get(lord)?.includes(grade));
  }
  waits({ index, gradelev }: EntityLeadrole) {
    return (this.next(index)?.grade ?? Number.POSITIVE_INFINITY) <= gradelev;
  }
}

export class TipLordStory extends TipsCmn<tujian1UI, TblChar> {
  static getMe = once(() => new TipLordStory(tujian1UI));
  override cfg = { free: true, noTween: true };
  override onOpen = this.whileOpen({
    '3.27': () => this.Redraw(),
    '2.6:3.141': ({ dwRet }) => dwRet === 1 && FlowTextUtils.messageLocal('主公达到&0&阶后可领取', this.#reward?.grade ?? 0),
  });
  override tap = this.taps({ getBox: () => !this.#reward && FlowTextUtils.messageLocal('奖励已领取#101065') });
  get #reward() {
    return this.m_Data && Stories.getMe().next(this.m_Data.relicID);
  }
  override Opened() {
    this.ui.panelstory.scrollBar.value = 0;
    GlobalRef.s_Sound.PlayEffVoice(ESoundNames.ESoundNames_HeroDesc);
  }
  override Draw(lord: TblChar) {
    const { ui } = this;
    const reward = this.#reward;
    const [item] = (reward ?? lord).rwd;
    const home = HOMES.find(([name]) => LT(name) === lord.name)?.[1];
    ui.labName.text = `【${home ? `${LT(home)}·` : ''}${lord.name}】`;
    ui.htmlDesc.html = lord.story;
    ui.htmlName.html = html`${lord.motto}——${lord.name}`;
    ui.getBox.visible = item !== undefined;
    ui.ybicon.skin = (item && row(TblItem, item.id)?.icon) ?? '';
    ui.ybnum.text = ShowCoinStr(item?.cnt ?? 0);
    const waits = Stories.getMe().waits(lordOf(lord.relicID));
    claim(ui.btnGet, { got: !reward, can: true }, () => this.#ask(reward));
    ui.btnGet.gray = !waits;
    if (reward && !waits) ui.btnGet.label = `${reward.grade}阶可领`;
    ui.imgTip.visible = waits;
  }
  #ask(reward: TblChar | undefined) {
    if (reward) sendOnce(Cmd.claimLordStory, { lordindex: reward.relicID, awardgrade: reward.grade });
  }
}
