// A fight that is told: written beforehand, with what its heroes say.
import { TblIns, TplStory } from '#gen/tables';
import { combatTimer, FlowTextUtils, GlobalRef, InsMapType, LT, layers, logger, MapSwitchUtils, once, ResUtils, row, rows } from '#kit';
import { FProcMgr } from '../battle/FProcMgr.ts';
import { storyRecord, unitOf } from './storyRecord.ts';

const Step = { speaks: 1, comes: 3, effect: 5, bubble: 6 } as const;
/** The field stays until what follows has come to sight. */
const STAYS = 1000;

/**
 * The path is play, which makes the record and opens the field, then Opened, which starts the
 * fight, then tell for the lines and EndFightPlay for the close. Each class member that tell or
 * EndFightPlay holds must be let go by someone, or the fight stands still.
 */
export class JuQingField extends FProcMgr {
  static getMe = once(() => new JuQingField(InsMapType.IMT_JuQing));
  override cfg = { uiStage: layers.float, fixUI: true };

  /** Tells whether there is such a story. */
  play(story: number) {
    // storyRecord writes its actions in the order it gets the rows, so they are sorted by id
    // first. The instance comes from the first row alone; a story without rows leaves ins
    // undefined.
    const lines = rows(TplStory, { storyID: story }).sort((a, b) => a.id - b.id),
      ins = lines[0] && row(TblIns, lines[0].insID);
    if (this.m_Fighting) logger.info(LT(101528));
    else if (!ins) FlowTextUtils.messageLocal(101529);
    if (this.m_Fighting || !ins) return false;
    this.SetFight(storyRecord(lines, ins.id), ins);
    return this.TurnOn();
  }
  override InitLay() {
    super.InitLay();
    const { btnSkip, boxChlgInfo } = this.ui;
    btnSkip.visible = true;
    btnSkip.tap = () => this.CheckPlayEnd();
    boxChlgInfo.visible = false;
  }
  override Opened() {
    MapSwitchUtils.handleMapChange({ mapActType: this.type });
    this.ui.boxChlgInfo.visible = false;
    this.drawGround();
    if (this.m_Info && !this.m_Fighting) this.Play();
  }
  override DrawName() {}
  /** Says or shows what a line of the story has; the fight waits for whoever speaks. */
  protected override tell(line: TplStory) {
    const { type, sound, actorID, words, effID } = line,
      { s_Sound, LayJuQingSpeak } = GlobalRef;
    s_Sound?.ChkStorySoundStop();
    if (sound && sound !== '0') s_Sound?.PlayStorySoundEff(sound);
    if (type === Step.speaks && LayJuQingSpeak) {
      // The hold comes before speak: if the callback ran at once, a hold set after it would never
      // be lifted.
      this.hold(true);
      return LayJuQingSpeak.speak(line, () => this.hold(false));
    }
    LayJuQingSpeak?.disposeMe();
    if (type === Step.comes) this.join(unitOf(line));
    else if (type === Step.bubble) this.DoTalk(actorID, words);
    else if (type === Step.effect) {
      // "12_30_40" plays effect 12 at x 30 and y 40; a bare "12" stands at 0, 0.
      const [id, x = 0, y = 0] = effID.split('_').map(Number),
        effect = ResUtils.playSkEffect(this.ui.boxHighEffLayer, id);
      if (effect) Object.assign(effect, { x, y });
    }
  }
  override EndFightPlay() {
    // Kept in a local, because the field itself is emptied below before the next window opens.
    const next = this.Lay2OpenOnEnd,
      end = () => {
        GlobalRef.LayJuQingSpeak?.disposeMe();
        this.DoClean();
        this.m_Info = undefined;
        this.TurnOff();
      };
    this.hold(true);
    this.Lay2OpenOnEnd = undefined;
    if (!next) return end();
    next.TurnOn();
    // With a window to follow, cleaning waits 1000 ms so that the field is not gone before that
    // window shows; with none, end has already run at once.
    combatTimer.once(STAYS, this, end, { key: 'leave' });
  }
}
