// Wish points become the best rune there is, or one with skills of the player's choice.
import { TblRuneAttr } from '#gen/tables';
import { fuwenduihuanUI } from '#gen/ui';
import { Cmd, GlobalID, MgrCmn, once, row, ShowOf, sendOnce } from '#kit';
import { ManagerRuneSkill } from './ManagerRuneSkill.ts';
import { MgrBook } from './MgrBook.ts';

/** What makes a rune is asked for one at a time: any new rune answers it. */
export const MADE = 'runes';
/** Global value: what it costs. */
const PRICE = 130;
/** Global value: the wish. */
const WISH = 131;
export const wishPrice = () => GlobalID.getVal(PRICE);

export class RuneFreePanel extends MgrCmn<fuwenduihuanUI> {
  static getMe = once(() => new RuneFreePanel(fuwenduihuanUI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({ UIE_RUNEUPDATE: () => this.Redraw() });
  override tap = this.taps({
    btnChoose: () => {
      this.TurnOff();
      // ~ "3.150": what a rune with chosen skills costs; no price is shown
      ManagerRuneSkill.getMe().open({
        raised: [false, false],
        done: ([first, second]) => sendOnce(Cmd.chooseRuneSkills, { skill1: first?.index ?? 0, skill2: second?.index ?? 0 }, MADE),
      });
    },
    btnChange: () => {
      if (sendOnce(Cmd.buyWishRune, {}, MADE)) this.TurnOff();
    },
  });
  override DrawUI() {
    const { ui } = this;
    const enough = MgrBook.getMe().score >= wishPrice();
    ui.boxItem.dataSource = { id: row(TblRuneAttr, GlobalID.getVal(WISH))?.dwBaseId ?? 0, cnt: 1 };
    ui.labTip.text = ShowOf(MgrBook.getMe().score, wishPrice());
    ui.btnChange.disabled = !enough;
  }
}
