// The window in which the player chooses whom he gives.
import { yingxiongbeibaoUI } from '#gen/ui';
import { once } from '../../frame/once.ts';
import { EntityCard } from '../../logic/entity/EntityCard.ts';
import { sorted } from '../../utils/by.ts';
import { FlowTextUtils } from '../../utils/FlowText.ts';
import { LT } from '../../utils/StrUtils.ts';
import { TipsCmn } from '../logic/TipsCmn.ts';
import './HeroChoice.ts';
import type { Payer } from './HeroPrice.ts';

interface Choice {
  list(): readonly Payer[];
  chosen: readonly Payer[];
  /** How many are wanted. */
  count: number;
  /** The line above the heroes; it may tell of those who are chosen. */
  desc?: string | ((chosen: readonly Payer[]) => string);
  done(chosen: readonly Payer[]): void;
}
/** Has `DisMiss` warn of star tasks, which are lost with the hero. */
const WARN = 7;

const held = ({ of }: Payer) => of instanceof EntityCard && of.DisMiss() !== 0;

export class HeroPicker extends TipsCmn<yingxiongbeibaoUI, Choice> {
  static getMe = once(() => new HeroPicker(yingxiongbeibaoUI));
  #chosen = new Set<Payer['key']>();

  override onOpen = this.whileOpen({
    '3.46': () => this.Redraw(),
    bagRefresh: () => this.Redraw(),
    cardrefresh: () => this.Redraw(),
    formatrefresh: () => this.Redraw(),
  });
  override tap = this.taps({
    btnAuto: () => {
      for (const payer of this.m_Data?.list() ?? []) if (this.#room && !held(payer)) this.#chosen.add(payer.key);
      this.Redraw();
    },
    btnSure: () => {
      const { done } = this.m_Data ?? {},
        chosen = this.#picked;
      this.TurnOff();
      done?.(chosen);
    },
  });
  /** Has the player choose one hero, or nobody. */
  pick(
    heroes: () => readonly EntityCard[],
    done: (hero: EntityCard | undefined) => void,
    desc?: string | ((hero: EntityCard | undefined) => string),
  ) {
    const list = () =>
      sorted(heroes(), (of) => of.DisMiss() !== 0, (of) => of.Star, (of) => of.Camp, (of) => of.CardID).map((of) => ({ key: of.OnlyID, of })); // biome-ignore format: one line
    const only = ([first]: readonly Payer[]) => first?.of as EntityCard | undefined,
      line = typeof desc === 'function' ? (chosen: readonly Payer[]) => desc(only(chosen)) : desc;
    this.open({ list, chosen: [], count: 1, ...(line && { desc: line }), done: (chosen) => done(only(chosen)) });
  }
  override BeforeTurnOn() {
    this.#chosen = new Set(this.m_Data?.chosen.map(({ key }) => key));
  }
  /** Whoever is gone by now, or held by something, is no longer chosen. */
  get #picked() {
    return this.m_Data?.list().filter((payer) => this.#chosen.has(payer.key) && !held(payer)) ?? [];
  }
  get #room() {
    return this.#chosen.size < (this.m_Data?.count ?? 0);
  }
  /** Who is held by something stays; the player is told by what, and may set him free. */
  toggle({ key, of }: Payer) {
    const add = () => {
      if (!this.#room) this.#chosen.clear(); // of one alone, the next takes the place
      this.#chosen.add(key);
      this.Redraw();
    };
    if (this.#chosen.delete(key)) this.Redraw();
    else if (!this.#room && this.m_Data?.count !== 1) FlowTextUtils.messageLocal(101175);
    else if (!(of instanceof EntityCard && of.DisMiss(true, WARN, add))) add();
  }
  override Draw({ list, count, desc }: Choice) {
    const { ui } = this,
      payers = list(),
      chosen = this.#picked;
    this.#chosen = new Set(chosen.map(({ key }) => key));
    ui.labDesc.text = typeof desc === 'function' ? desc(chosen) : (desc ?? LT(101139));
    ui.listCard.array = payers.map((payer) => ({ of: payer.of, chosen: this.#chosen.has(payer.key), choose: () => this.toggle(payer) }));
    ui.imgNull.visible = !payers.length;
    ui.labCnt.text = `${this.#chosen.size}/${count}`;
  }
}
