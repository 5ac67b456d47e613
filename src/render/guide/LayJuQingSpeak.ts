import type { TplStory } from '#gen/tables';
import { zhandou2UI } from '#gen/ui';
import { CretKind, combatTimer, ModelDefine, once } from '#kit';
import { TalkStrip } from './TalkStrip.ts';

/** A hero speaks during a story fight. */
export class LayJuQingSpeak extends TalkStrip {
  static getMe = once(() => new LayJuQingSpeak(zhandou2UI));
  override cfg = { noShield: true, noTween: true, strict4Close: true };
  #line: TplStory | undefined;
  #done: (() => void) | undefined;

  override InitLay() {
    super.InitLay();
    const { labContent } = this.ui;
    labContent.font = { ...labContent.font, leading: 10 };
  }
  /** The next line takes the place of this one; `done` is called once, after its time or a tap. */
  speak(line: TplStory, done?: () => void) {
    this.#line = line;
    this.#done = done;
    this.TurnOn();
  }
  override DrawUI() {
    if (!this.#line) return;
    const { fellowID, isFoe, words, lastTime } = this.#line,
      name = CretKind.GetCardOrMonLoaderBase(fellowID)?.name;
    this.seat({ name: name ? `【${name}】` : '', figure: ModelDefine.GetUiModelCanSmall(fellowID), left: !isFoe });
    this.type(words);
    combatTimer.once(lastTime, this, this.#end);
  }
  #end = () => {
    const done = this.#done;
    this.#done = undefined;
    done?.();
  };
  protected override tapped() {
    combatTimer.clear(this);
    this.#end();
  }
  override Closed() {
    combatTimer.clear(this);
    super.Closed();
  }
  /** The story breaks off: nobody waits for the line any more. */
  disposeMe() {
    this.#done = undefined;
    this.TurnOff();
  }
}
