/*
 * Shows rewards for what the player has spent, and leads to the reset that lets him earn them
 * again. The server's 28.64 is the source of the numbers: it is stored, then the dot and the
 * window are worked out from it. Each step joins a table row with that message, and the same steps
 * feed the list, the dot and the reset hint.
 */
import { TplLuckGod } from '#gen/tables';
import { fushenUI } from '#gen/ui';
import { ActivityDefine, ButtonIdDefine, type CmdIn, idsOf, MgrSingleActBase, once, PanelIntro, rows, ShowCoinStr } from '#kit';
import { earned, PanelLuckGold, PRICE } from './PanelLuckGold.ts';

export class MgrLuckGod extends MgrSingleActBase<fushenUI> {
  static getMe = once(
    () => new MgrLuckGod(fushenUI, { big: [ActivityDefine.AD_LUCKYGOD], dot: 'RedEm_LG', icon: ButtonIdDefine.BID_LuckGod }),
  );
  #told: CmdIn['28.64'] | undefined;
  override on = this.msgs({
    '28.64': (b) => {
      // Stored first, as both calls below read it.
      this.#told = b;
      this.light();
      this.Redraw();
    },
  });
  override tap = this.taps({
    btnIntro: () => this.act && PanelIntro.getMe().showDescStr(this.act.tpl.desc),
    btnReset: () => {
      const { rechargeyb: charge = 0, resettimes: count = 0 } = this.#told ?? {};
      PanelLuckGold.getMe().Open({ price: PRICE, charge, count });
    },
  });
  get #steps() {
    const { costyb: nowcost = 0, gotprizes = [], version = 0 } = this.#told ?? {};
    // Without an event at hand the version that was told picks the rows; a row may name several
    // events.
    const event = this.act?.tpl.mainID ?? version;
    const all = rows(TplLuckGod).filter(({ mainid }) => idsOf(mainid).includes(event));
    return all.map(({ id, cost, rwd }) => {
      const got = gotprizes.includes(id);
      return {
        id,
        cost,
        rwd,
        nowcost,
        got,
        can: !got && nowcost >= cost,
      };
    });
  }
  /** The rewards alone call for it. */
  protected override light() {
    super.light(this.#steps.some(({ can }) => can));
  }
  override DrawUI() {
    const { ui } = this;
    const { rechargeyb = 0, costyb = 0, resettimes = 0 } = this.#told ?? {};
    const steps = this.#steps;
    ui.labYb.text = String(costyb);
    ui.labYb2.text = ShowCoinStr(rechargeyb);
    ui.listRwd.array = steps;
    // 2500 bought gives 2 resets: with 1 used and all steps taken the hint shows, with 2 used it
    // does not.
    ui.tipReset.visible = earned(rechargeyb) > resettimes && steps.every(({ got }) => got);
  }
}
