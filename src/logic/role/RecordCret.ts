// A unit of a battle or the player's role: its values, and the statuses that lie on it.
import type { CmdIn, pbCardObjOnMap, stCretFeature } from '#gen/net';
import { type TblSkill, TblStatus, type TplCardFeature } from '#gen/tables';
import { CretKind } from '../../define/CretKind.ts';
import { row } from '../../tables/rows.ts';
import { ContEquipment } from '../container/Container.ts';
import { type ModelId, modelSlots } from './modelSlots.ts';

/** What a unit's statuses ask of the figure that shows it. */
export interface Figure {
  /** Slot 0 is the body. */
  changeModel(change: { type: number; model: ModelId }): void;
  /** Opacity while it stands, -1 for its own. */
  AlphaStay: number;
  AddState_Eff(status: TblStatus, plies: number): void;
  DelState_Eff(statusId: number): void;
  /** A colour from 1, or 0 for its own. */
  dye(color: number): void;
  /** Stops its motion, or lets it go on. */
  halt(on: boolean): void;
}
/** A status as a fight tells it; `attachState` completes it. */
export interface State {
  dwStatusId: number;
  dwLevel: number;
  changetype: number;
  statusplies?: number;
  /** Rounds left. */
  dwRestRound?: number;
  /** Came with the latest change. */
  bNew?: boolean;
  templateInfo?: TblStatus | undefined;
}
/** Change types that put a status on afresh; others renew one that lies there. */
const FRESH = [1, 4];
const KNOCKS_DOWN = 99;
const SHIELD = 3;
/** The model that a status gives the body, if it does. */
const bodyOf = (tpl: TblStatus | undefined) => tpl?.changeModel ?? '';

export class RecordCret {
  tmpID = 0;
  name = '';
  /** Position in the line-up. */
  index = 0;
  level = 0;
  curHP = 0;
  maxHP = 0;
  curShield = 0;
  curEShield = 0;
  /** Energy for its spell. */
  curFury = 0;
  lifeState = 0;
  rebirthGrade = 0;
  onCombat = false;
  paralysis = false;
  beatenDown = false;
  model: Figure | undefined;
  /** By slot; the figure shares the list. */
  arModels: ModelId[];
  origModels: readonly ModelId[] = [];
  fashionTpl: TplCardFeature | undefined;
  /** Its entry in the record of the fight. */
  insData: pbCardObjOnMap | undefined;
  /** What it does in idle battles. */
  huntSkill: TblSkill | undefined;
  /** Statuses leave by themselves when their rounds are over. */
  autoDelBuf = false;
  readonly states = new Map<number, State>();

  /** `typeId` is a hero or a monster. */
  constructor(readonly typeId = 0) {
    this.arModels = modelSlots({ szModel: this.GetLBObj()?.sceneModel ?? 0 });
  }
  GetLBObj() {
    return this.typeId ? CretKind.GetCardOrMonLoaderBase(this.typeId) : undefined;
  }
  /** In the order in which they came. */
  get stateArr() {
    return [...this.states.values()];
  }

  attachState(state: State, updateDye = false) {
    const tpl = row(TblStatus, state.dwStatusId)?.[state.dwLevel];
    const before = this.states.get(state.dwStatusId);
    for (const s of this.states.values()) s.bNew = false;
    if (FRESH.includes(state.changetype)) {
      state.bNew = true;
      state.dwRestRound = tpl?.lastRound ?? 0;
      const body = bodyOf(tpl);
      const skin = tpl?.fashionModel ? this.fashionTpl?.modelOff || '' : '';
      if (body) this.model?.changeModel({ type: 0, model: `${skin}${body}` });
      if (tpl && tpl.changeAlpha !== -1 && this.model) this.model.AlphaStay = tpl.changeAlpha / 100;
    } else if (before?.dwRestRound !== undefined) state.dwRestRound = before.dwRestRound;
    state.templateInfo = tpl;
    this.states.delete(state.dwStatusId);
    this.states.set(state.dwStatusId, state);
    this.#strike(state);
    if (tpl) this.model?.AddState_Eff(tpl, state.statusplies ?? 0);
    if (updateDye) this.renderAvatarStates();
  }
  deleteStatus(id: number, updateDye = false) {
    const state = this.states.get(id);
    const tpl = state?.templateInfo;
    if (!state) return;
    this.states.delete(id);
    const [body] = this.origModels;
    if (bodyOf(tpl) && body !== undefined) this.model?.changeModel({ type: 0, model: body });
    if (tpl && tpl.changeAlpha !== -1 && this.model) this.model.AlphaStay = -1;
    this.model?.DelState_Eff(id);
    if (!updateDye) return;
    this.#rise();
    for (const s of this.states.values()) this.#strike(s);
    this.renderAvatarStates();
  }
  updateStatesAfterRound() {
    this.#rise();
    for (const state of this.stateArr) {
      state.dwRestRound = (state.dwRestRound ?? 0) - 1;
      if (state.dwRestRound > 0) this.#strike(state);
      else if (this.autoDelBuf) this.deleteStatus(state.dwStatusId);
    }
    this.renderAvatarStates();
  }
  delShieldStatus() {
    for (const s of this.stateArr) if (s.templateInfo?.rplID === SHIELD) this.deleteStatus(s.dwStatusId);
  }
  /** The colour is that of the highest status that has one. */
  renderAvatarStates() {
    const [top] = this.stateArr.filter((s) => s.templateInfo?.RSType).sort((a, b) => b.dwStatusId - a.dwStatusId);
    this.model?.dye(top?.templateInfo?.RSType ?? 0);
    this.model?.halt(this.paralysis);
  }
  #strike({ templateInfo }: State) {
    if (templateInfo?.spEffect === KNOCKS_DOWN) this.beatenDown = true;
  }
  #rise() {
    this.paralysis = this.beatenDown = false;
  }
}
/** One of the player's own: his role in the world, or a hero of his in a battle. */
export class RecordRole extends RecordCret {
  override name = '玩家未起名';
  /** What the role looks like, as the server told it. */
  feature: stCretFeature | undefined;
  roleClass = 0;
  /** Its power, and its attributes by kind. */
  cp = 0;
  ability: CmdIn['2.10']['Ability'] | undefined;
  readonly equipment = new ContEquipment();
}
