// A fight that is told: written beforehand, with what its heroes say.
import { TblIns, TplStory } from '#gen/tables';
import {
  CreateObj,
  CreateObjSingle,
  type Cue,
  combatTimer,
  FlowTextUtils,
  FProcMgr,
  GlobalRef,
  Image,
  InsMapType,
  LT,
  layers,
  logger,
  MapSwitchUtils,
  once,
  type RecordCret,
  ResUtils,
  type RTFightStage,
  row,
  rows,
  StoryStep,
  set,
} from '#kit';
import { storyRecord } from './storyRecord.ts';

/** The field stays until what follows has come to sight. */
const STAYS = 1000;
/** From how far somebody comes in later, and how fast. */
const SLIDES = [400, 500] as const;
const GROUND = 'ui/common/bg_zhaohuan1.jpg';

export class JuQingField extends FProcMgr {
  static getMe = once(() => new JuQingField(InsMapType.IMT_JuQing));
  override cfg = { uiStage: layers.float, fixUI: true };
  /** The picture behind an effect that fills the screen. */
  #ground: Image | undefined;

  /** Tells whether there is such a story. */
  play(story: number) {
    const lines = rows(TplStory, { storyID: story }).toSorted((a, b) => a.id - b.id);
    const ins = lines[0] && row(TblIns, lines[0].insID);
    if (this.m_Fighting) logger.debug(LT('剧情战斗正在进行'));
    else if (!ins) FlowTextUtils.messageLocal('剧情不存在');
    if (this.m_Fighting || !ins) return false;
    this.SetFight(storyRecord(lines, ins.id), ins);
    return this.TurnOn();
  }
  override InitLay() {
    super.InitLay();
    const { btnSkip, boxChlgInfo, imgRound, boxMySkillDmg, boxFoeSkillDmg } = this.ui;
    btnSkip.visible = true;
    btnSkip.tap = () => this.CheckPlayEnd();
    for (const unseen of [boxChlgInfo, imgRound, boxMySkillDmg, boxFoeSkillDmg]) unseen.remove();
  }
  override Opened() {
    MapSwitchUtils.handleMapChange({ mapActType: this.type });
    layers.tips.add(this.ui.btnSkip); // above whoever speaks
    if (!this.m_Fighting) this.Play();
  }
  override DrawName() {}
  override RebureObj(unit: RecordCret, backup = false) {
    unit.autoDelBuf = true;
    super.RebureObj(unit, backup);
  }
  override CretIn(slot: RTFightStage, backup: boolean) {
    if (backup) slot.walkIn(...SLIDES);
  }

  /** Says or shows what a line has; the fight waits for whoever speaks. */
  override RunDetail({ line }: Cue<'RunDetail'>) {
    const { type, sound, actorID, words, effID } = line;
    const { s_Sound, LayJuQingSpeak } = GlobalRef;
    s_Sound?.ChkStorySoundStop();
    if (sound && sound !== '0') s_Sound?.PlayStorySoundEff(sound);
    if (type === StoryStep.enters) this.RebureObj(CreateObjSingle(CreateObj(line)), true);
    else if (type === StoryStep.bubble) this.field?.show.DoTalk(actorID, words);
    else if (type === StoryStep.effect) this.#fillScreen(effID);
    else if (type === StoryStep.speaks && LayJuQingSpeak) {
      this.replay.held = true;
      LayJuQingSpeak.speak(line, () => (this.replay.held = false));
    }
  }
  /** The strip stays while one speech follows the other. */
  override EndStep({ next }: Cue<'EndStep'>) {
    if (next?.tpl?.type !== StoryStep.speaks) GlobalRef.LayJuQingSpeak?.disposeMe();
  }
  #fillScreen([id, x = 0, y = 0]: readonly number[]) {
    const ground = set(new Image(), { look: 'field', skin: GROUND, left: 0, right: 0, top: 0, bottom: 0 });
    const effect = ResUtils.playSkEffect(ground, id);
    this.#ground?.destroy();
    if (!effect) return;
    [effect.x, effect.y] = [x, y];
    effect.on('MComp', () => this.later(() => ground.destroy()));
    this.#ground = this.view?.add(ground);
  }

  override DoClean() {
    super.DoClean();
    this.#ground?.destroy();
  }
  /** Nobody asks for a result. */
  override EndFightPlay() {
    const next = this.Lay2OpenOnEnd;
    const end = () => {
      this.DoClean();
      this.TurnOff();
    };
    this.ui.btnSkip.remove();
    combatTimer.clear(this);
    GlobalRef.LayJuQingSpeak?.disposeMe();
    this.m_Info = this.Lay2OpenOnEnd = undefined;
    if (!next) return end();
    next.TurnOn();
    combatTimer.once(STAYS, this, end);
  }
}
