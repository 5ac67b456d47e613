// Bosses whom each player fights alone. Whoever is beaten can be swept, so many times a day.
import type { pbPersonalBossInfo } from '#gen/net';
import { TplPersonBoss } from '#gen/tables';
import type { gerenbossUI } from '#gen/ui';
import { Attempts, Cmd, type CmdIn, CommonColor, GlobalData, GlobalID, GlobalRef, LT, rows, ShowPower, sendOnce } from '#kit';
import { type BossEntry, BossScreen, type Kind, type ListParts } from '../BossScreen.ts';
import { Ask, WHOLE } from './rules.ts';

export interface SoloBoss extends BossEntry {
  tpl: TplPersonBoss;
  /** What is left of his health, in ten thousandths. */
  hpper: number;
}
interface SoloKind extends Kind {
  /** The global value that says how many sweeps a day has, and where the server counts them. */
  sweeps: number;
  counted: 'dailysweeptimes' | 'vipbosssweeptimes';
  /** A boss stays as wounded as the last fight has left him. */
  wounded: boolean;
}
type Parts = ListParts & Pick<gerenbossUI, 'labCP' | 'labMyCP' | 'btnQuick' | 'labQuick' | 'labHint' | 'chlLabel' | 'mopLabel'>;

export abstract class SoloBosses<U extends Parts> extends BossScreen<U, SoloBoss> {
  protected abstract override readonly kind: SoloKind;
  readonly #sweeps = new Attempts(() => ({ free: GlobalID.getVal(this.kind.sweeps) }));
  readonly #known = new Map<number, pbPersonalBossInfo>();
  override on = this.msgs({
    '28.48': (log) => this.#take(log),
    UIE_ConInited: () => this.Sync(),
    UIE_MainPLev: () => this.Sync(),
    UIE_VipLevChange: () => this.Sync(),
  });

  #take(told: CmdIn['28.48']) {
    this.#sweeps.used = told[this.kind.counted];
    for (const boss of told.log) if (boss.bosstype === this.kind.type) this.#known.set(boss.bossindex, boss);
    this.Sync();
  }
  protected override entries() {
    return rows(TplPersonBoss, { type: this.kind.type }).map((tpl): SoloBoss => {
      const { isdone: comp = false, hpper: left = WHOLE } = this.#known.get(tpl.id) ?? {};
      const hpper = comp ? 0 : this.kind.wounded ? left : WHOLE;
      return { tpl, comp, lock: GlobalData.MyLev() < tpl.reqLev || GlobalData.VipLev < tpl.reqVip, hpper };
    });
  }
  /** The next one to beat; else the last one whom he may fight. */
  protected override first(entries: readonly SoloBoss[]) {
    const next = entries.findIndex(({ lock, comp }) => !lock && !comp);
    return Math.max(0, next < 0 ? entries.findLastIndex(({ lock }) => !lock) : next);
  }
  protected override get waits() {
    return this.#sweeps.left > 0 || this.entries().some(({ lock, comp }) => !lock && !comp);
  }
  protected ask(opttype: number) {
    const { tpl } = this.chosen ?? {};
    if (tpl) sendOnce(Cmd.soloBoss, { opttype, bossindex: tpl.id, bosstype: tpl.type }, 'fight');
  }
  protected readonly deeds = {
    btnChlg: () => GlobalRef.s_FormationMgr.Open(0, () => this.ask(Ask.fight)),
    btnQuick: () => this.ask(Ask.sweep),
  };
  protected override Draw({ tpl, comp = false, lock = false, hpper }: SoloBoss) {
    const { ui } = this;
    ui.labCP.text = ShowPower(tpl.cp);
    ui.labMyCP.text = ShowPower(GlobalData.GetFScore());
    ui.labMyCP.color = GlobalData.GetFScore() < tpl.cp ? CommonColor.CC_CNum_NOK : '';
    ui.labChlgTime.text = `${this.#sweeps}`;
    ui.btnQuick.visible = ui.labQuick.visible = ui.mopLabel.visible = comp;
    ui.btnChlg.visible = ui.chlLabel.visible = ui.labHint.visible = !comp;
    ui.btnChlg.disabled = lock;
    ui.btnChlg.label = lock ? tpl.desc : LT('挑战#100266');
    return { model: tpl.model, left: hpper / WHOLE, hp: `${hpper / 100}%`, rwds: comp ? tpl.cleanrwd : tpl.rwd };
  }
}
