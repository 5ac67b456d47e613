/*
 * Shared base of the panels on which somebody speaks. A subclass seats its speaker, has tickText
 * write the words, and decides in tapped what a tap leads to. The figure and the running text
 * belong to the strip, which ends both when it closes.
 */
import type { zhandou2UI } from '#gen/ui';
import { MgrCmn, type RoleBase, set, stage, typeOut } from '#kit';

/** Who speaks, and from which side. */
interface Speaker {
  name: string;
  /** Nobody is seen without one. */
  figure: RoleBase | undefined;
  left: boolean;
}

/** A strip at the foot of the screen on which somebody speaks, letter by letter. A tap anywhere shows the rest. */
export abstract class TalkStrip extends MgrCmn<zhandou2UI> {
  m_Model: RoleBase | undefined;
  endTick = () => {};

  protected abstract tapped(): void;
  override InitLay() {
    const { btnSkip, imgShield, labMyName, labFoeName, labContent } = this.ui;
    btnSkip.visible = false;
    imgShield.solid = true;
    for (const label of [labMyName, labFoeName]) label.font = { ...label.font, size: 28, style: 'head', align: 'center' };
    labContent.font = { ...labContent.font, size: 27, style: 'body', lines: 4 };
  }
  override BeforeTurnOn() {
    this.ending(
      stage.on('tap', () => {
        // The text is completed first, since tapped may close the strip or move on.
        this.endTick();
        this.tapped();
      }),
    );
  }
  override Closed() {
    this.endTick();
    this.m_Model?.destroy();
    this.m_Model = undefined;
  }
  protected seat({ name, figure, left }: Speaker) {
    const { boxMe, boxFoe, labMyName, labFoeName, boxMyModel, boxFoeModel } = this.ui;
    const seat = left ? boxMyModel : boxFoeModel;
    [boxMe.visible, boxFoe.visible] = [left, !left];
    (left ? labMyName : labFoeName).text = name;
    // The next speaker can be seated without a closing in between, so the former figure has to go
    // here too.
    this.m_Model?.destroy();
    this.m_Model = figure;
    if (!figure) return;
    set(seat.add(figure), { x: seat.width / 2, y: seat.height });
    figure.changeDir(left ? 0 : 1);
  }
  protected tickText(words: string) {
    this.endTick = typeOut(this.ui.labContent, words, () => {
      // Once all is written, later taps and the closing find nothing left to end.
      this.endTick = () => {};
    });
  }
}
