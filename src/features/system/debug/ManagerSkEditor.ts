// The editor of how skills look.
import { moxingziyuanUI } from '#gen/ui';
import { cell, clock, FlowTextUtils, GameArguments, MgrCmn, type Node, once, ResUtils, set } from '#kit';
import { SkEditorModel } from './SkEditorModel.ts';
import { type SkillArg, SkillDraft } from './SkillDraft.ts';

/**
 * Ties each cell's name to the type of its data; the `cell` calls below use the same names.
 */
declare module '#gen/ui' {
  interface CellRecords {
    SkMotionCell: { name: string; time: number };
    SkillArgCell: SkillArg;
  }
}
cell('SkMotionCell', ({ labName, labTime }, { name, time }) => {
  labName.text = name;
  labTime.text = String(Math.round(time));
});
cell('SkillArgCell', ({ labArgName, iArgValue }, arg) => {
  labArgName.text = arg.label;
  iArgValue.restrict = typeof arg.value === 'number' ? '0-9-' : ''; // delays may be less than nothing
  // NaN is shown as an empty field. If nobody types there it stays NaN, which `modSkill` does not
  // count as a change.
  iArgValue.text = Number.isNaN(arg.value) ? '' : String(arg.value);
  iArgValue.changeHandler = (text) => {
    // Writes into the form's own line, the object that `modSkill` later gets through the list. A
    // number stays a number: "-250" becomes -250, and a cleared field becomes 0.
    arg.value = typeof arg.value === 'number' ? whole(text) : text;
  };
});

/**
 * Reads the leading whole number: "12ms" gives 12. Empty or unreadable text gives 0 and not NaN,
 * so the sums and positions built on it stay usable.
 */
const whole = (text = '') => Number.parseInt(text, 10) || 0;
/**
 * The first row is side 0, the second is the foe's, and the index within a row is the position.
 * The names are keys of the ui, so they must match its spelling exactly.
 */
const SLOTS = [
  ['boxModel0_0', 'boxModel0_1', 'boxModel0_2', 'boxMode0_3', 'boxMode0_4', 'boxMode0_5'],
  ['boxModel1_0', 'boxModel1_1', 'boxModel1_2', 'boxModel1_3', 'boxModel1_4', 'boxModel1_5'],
] as const;
/**
 * How long a model walks to the centre; `checkDoAct` returns it as the delay before the motion.
 */
const TO_CENTRE_MS = 300;
const EFFECTS_TAB = 1;

/** Shows a model or an effect moment by moment, has models act on a stage, and changes the rows of a skill in memory. */
export class ManagerSkEditor extends MgrCmn<moxingziyuanUI> {
  static getMe = once(() => new ManagerSkEditor(moxingziyuanUI));
  override cfg = { free: true };
  /** What is looked into. */
  _anim: SkEditorModel | undefined;
  /** By the place where each stands. */
  readonly models = new Map<Node, SkEditorModel>();
  readonly #draft = new SkillDraft();

