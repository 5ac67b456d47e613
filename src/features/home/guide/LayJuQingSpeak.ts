import type { TplStory } from '#gen/tables';
import { zhandou2UI } from '#gen/ui';
import { CretKind, combatTimer, ModelDefine, once } from '#kit';
import { TalkStrip } from './TalkStrip.ts';

/** A hero speaks during a story fight. */
export class LayJuQingSpeak extends TalkStrip {
  static getMe = once(() => new LayJuQingSpeak(zhandou2UI));
  override cfg = { noShield: true, noTween: true, strict4Close: true };
  m_Lb: TplStory | undefined;
  m_CallBack: (() => void) | undefined;

  override InitLay() {
    super.InitLay();
    const { labContent } = this.ui;
    labContent.font = { ...labContent.font, leading: 10 };
  }
  /** The next line takes the place of this one; `done` is called once, after its time or a tap. */
  speak(line: TplStory, done?: () => void) {
    this.m_Lb = line;
    this.m_CallBack = done;
    this.TurnOn();
  }
  override DrawUI() {
    if (!this.m_Lb) return;
    const { fellowID, isFoe, words, lastTime } = this.m_Lb;
    const name = CretKind.GetCardOrMonLoaderBase(fellowID)?.name;
    this.seat({ name: name ? `【${name}】` : '', figure: ModelDefine.GetUiModelCanSmall(fellowID), left: !isFoe });
    this.tickText(words);
    combatTimer.once(lastTime, this, this.EndTalk);
  }
  EndTalk = () => {
    const done = this.m_CallBack;
    this.m_CallBack = undefined;
    done?.();
  };
  protected override tapped() {
    combatTimer.clear(this);
    this.EndTalk();
  }
  override Closed() {
    combatTimer.clear(this);
    super.Closed();
  }
  /** The story breaks off: nobody waits for the line any more. */
  disposeMe() {
    this.m_CallBack = undefined;
    this.TurnOff();
  }
}
