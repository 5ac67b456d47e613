// A few lines that write themselves, before a stage and after some tasks.
import { story6UI } from '#gen/ui';
import { GlobalRef, LT, once, TipsCmn, ToChinaNum } from '#kit';
import { veil } from './veil.ts';

interface Subtitle {
  /** Its lines stand between strokes: `/n`. */
  subtitle: string;
  chapID: number;
  stageID: number;
}
export class StoryDescPanel extends TipsCmn<story6UI, Subtitle> {
  static getMe = once(() => new StoryDescPanel(story6UI));
  override tap = this.taps({ btnSkip: () => this.TurnOff() });

  /** What was won meanwhile is shown when they are read. */
  override Closed() {
    GlobalRef.LayGotEasy.asyncWait(false);
  }
  override Draw({ subtitle, chapID, stageID }: Subtitle) {
    const { labChapter, labDesc0, labDesc1, labDesc2, labDesc3, labDesc4, btnSkip } = this.ui;
    const labels = [labChapter, labDesc0, labDesc1, labDesc2, labDesc3, labDesc4];
    const lines = [LT('第&0&章', ToChinaNum(chapID)), LT('第&0&节', ToChinaNum(stageID)), ...subtitle.split('/n')];
    const write = (n: number) => {
      const [label, line] = [labels[n], lines[n]];
      if (label && line && this.isOpen) label.tickText(line, () => write(n + 1));
      else btnSkip.label = '继续';
    };
    btnSkip.label = '跳过';
    for (const label of labels) label.tickText('');
    veil.open(() => write(0));
  }
}
