// How a fight of two players has ended, and what it has changed for both.
import { PK3UI } from '#gen/ui';
import { CommonColor } from '../../define/CommonColor.ts';
import type { Label } from '../../engine/controls.ts';
import { once } from '../../frame/once.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import type { IdCount } from '../../tables/rows.ts';
import { LT, ToLev } from '../../utils/StrUtils.ts';
import { fitSnugly } from '../dialogs/TipsCmn.ts';
import { FeatureUtils, SexKind } from '../people/FeatureUtils.ts';
import { showPerson } from '../people/showPerson.ts';
import { FightEnding, LOST, WON } from './FightEnding.ts';
import { showSpoils } from './spoils.ts';

/** What somebody has now, and how that has changed, where it can. */
interface Standing {
  readonly now: string;
  /**
   * Undefined hides the change altogether, while 0 is shown as a change of nothing.
   */
  readonly change?: number | string;
}
export interface Duel {
  readonly win: boolean;
  /** The mode, and what it counts. */
  readonly title: string;
  readonly caption: string;
  readonly mine: Standing;
  readonly rival: Standing & { readonly name: string; readonly lev: number; readonly head: number | string; readonly frame: number };
  readonly items: readonly IdCount[];
}
const PER_ROW = 4;
const STAMPS = ['胜', '败'] as const;

/**
 * Has no label for the time, so by the rule in `FightEnding` it closes by itself only where the
 * field's `attended` is false; otherwise it waits for the player.
 */
export class DuelEnding extends FightEnding<PK3UI> {
  static getMe = once(() => new DuelEnding(PK3UI));
  #duel: Duel | undefined;
  override tap = this.taps({ btnReturnArena: () => this.TurnOff() });
  /**
   * A getter, since the result is known only once `#duel` is set; `Opened` reads it for sound and
   * rays.
   */
  protected override get how() {
    return this.#duel?.win ? WON : LOST;
  }

  /** `type` is the kind of battle that it was. */
  open(type: number, duel: Duel) {
    // The duel is handed over in a callback because `show` may wait until another result has been
    // read; until then `#duel` keeps what it had. With -1 there is no instance, so the statistics
    // button depends on the record alone.
    this.show(type, -1, () => {
      this.#duel = duel;
    });
  }
  override DrawUI() {
    const { ui } = this;
    if (!this.#duel) return;
    const { win, title, caption, mine, rival, items } = this.#duel;
    ui.labRes.text = win ? '胜利' : '失败';
    ui.labTypeName.text = title;
    ui.labType.text = ui.labRivalType.text = caption;
    [ui.imgMyState.text = '', ui.imgRivalState.text = ''] = win ? STAMPS : STAMPS.toReversed();
    SexKind.SetIconByHead(ui.imgHead);
    FeatureUtils.setMyPortBorder(ui.imgBorder);
    ui.labLev.text = ToLev(GlobalData.MyLev());
    ui.labName.text = PlatformInterface.getMe().unSrvName(GlobalData.name);
    showStanding(ui.labCP, ui.labArrow, mine);
    // This call is given no label for the name, which is therefore written separately below.
    showPerson({ imgHead: ui.imgRivalHead, imgBorder: ui.imgRivalBorder, labLev: ui.labRivalLev }, rival);
    ui.labRivalName.text = rival.name;
    showStanding(ui.labRivalCP, ui.labRivalArrow, rival);
    ui.imgRwdGet.visible = items.length > 0;
    showSpoils(ui.listRwd, items, PER_ROW);
    fitSnugly(this);
  }
}
/**
 * Writes a value and its change: 25 becomes '+25' in `CC_Lianglv`, -3 stays '-3' in
 * `CC_Lianghong`, and 0 gives the bracketed words for no change in `CC_Brown_L`. A string must
 * come without a plus of its own, as one is put before whatever counts as above 0. Text that is no
 * number becomes NaN, fails both comparisons and is shown unsigned in brown.
 */
function showStanding(now: Label, change: Label, s: Standing) {
  now.text = s.now;
  change.visible = s.change !== undefined;
  if (s.change === undefined) return;
  const grown = Number(s.change);
  change.text = s.change ? `${grown > 0 ? '+' : ''}${s.change}` : `(${LT('无变化')})`;
  change.color = grown > 0 ? CommonColor.CC_Lianglv : grown < 0 ? CommonColor.CC_Lianghong : CommonColor.CC_Brown_L;
}
