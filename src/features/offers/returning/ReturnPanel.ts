// The base of the tabs for players who have come back.
import { Cmd, type CmdIn } from '#gen/net';
import { TplPlayerRegression } from '#gen/tables';
import { BitUtils, type Claim, DAY, EndsIn, GlobalRef, type Image, type Label, MgrCmn, rows, send, sendOnce } from '#kit';

/** The tabs, as messages and rows number them. */
export const HuiGui = { Login: 1, Gift: 2, HuoYue: 3, Mall: 4, ZhanLing: 5 } as const;
/** A row of a tab, and how the player stands with it. */
export interface Line extends Claim {
  tpl: TplPlayerRegression;
}
export const linesOf = (type: number) => rows(TplPlayerRegression, { type });
/** When a tab closes, in seconds of the server's clock. */
export const endOf = (type: number, begun = 0) => begun + (linesOf(type)[0]?.stayTime ?? 0) * DAY;
export const claimLine = ({ index, type }: TplPlayerRegression) => sendOnce(Cmd.claimReturnGift, { index, type });

/** Asks how the player stands each time that it opens, and draws when that is told. */
export abstract class ReturnPanel<U extends object> extends MgrCmn<U> {
  protected detail: CmdIn['28.130'] | undefined;
  readonly #time = this.clock(({ labTickAct }: { labTickAct?: Label }) => [labTickAct], EndsIn);
  constructor(
    scene: ConstructorParameters<typeof MgrCmn<U>>[0],
    readonly type: number,
  ) {
    super(scene, { father: 's_HuiGui', box: 'boxContent' });
  }
  override onOpen = this.whileOpen({
    '28.130': (b) => {
      if (b.type !== this.type) return;
      this.detail = b;
      this.#time.runTo(endOf(b.type, b.starttime));
      this.Redraw();
      this.ChkRD();
    },
  });
  override Opened() {
    send(Cmd.returnEvent, { type: this.type });
  }
  protected lines(): Line[] {
    const { prizeone = 0, value = 0 } = this.detail ?? {};
    return linesOf(this.type).map((tpl) => {
      const got = BitUtils.isIndexSet(prizeone, tpl.subID - 1);
      return { tpl, got, can: !got && value >= tpl.param1 };
    });
  }
  override Redraw() {
    if (this.detail) super.Redraw();
  }
  protected showPicture(picture: Image) {
    picture.skin = linesOf(this.type)[0]?.picRes ?? '';
  }
  protected tell(waits: boolean) {
    GlobalRef.s_HuiGui.setSubActTip(this.type, waits);
  }
}
