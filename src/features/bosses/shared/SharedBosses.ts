// Bosses whom all players fight together: one health for everybody, one ranking, and a time until a dead one is back.
import { TblBossWorld } from '#gen/tables';
import type { shijiebossUI } from '#gen/ui';
import {
  Attempts,
  askOnce,
  Cmd,
  type CmdIn,
  EntityBoss,
  LT,
  rows,
  send,
  sendOnce,
  set,
  showDamage,
  sorted,
  type Tier,
  topThree,
} from '#kit';
import { type BossEntry, BossScreen, besieged, bossRewards, type ListParts, percentLeft, toHub } from '../BossScreen.ts';
import { ATTEMPTS, BossLogicData } from './records.ts';

export interface SharedBoss extends BossEntry {
  tpl: TblBossWorld;
  boss: EntityBoss;
}
type Parts = ListParts & Pick<shijiebossUI, 'listDmg'>;
const { OP_DATA, OP_FIGHT, OP_RANK } = EntityBoss;
/**
 * Messages 28.31 and 28.33 fill BossLogicData, and the screen then builds its entries anew from
 * there. A subclass adds its kind of boss, the condition for fighting one and the words of a
 * refusal.
 */
export abstract class SharedBosses<U extends Parts> extends BossScreen<U, SharedBoss> {
  /**
   * Must stay above `on`: fetching it here sets up its handlers first, and SyncPlayerData reads
   * the counts that they store.
   */
  protected readonly data = BossLogicData.getMe();
  /**
   * The lookup waits inside a function because `kind` is a field of the subclass, which is not set
   * yet while this constructor runs. A kind without a rule has no attempts.
   */
  protected readonly attempts = new Attempts(() => ATTEMPTS[this.kind.type]?.() ?? { free: 0 });
  /** How much there was of him when the player went to fight. */
  #before = 0;
  protected override readonly mode = besieged(() => this.#before, { back: toHub });
  override on = this.msgs({
    '28.31': () => this.Sync(),
    '28.32': (ranking) => this.SyncRank(ranking),
    '28.33': () => this.SyncPlayerData(),
    '28.153': () => this.later(() => this.Sync()), // once the attempts have been counted
    UIE_ConInited: () => this.ChkRD(),
    UIE_MainPLev: () => this.Sync(),
  });

  /** Whether a boss may be fought by this player. */
  protected abstract unlocked(tpl: TblBossWorld): boolean;
  /** Tells him what he lacks for that. */
  protected abstract refuse(tpl: TblBossWorld): void;
  protected tiers(_boss: number): readonly Tier[] | undefined {
    return undefined;
  }
  /**
   * Bosses without a table row are left out. The living come before the dead, then the open before
   * the locked, then the lower index: with 1 dead, 2 open and 3 locked the order is 2, 3, 1.
   */
  protected override entries() {
    const all = EntityBoss.GetBossVec(this.kind.type).flatMap((boss) => {
      const { tbl: tpl, relievetick: nextTick, nowHP } = boss;
      return tpl ? [{ tpl, boss, nextTick, comp: nowHP <= 0, lock: !this.unlocked(tpl) }] : [];
    });
    return sorted(
      all,
      ({ comp }) => Number(comp),
      ({ lock }) => Number(lock),
      ({ tpl }) => tpl.index,
    );
  }
  /** How much there is of the chosen one, in percent. */
  get Precent() {
    const { boss, tpl } = this.chosen ?? {};
    return boss && tpl ? percentLeft(boss.nowHP / tpl.hpMax) : 0;
  }
  /**
   * A locked boss is answered here, and no request goes out for him.
   */
  protected fight() {
    const { tpl, lock } = this.chosen ?? {};
    if (tpl && lock) this.refuse(tpl);
    else this.QueryOp(OP_FIGHT);
  }
  /**
   * An index of 0 means all bosses of this kind.
   */
  QueryOp(opttype: number, bossindex = this.chosen?.tpl.index ?? 0) {
    const body = { opttype, bosstype: this.kind.type, bossindex };
    // Noted before the request leaves, because the health told afterwards already contains new
    // damage.
    if (opttype === OP_FIGHT) this.#before = this.Precent;
    if (opttype === OP_DATA) send(Cmd.sharedBoss, body);
    else if (opttype === OP_RANK) askOnce(Cmd.sharedBoss, body);
    else sendOnce(Cmd.sharedBoss, body, opttype === OP_FIGHT ? 'fight' : undefined);
  }
  override Opened() {
    super.Opened();
    this.QueryOp(OP_DATA, 0);
  }
  protected override onSelect() {
    this.QueryOp(OP_DATA);
    super.onSelect();
  }
  SyncPlayerData() {
    // Without a record yet, both counts are 0. They are set before Sync, since drawing prints the
    // attempts.
    const { dailychallengecount: used = 0, dailybuycount: bought = 0 } = this.data.getBossData(this.kind.type) ?? {};
    set(this.attempts, { used, bought });
    this.Sync();
  }
  SyncRank({ bosstype, bossindex, mydamage, cellinfos }: CmdIn['28.32']) {
    // Each subclass hears every ranking, so one for the other kind is dropped, as is one that
    // arrives after the screen has closed.
    if (bosstype !== this.kind.type || !this.isOpen) return;
    const fighters = cellinfos.map(
      ({ playeronlyid: id, playername: name, headid: head, frameid: frame, bodyid: body, damageval: damage }) => ({
        id,
        name,
        head,
        frame,
        body,
        damage,
      }),
    );
    // Asks again for the boss of this ranking, who may no longer be the chosen one.
    showDamage(fighters, mydamage, this.tiers(bossindex), false, () => this.QueryOp(OP_RANK, bossindex));
  }
  protected override get waits() {
    // Goes by the table, so the dot does not depend on 28.31 having arrived. Bought attempts do
    // not count for it.
    return this.attempts.freeLeft > 0 && rows(TblBossWorld).some((tpl) => tpl.type === this.kind.type && this.unlocked(tpl));
  }
  protected override Draw({ tpl, boss, comp, lock }: SharedBoss) {
    const { ui } = this;
    ui.listDmg.array = topThree(boss.toprank.map(({ playername: name, damageval: damage }) => ({ name, damage })));
    ui.labChlgTime.text = `${this.attempts}`;
    // A dead boss disables the button. A locked one just turns it gray, so that a tap still
    // reaches fight() and explains what is missing.
    set(ui.btnChlg, { disabled: Boolean(comp), gray: Boolean(lock), label: lock ? tpl.desc : LT('挑战#100266') });
    return { model: tpl.modelId, left: boss.nowHP / tpl.hpMax, rwds: bossRewards(tpl.fightAwards, tpl.killAwards) };
  }
}
