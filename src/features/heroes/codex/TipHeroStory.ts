// A hero's story, and what the player gets for having had him.
import { TblItem } from '#gen/tables';
import { tujian1UI } from '#gen/ui';
import { Cmd, claim, type EntityCard, ESoundNames, FlowTextUtils, GlobalRef, once, ResTypeEm, row, sendOnce, TipsCmn } from '#kit';
import { legendOf } from './legend.ts';

/**
 * The story window of one hero. Its text and reward come from the legend row found for his card,
 * while the codex manager tells whether the reward waits or is taken.
 */
export class TipHeroStory extends TipsCmn<tujian1UI, EntityCard> {
  static getMe = once(() => new TipHeroStory(tujian1UI));
  /**
   * Both the full log and the answer to a claim change the state of the button.
   */
  override onOpen = this.whileOpen({ '3.127': () => this.Redraw(), '3.128': () => this.Redraw() });

  get #legend() {
    return this.m_Data && legendOf(this.m_Data.CardID);
  }
  /**
   * Without a text the window stays shut and the player is told so.
   */
  override CanOpen() {
    const told = Boolean(this.#legend?.desc);
    if (!told) FlowTextUtils.messageLocal('暂无该英雄的人物志');
    return told;
  }
  override Opened() {
    GlobalRef.s_Sound.PlayEffVoice(ESoundNames.ESoundNames_HeroDesc);
  }
  override Draw({ Tpl, Name, CardID }: EntityCard) {
    const { ui } = this;
    const tpl = this.#legend;
    const codex = GlobalRef.s_CardTujianMgr;
    const got = codex.hasGet(CardID);
    if (!tpl) return;
    ui.labName.text = `【${Tpl?.title ?? ''} ${Name}】`;
    ui.htmlDesc.html = tpl.desc;
    ui.htmlName.html = tpl.sig;
    ui.getBox.visible = tpl.yb > 0;
    ui.ybicon.skin = row(TblItem, ResTypeEm.GetResItemID(ResTypeEm.RTE_YB))?.icon ?? '';
    ui.ybnum.text = String(tpl.yb);
    // Claims by the id of the legend row, which can differ from the hero's own card once his star
    // has risen.
    claim(ui.btnGet, { got, can: codex.isTip(CardID) }, () => sendOnce(Cmd.claimHeroStory, { heroId: tpl.id }), ui.imgTip);
  }
}
