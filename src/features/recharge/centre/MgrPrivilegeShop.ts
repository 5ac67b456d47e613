// Privileges: what they are worth elsewhere, and where they are sold.
import { TplChoiceness, TplSPMall } from '#gen/tables';
import { tequanlibaoUI } from '#gen/ui';
import { GameArguments, GlobalData, GlobalID, once, PlatformInterface, rows } from '#kit';
import { kept, PRIVILEGES } from './choiceness.ts';
import { FOREVER, type Held, Holdings, quickFightsEnd, runs, timed } from './Holdings.ts';
import { RechargePage } from './MgrRechargeMain.ts';

/** Global values that tell from which level on each of them is sold; one always is. */
const LEVELS = [604, 605, 606, 607, 0, 629, 608];
const LATE_GOODS = 301;
const LATE_DAY = 631;
export class MgrPrivilegeShop extends RechargePage<tequanlibaoUI> {
  static getMe = once(() => new MgrPrivilegeShop(tequanlibaoUI, 'btnTequan'));
  #follow = () => {
    this.ChkRD();
    this.Redraw();
  };
  override on = this.msgs({ spchange: this.#follow, UIE_URes: () => this.later(this.#follow) });
  override MgrInit() {
    Holdings.getMe();
  }
  /** A version that is under review does without it. */
  override get offered() {
    return super.offered && GameArguments.args.versiontype !== '1';
  }
  override CanOpen() {
    return PlatformInterface.getMe().canPay(true);
  }
  get #goods() {
    return rows(TplChoiceness, { type: PRIVILEGES }).filter(({ index }, n) => {
      const level = LEVELS[n];
      return (
        level !== undefined &&
        GlobalData.MyLev() >= (level && GlobalID.getVal(level)) &&
        (index !== LATE_GOODS || GlobalData.SvrOpenDay >= GlobalID.getVal(LATE_DAY))
      );
    });
  }
  override ChkRD() {
    const affordable = this.#goods.some(
      ({ rechargeid, nowPrice, index }) => !rechargeid && nowPrice <= GlobalData.CoinRes.YB && !kept(index, Holdings.getMe().of(index)),
    );
    this.dot(affordable, 'RedEm_SMShop');
  }
  override DrawUI() {
    this.ui.listItem.array = this.#goods.map((tpl) => ({ tpl, held: Holdings.getMe().of(tpl.index) }));
  }

  get PrivilegeData(): Readonly<Record<number, Held>> {
    return Object.fromEntries(Holdings.getMe().privileges);
  }
  chkPrivilege(id: number) {
    return runs(Holdings.getMe().privileges.get(id));
  }
  /** Holds for good what he has bought twice. */
  checkJiHuo(id: number) {
    const held = Holdings.getMe().privileges.get(id);
    return held !== undefined && (held.totalbuytimes === 2 || runs(held));
  }
  /** What all running privileges add of a kind. */
  GetValueBySPType(type: number) {
    return rows(TplSPMall).reduce((sum, { id, privs }) => (this.chkPrivilege(id) ? sum + (privs[type] ?? 0) : sum), 0);
  }
  /** When the first privilege of a kind ends; -1 for never, 0 for none. */
  GetTimesBySPType(type: number) {
    const tpl = rows(TplSPMall).find(({ id, privs }) => privs[type] !== undefined && Holdings.getMe().privileges.has(id));
    return tpl ? (tpl.time ? (Holdings.getMe().privileges.get(tpl.id)?.time ?? 0) : FOREVER) : 0;
  }
  /** Whether a privilege is still sold for a time only. */
  checkForever(id: number) {
    return timed(Holdings.getMe().privileges.get(id));
  }
  get chkQFightRes() {
    return quickFightsEnd();
  }
  get checkSta() {
    return this.checkForever(5);
  }
}