  override tap = this.taps({
    btnConfirm: () => this.checkLoadRes(),
    btnAddModel: () => this.checkAddModel(),
    btnDoAct: () => this.checkDoAct(),
    btnPlayEff: () => this.checkPlayEff(),
    btnActNEff: () => this.checkActNEff(),
    btnEditSkill: () => this.#showSkillPage(true),
    btnBack2Eff: () => this.#showSkillPage(false),
    btnLoadSkillTpl: () => this.#loadSkill(),
    btnModSkill: () => this.#draft.modSkill(this.ui.listSkillArgs.array),
    btnRestSkill: () => {
      this.#draft.resetSkill();
      this.renderSkillArgs();
    },
  });
  override CanOpen() {
    return GameArguments.IsDebug;
  }
  override InitLay() {
    const { ui } = this;
    for (const name of SLOTS.flat()) ui[name].ui.boxHud.visible = false;
    ui.tabType.selectedIndex = 0;
    ui.listMotions.selectHandler = () => this.motionSelected();
    ui.cManualProg.on('change', () => this.#manualChanged());
    ui.hsProg.changeHandler = (percent) => this.#scrub(percent);
    ui.iXOff.changeHandler = ui.iYOff.changeHandler = () => this.updateModelPos();
  }

  // one skeleton, moment by moment

  checkLoadRes() {
    const { inputResID, tabType, boxModel, listMotions } = this.ui;
    // An effect starts paused, since `SkEditorModel` sets `ExtPause` for that kind; it runs once a
    // motion is selected.
    const anim = new SkEditorModel(inputResID.text.trim(), tabType.selectedIndex === EFFECTS_TAB ? 'effect' : 'avatar');
    this._anim?.dispose();
    this._anim = boxModel.add(anim);
    // The names are known only after loading, so the old skeleton's list is emptied at once and
    // filled in the handler below.
    listMotions.array = [];
    this.updateModelPos();
    anim.on('loaded', () => {
      listMotions.array = anim.motions.map((name) => ({ name, time: anim.GetMotionOrigTime(name) }));
      if (listMotions.selectedIndex < 0) listMotions.selectedIndex = 0;
    });
  }
  motionSelected() {
    const { _anim, ui } = this;
    const motion = ui.listMotions.selectedItem;
    if (!_anim || !motion) return;
    _anim.Change(motion.name, true, true);
    // Needed for effects, which start paused. The call after it pauses again if manual progress is
    // ticked, so this order matters.
    _anim.ExtPause = false;
    this.#manualChanged();
  }
  updateModelPos() {
    if (this._anim) [this._anim.x, this._anim.y] = [whole(this.ui.iXOff.text), whole(this.ui.iYOff.text)];
  }
  #manualChanged() {
    const { _anim, ui } = this;
    if (!_anim) return;
    _anim.ExtPause = ui.cManualProg.selected;
    // The slider counts in percent: 250 ms of a motion of 1000 ms puts it at 25.
    if (_anim.ExtPause) ui.hsProg.value = (100 * _anim.curFrameT) / _anim.MaxFrameTime;
    this.renderProgInfo();
  }
  /**
   * The reverse of the reckoning in `#manualChanged`: 25 percent of 1200 ms shows the moment at
   * 300 ms. Without the manual tick the slider moves nothing.
   */
  #scrub(percent: number) {
    if (!this.ui.cManualProg.selected) return;
    this._anim?.scrubTo((percent * this._anim.MaxFrameTime) / 100);
    this.renderProgInfo();
  }
  renderProgInfo() {
    const { _anim } = this;
    this.ui.labProg.text = _anim?.ExtPause ? `${Math.round(_anim.curFrameT)}/${Math.round(_anim.MaxFrameTime)}ms` : '';
  }

  // the stage; each order reads `side_position_what_more`

  #read(order: string) {
    // "0_2_pugong_1" gives side "0", position "2", what "pugong" and more "1". Parts after the
    // fourth are dropped, so a name that itself holds an underscore would be cut.
    const [side, position, what, more] = order.trim().split('_');
    const isFoe = side !== '0';
    // A missing or unreadable position counts as 0. One beyond the row finds no slot, and the
    // whole order is then undefined, which the callers take as nothing to do.
    const slot = SLOTS[Number(isFoe)]?.[whole(position)];
    return what && slot ? { place: this.ui[slot].ui.boxModel, isFoe, what, more } : undefined;
  }
  checkAddModel() {
    const order = this.#read(this.ui.inputModel.text);
    if (!order) return;
    const { place, isFoe, what } = order;
    // A place holds one model at most: the former one is disposed before the map takes the new
    // one.
    this.models.get(place)?.dispose();
    this.models.set(place, place.add(Object.assign(new SkEditorModel(what), feetIn(place), { scaleX: isFoe ? -1 : 1 })));
  }
  /** Tells in how many milliseconds the motion begins. */
  checkDoAct() {
    const order = this.#read(this.ui.inputMotion.text);
    const model = order && this.models.get(order.place);
    if (!model) return 0;
    const { place, what, more } = order;
    const act = () => model.Change(what, false, true);
    // A walk to the centre may still be running from the last order. It has to end before the
    // model is put back, or it would go on moving it.
    clock.stop(model);
    Object.assign(model, feetIn(place));
    // Only a fourth part of exactly "1" sends the model to the centre; otherwise it acts where it
    // stands, with no delay.
    if (more !== '1') {
      act();
      return 0;
    }
    // The model's x and y count from its own place, so the centre is taken to stage coordinates
    // and back into those of the place.
    const [x, y] = place.fromStage(...this.ui.boxCenter.toStage());
    clock.tween<Node>(model, { x, y }, TO_CENTRE_MS, { done: act });
    return TO_CENTRE_MS;
  }
  /** At the feet of whoever has that place. */
  checkPlayEff(delay = 0) {
    const order = this.#read(this.ui.inputEff.text);
    if (!order) return;
    const { place, isFoe, what, more } = order;
    // The position is read when the effect starts, not when it is ordered, so a model that has
    // walked to the centre gets the effect there. An empty place uses its own foot point.
    const play = () => {
      const { x, y } = this.models.get(place) ?? feetIn(place);
      set(ResUtils.playSkEffect(place, what) ?? {}, { x, y, scaleX: isFoe ? -1 : 1 });
    };
    // The fourth part of the order adds milliseconds: after a walk of 300, an order ending in
    // "_150" plays at 450.
    clock.once(delay + whole(more), place, play, { key: 'effect' });
  }
  checkActNEff() {
    // The motion is ordered first, and the delay it returns holds the effect back until the motion
    // begins. Each reads its own input, so the two may name different places.
    this.checkPlayEff(this.checkDoAct());
  }

  // the rows of a skill

  #showSkillPage(on: boolean) {
    this.ui.boxSkillEditor.visible = on;
    this.ui.boxTools.visible = !on;
  }
  #loadSkill() {
    const { text } = this.ui.iSkillID;
    // After an empty or unknown id the form keeps the skill loaded before.
    if (!text) FlowTextUtils.message('先输入技能id');
    else if (this.#draft.load(whole(text))) this.renderSkillArgs();
    else FlowTextUtils.message('无法查到技能信息，确认id是否正确');
  }
  /**
   * Builds new lines from the current rows, so values typed but not yet applied are lost. After a
   * reset this brings the old values back into view.
   */
  renderSkillArgs() {
    const { labSkillID, labSkillName, listSkillArgs } = this.ui;
    const { tpl } = this.#draft;
    labSkillID.text = String(tpl?.id ?? '');
    labSkillName.text = tpl?.name ?? '';
    listSkillArgs.array = this.#draft.form();
  }
}
/**
 * The middle of the lower edge: a place of 100 by 80 gives x 50 and y 80.
 */
const feetIn = ({ width, height }: Node) => ({ x: width / 2, y: height });
