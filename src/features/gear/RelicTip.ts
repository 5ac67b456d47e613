// The tip of what a hero carries besides his gear, a spirit treasure or an artifact: what it is, what its levels do, and its deeds.
import { yibaotipsUI } from '#gen/ui';
import { ActionTip, type AttrPair, CommonColor, cStr, type EntityItem, html, inOneColor, LT, type Markup, showDesc } from '#kit';

export interface Relic {
  score: number;
  attrs: readonly AttrPair[];
  /** Why it gives less than it could. */
  note?: string;
  /** Whether the effects of its levels hold. */
  state: string;
  /** From each level on; empty ones are left out. */
  effects: readonly { lev: number; desc: string | Markup; lit: boolean }[];
  about: string | Markup;
}
type Deed = 'btnOn' | 'btnOff' | 'btnChange' | 'btnResolve' | 'btnRedo' | 'btnRedo3' | 'btnIntens';

const { CC_Lianglv: LIT, PENDING: GREY } = CommonColor;

export abstract class RelicTip extends ActionTip<yibaotipsUI, EntityItem> {
  /** Whether a hero has it, as far as the caller shows that. */
  worn = false;
  #buttons = true;
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw() });
  constructor(
    readonly title: string,
    readonly help: Parameters<typeof showDesc>[0],
  ) {
    super(yibaotipsUI);
  }
  abstract tell(item: EntityItem): Relic;
  /** Which deeds it offers otherwise than usual. */
  abstract offers(item: EntityItem): { [D in Deed]?: boolean };

  Open(item: EntityItem, buttons = true, fromBag = true) {
    this.#buttons = buttons;
    this.worn = !fromBag;
    return this.open(item);
  }
  override Draw(item: EntityItem) {
    const { ui } = this;
    const { score, attrs, note = '', state, effects, about } = this.tell(item);
    const told = effects.filter(({ desc }) => String(desc));
    ui.labTitle.text = this.title;
    ui.btnTip.tap = () => showDesc(this.help);
    ui.boxItem.dataSource = item;
    ui.labType.text = item.baseInfo?.typeName ?? '';
    ui.labIntens.text = item.param1 ? `+${item.param1}` : '';
    ui.labCP.text = String(score);
    ui.listBaseAttr.array = attrs;
    ui.listBaseAttr.visible = attrs.length > 0;
    ui.labAddAttr.text = note;
    ui.labAddAttr.visible = note !== '';
    ui.labEff.visible = ui.htmlEff.visible = told.length > 0;
    ui.labEff.text = state;
    ui.htmlEff.html = told.reduce((all, effect) => html`${all}${lineOf(effect, item.param1)}<br/>`, html``);
    ui.itemdesc.html = about;
    this.#drawButtons(item);
  }
  #drawButtons(item: EntityItem) {
    const { ui, worn } = this;
    const usual = {
      btnOn: !worn,
      btnResolve: !worn,
      btnOff: worn,
      btnChange: worn,
      btnRedo: item.param1 > 0,
      btnRedo3: false,
      btnIntens: true,
    };
    for (const [deed, shown] of Object.entries({ ...usual, ...this.offers(item) })) ui[deed as Deed].visible = shown;
    ui.boxBtn.visible = Boolean(item.i64Id) && this.#buttons;
    ui.boxBtn.renderBtns();
  }
}
function lineOf({ lev, desc, lit }: Relic['effects'][number], level: number) {
  const holds = lit && lev <= level;
  return html`${cStr(`${LT('[+')}${lev}] `, holds ? LIT : GREY)}${holds ? desc : inOneColor(desc, GREY)}`;
}
