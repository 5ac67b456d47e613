// The quiz: whoever stands where the wrong answer is has to leave. Its door, and what its ranking wins.
import { chijipipeiSceneUI, chijiRewardUI } from '#gen/ui';
import { cell, FunctionID, GlobalID, GlobalRef, type IdCount, LT, MgrCmn, once, Parse2Itm, set, showIcon } from '#kit';
import { bandsOf, Ranked } from '../bands.ts';
import { MgrCJScene } from './MgrCJScene.ts';

/**
 * Key of the global value that holds how many matches a day allows; the label shows it as the
 * total.
 */
export const MATCHES = 863;
/**
 * Key of the global value that lists what a single match wins.
 */
export const PRIZES = 872;
const SHOP = [1, 11] as const;
declare module '#gen/ui' {
  interface CellRecords {
    /** `season`: for the first of the season, not for each match. */
    rewardyulan: IdCount & { season: boolean };
  }
}
export class chijipipei extends MgrCmn<chijipipeiSceneUI> {
  static getMe = once(() => new chijipipei(chijipipeiSceneUI));
  /**
   * The door to the quiz. The server's message sets the count of matches left, and the start
   * button leads to the field in MgrCJScene.
   */
  override fun = FunctionID.FID_ChiJi;
  /** As the server told it last. */
  #matches: number | undefined;
  override on = this.msgs({
    '13.67': ({ cj_daymatch }) => {
      this.#matches = cj_daymatch;
      this.Redraw();
    },
  });
  override tap = this.taps({
    btnReport: () => GlobalRef.s_ShopMgr.OpenType(...SHOP),
    btnEscortMenu: () => MgrCJReward.getMe().TurnOn(),
    startpipei: () => {
      // Locked while the field is open; DrawUI unlocks it again, which is why the end of the scene
      // redraws.
      set(this.ui.startpipei, { disabled: true, label: LT('匹配中') });
      const scene = MgrCJScene.getMe();
      if (scene.TurnOn()) scene.ending(() => this.Redraw());
    },
  });
  override DrawUI() {
    const { ui } = this;
    const most = GlobalID.getVal(MATCHES);
    // Only the best band is shown here as the season's prize; the rest is in MgrCJReward.
    const [first] = bandsOf(Ranked.quiz);
    const each = Parse2Itm(GlobalID.getStrVal(PRIZES));
    ui.Listitem.array = [
      ...each.map((item) => ({ ...item, season: false })),
      ...(first?.rwds ?? []).map((item) => ({ ...item, season: true })),
    ];
    // Until the server has told a count, the full one is shown: 5/5 at first, 3/5 once it has sent
    // 3.
    ui.labcishu.text = `${this.#matches ?? most}/${most}`;
    set(ui.startpipei, { disabled: false, label: LT('开始匹配') });
  }
}
cell('rewardyulan', (k, { id, cnt, season }) => {
  // The icon gets a count of 1 because the real number stands in a label of its own.
  showIcon(k.ctn, { id, cnt: 1 });
  k.labcount.text = String(cnt);
  k.title.visible = !season;
  k.title1.visible = season;
});

/** Both boards win the same. */
export class MgrCJReward extends MgrCmn<chijiRewardUI> {
  static getMe = once(() => new MgrCJReward(chijiRewardUI));
  override Opened() {
    this.ui.tabType.selectedIndex = 0;
  }
  override DrawUI() {
    // A band goes by its last place: one from 4 to 10 has rank 10 and reads "4-10".
    this.ui.listRank.array = bandsOf(Ranked.quiz).map(({ first, last: rank, rwds }) => ({ rank, rankDesc: `${first}-${rank}`, rwds }));
  }
}
