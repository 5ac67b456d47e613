// The war gods of past seasons: of each group of players the first of both lists.
import type { pbWGFChampionPlayer } from '#gen/net';
import { TplWargodBattleGroup } from '#gen/tables';
import { wushendianUI } from '#gen/ui';
import { Cmd, cell, GlobalRef, LT, MgrCmn, once, row, send, showPerson } from '#kit';

interface Group {
  name: string;
  /** Nobody where the season has had no war gods yet. */
  champions: readonly (pbWGFChampionPlayer | undefined)[];
}
declare module '#gen/ui' {
  interface CellRecords {
    GodRow: Group;
    daShenbangCell: { readonly who: pbWGFChampionPlayer | undefined };
  }
}
/** The highest first, by the numbers that the server has for them. */
const GROUPS = [2, 1, 0];

export class LayCYTop extends MgrCmn<wushendianUI> {
  static getMe = once(() => new LayCYTop(wushendianUI));
  override cfg = { free: true };
  #season = 1;
  /** Nothing until the server has told of the season. */
  #told: readonly pbWGFChampionPlayer[] | undefined;
  override on = this.msgs({
    '31.116': ({ championinfo, seasonver }) => {
      const season = championinfo?.seasonver || seasonver;
      if (season && season !== this.#season) return; // he has turned on since
      this.#told = championinfo?.championinfos ?? [];
      this.Redraw();
    },
  });
  override tap = this.taps({ btnLast: () => this.#turn(-1), btnNext: () => this.#turn(1) });
  get #latest() {
    return GlobalRef.s_KF_GodFight.ver || 1;
  }
  /** Begins with the season before this one. */
  override Opened() {
    this.#show(Math.max(1, this.#latest - 1));
  }
  #turn(by: number) {
    this.#show(this.#season + by);
    this.DrawUI();
  }
  #show(season: number) {
    this.#season = season;
    this.#told = undefined;
    this.asks('season', () => send(Cmd.warGodSeason, { seasonver: season }));
  }
  override DrawUI() {
    const { ui } = this;
    const told = this.#told;
    const none = told?.length === 0 ? [undefined, undefined] : [];
    ui.labCon.text = LT('第#100297') + this.#season + LT('赛季');
    ui.btnLast.disabled = this.#season <= 1;
    ui.btnNext.disabled = this.#season >= this.#latest;
    ui.ListRank.array = GROUPS.map((group) => ({
      name: row(TplWargodBattleGroup, { id: group + 1 })?.name ?? '',
      champions: [...(told ?? []).filter(({ belongtype }) => belongtype === group), ...none],
    }));
  }
}
cell('GodRow', (k, { name, champions }) => {
  k.whZu.text = name;
  k.listzu.array = champions.map((who) => ({ who }));
});
cell('daShenbangCell', (k, { who }) => {
  k.boxWho.visible = who !== undefined;
  k.labNull.visible = !who;
  if (!who) return;
  showPerson({ ...k, imgHead: k.imgPort }, { head: who.headid, frame: who.headframe, lev: who.level, cp: who.scoreval });
  k.labName.text = GlobalRef.s_SomeMgr.ToPlatName(who.name);
  k.imgTitle.text = who.belonggroup ? '地榜第一' : '天榜第一';
  k.imgtxzz.visible = who.issupreme === 1;
});
