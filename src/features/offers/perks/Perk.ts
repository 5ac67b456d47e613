// Small presents for whoever binds the game closer to its platform: as a favourite, on the desktop, as a follower.
import { TblPFAct } from '#gen/tables';
import { GameArguments, MgrCmn, PlatformInterface, row } from '#kit';
import { MgrHDVipService } from './MgrHDVipService.ts';

type Flag = 'm_Favor' | 'm_Desk' | 'm_Guanzhu';

/** Its icon is there while there is something to claim, unless it `stays`. */
export abstract class Perk<U extends object> extends MgrCmn<U> {
  protected abstract readonly reward: number;
  protected abstract readonly flag: Flag;
  protected abstract readonly icon: number;
  protected readonly stays: boolean = false;
  /** Once the message is stored. */
  override on = this.msgs({ '28.96': () => this.later(this.#check) });
  override onOpen = this.whileOpen({ sceneChange: () => this.Redraw() });
  get tpl() {
    return row(TblPFAct, this.reward);
  }
  get offered() {
    return GameArguments.IsDebug || PlatformInterface.getMe()[this.flag];
  }
  protected get got() {
    return MgrHDVipService.getMe().GotedReward(this.reward);
  }
  #check = () => {
    this.homeBtn(this.icon, this.offered && (this.stays || !this.got));
    if (this.stays && this.offered) this.dot(!this.got, 'RedEm_Huoban');
  };
  protected take() {
    if (this.tpl) MgrHDVipService.getMe().Op_Query(this.tpl);
    this.TurnOff();
  }
}
