// The window in which the player chooses whom he gives.
import { yingxiongbeibaoUI } from '#gen/ui';
import { once } from '../../frame/once.ts';
import { EntityCard } from '../../logic/entity/EntityCard.ts';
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
  desc?: string;
  done(chosen: readonly Payer[]): void;
}
/** Has `DisMiss` warn of star tasks, which are lost with the hero. */
const WARN = 7;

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
      for (const { key, of } of this.m_Data?.list() ?? [])
        if (this.#room && !(of instanceof EntityCard && of.DisMiss())) this.#chosen.add(key);
      this.Redraw();
    },
    btnSure: () => {
      const { list, done } = this.m_Data ?? {},
        chosen = list?.().filter(({ key }) => this.#chosen.has(key)) ?? [];
      this.TurnOff();
      done?.(chosen);
    },
  });
  override BeforeTurnOn() {
    this.#chosen = new Set(this.m_Data?.chosen.map(({ key }) => key));
  }
  get #room() {
    return this.#chosen.size < (this.m_Data?.count ?? 0);
  }
  /** Who is held by something stays; the player is told by what, and may set him free. */
  toggle({ key, of }: Payer) {
    const add = () => {
      this.#chosen.add(key);
      this.Redraw();
    };
    if (this.#chosen.delete(key)) this.Redraw();
    else if (!this.#room) FlowTextUtils.messageLocal(101175);
    else if (!(of instanceof EntityCard && of.DisMiss(true, WARN, add))) add();
  }
  override Draw({ list, count, desc }: Choice) {
    const { ui } = this,
      payers = list();
    ui.labDesc.text = desc ?? LT(101139);
    ui.listCard.array = payers.map((payer) => ({ of: payer.of, chosen: this.#chosen.has(payer.key), choose: () => this.toggle(payer) }));
    ui.imgNull.visible = !payers.length;
    ui.labCnt.text = `${this.#chosen.size}/${count}`;
  }
}
