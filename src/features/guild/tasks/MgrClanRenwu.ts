// Tasks of the guild: what a member does makes him more active, and each level of that strengthens his heroes.
import type { CmdIn } from '#gen/net';
import { TplClanActUp, TplClanTask } from '#gen/tables';
import { guild10UI, guildjiangliUI } from '#gen/ui';
import {
  AttrKind,
  AttrUtils,
  type Claim,
  Cmd,
  CommonColor,
  cell,
  claim,
  claimedLast,
  cStr,
  GameAction,
  html,
  LT,
  once,
  row,
  rows,
  sendOnce,
  sorted,
} from '#kit';
import { GuildPanel } from '../GuildPanel.ts';

declare module '#refs' {
  interface ShownHero {
    /** How active his player is for his guild, if he has one. */
    clanTaskLev?: number;
  }
}
/**
 * A level's row, with whether its reward can be claimed and whether it was.
 */
interface Shown extends Claim {
  tpl: TplClanActUp;
}
const { CC_Brown_L: WORDS, CC_Lianghong: LEVEL } = CommonColor;

export class MgrClanRenwu extends GuildPanel<guild10UI> {
  static getMe = once(() => new MgrClanRenwu(guild10UI));
  override cfg = { beside: ['s_ClanMgr'], hideSheildTip: true } as const;
  /**
   * The last state told by the server; until it comes, level and points count as 0 and nothing as
   * claimed.
   */
  #told: CmdIn['6.116'] | undefined;

  override on = this.msgs({
    '6.116': (told) => {
      this.#told = told;
      this.Redraw();
      this.ChkRD();
    },
  });
  override tap = this.taps({ labPreview: () => LayClanHuoYue.getMe().TurnOn() });

  override MgrInit() {
    // The player's own heroes gain by his level just while he has a guild. The second source
    // serves shown heroes, whose level comes with their data; where it is missing, 0 gives
    // nothing.
    AttrUtils.bindFuncExt('hero', () => (this.guild.ClanName ? attrsAt(this.level) : []));
    AttrUtils.bindFuncExt('shownHero', ({ clanTaskLev = 0 }) => attrsAt(clanTaskLev));
  }
  /** How active the player is, from 0. */
  get level() {
    return this.#told?.val?.itemid ?? 0;
  }
  /** What each level brings once. */
  get levels(): readonly Shown[] {
    const claimed = BigInt(this.#told?.prize ?? 0); // a bit for each level, more than a number holds
    // The id of a level is the place of its bit: a prize of 6, binary 110, means that levels 1 and
    // 2 were claimed. A claimed level still has can set, so whoever looks for open rewards has to
    // test both.
    return rows(TplClanActUp).map((tpl) => ({ tpl, can: tpl.id <= this.level, got: ((claimed >> BigInt(tpl.id)) & 1n) === 1n }));
  }
  /**
   * Nothing is marked here; the reward shows as claimed once 6.116 brings the new bits.
   */
  claim({ id: index }: TplClanActUp) {
    sendOnce(Cmd.claimGuildLevel, { index });
  }

  override DrawUI() {
    const { ui, level, levels } = this;
    const exp = this.#told?.val?.itemcount ?? 0;
    // Undefined at the highest level, where the bar is full and a text replaces the numbers.
    const next = row(TplClanActUp, { id: level + 1 });
    const attrs = attrsAt(level);
    const done = new Map(this.#told?.log.map(({ itemid, itemcount }) => [itemid, itemcount]));
    const tasks = rows(TplClanTask).map((tpl) => ({ tpl, done: done.get(tpl.type) ?? 0 }));
    // The lowest level not claimed yet, reached or not, so the player sees what comes next; when
    // all are claimed, the last one stays in view.
    const reward = levels.find(({ got }) => !got) ?? levels.at(-1);
    ui.labLev.text = `${level}${LT('级#101841')}`;
    ui.boxAttr.visible = attrs.length > 0;
    ui.listAttrs.array = attrs.map(({ type, value }) => ({
      desc: AttrKind.GetAttrName(type),
      labAttr: `+${AttrKind.GetAttrShowStr(type, value)}`,
    }));
    ui.labProgress.text = next ? `${exp}/${next.cost}` : LT('已满级#100529');
    ui.barProgress.value = next ? exp / next.cost : 1;
    // Points earned today, not those towards the next level: a task worth 5 that was done 3 times
    // adds 15.
    ui.labAct.text = `${LT('(今日活跃值：')}${tasks.reduce((sum, task) => sum + task.tpl.rwd * task.done, 0)})`;
    if (reward) {
      ui.htmldesc.html = html`${cStr(LT('公会活跃达到'), WORDS)}${cStr(reward.tpl.lev, LEVEL)}${cStr(LT('级奖励'), WORDS)}`;
      ui.listRwd.array = reward.tpl.rwds;
      claim(ui.btnGet, reward, () => this.claim(reward.tpl), ui.imgTipGet);
    }
    // Tasks still open come first, and both groups keep the order of the table.
    ui.listTask.array = sorted(
      tasks,
      (task) => Number(task.done >= task.tpl.num),
      (task) => task.tpl.order,
    );
  }
  override ChkRD() {
    // The dot needs a guild as well, since the last state told may outlast the membership.
    this.dot(this.belongs && this.levels.some(({ can, got }) => can && !got), 'RedEm_Clan8');
  }
}
/**
 * Level 0 has no bonus and is answered without a look into the table.
 */
const attrsAt = (level: number) => (level ? (row(TplClanActUp, { id: level })?.attrs ?? []) : []);

/** What all levels bring. */
export class LayClanHuoYue extends GuildPanel<guildjiangliUI> {
  static getMe = once(() => new LayClanHuoYue(guildjiangliUI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({ '6.116': () => this.Redraw() });
  override DrawUI() {
    // Uses the main panel's levels, so both windows agree on what is claimed; it redraws on the
    // same message.
    this.ui.listRwd.array = claimedLast(MgrClanRenwu.getMe().levels, (one) => one);
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    ClanTaskCell: { tpl: TplClanTask; done: number };
    ClanTaskRwdCell: Shown;
  }
}
cell('ClanTaskCell', (k, { tpl, done }) => {
  const left = done < tpl.num;
  k.desc.text = tpl.desc;
  k.val.text = `活跃+${tpl.rwd}`;
  k.time.text = `${done}/${tpl.num}`;
  k.barTime.value = done / tpl.num;
  k.finish.visible = !left;
  // A finished task passes 0 in place of its action.
  GameAction.lead(k.btnAct, left ? tpl.actID : 0);
});
cell('ClanTaskRwdCell', (k, shown) => {
  const { tpl, can, got } = shown;
  k.desc.html = html`${cStr(LT('活跃等级达到'), WORDS)}${cStr(tpl.lev, LEVEL)}${cStr(LT('级#101285'), WORDS)}`;
  k.listRwd.array = tpl.rwds;
  k.unGoal.visible = !can;
  k.finish.visible = got;
  // Before the level is reached unGoal shows, then the button, and finish after the claim, so just
  // one of the three is visible as long as claimed levels are reached ones.
  k.btn.visible = can && !got;
  claim(k.btn, shown, () => MgrClanRenwu.getMe().claim(tpl));
});
