// The page of the workshop where spirit treasures are made of materials.
import { TplCombine } from '#gen/tables';
import { yibao1UI } from '#gen/ui';
import {
  Cmd,
  cell,
  clock,
  GlobalData,
  GlobalRef,
  type IdCount,
  lacks,
  once,
  partWith,
  raisedOf,
  rows,
  ShowOf,
  sendOnce,
  showIcon,
  sorted,
  TabPage,
} from '#kit';

/** Recipes for other things have another panel. */
const OURS = 0;
/** One for each treasure: of several the last. */
const recipes = () => [...new Map(rows(TplCombine, { panelType: OURS }).map((recipe) => [recipe.id, recipe])).values()];
/**
 * Milliseconds between the effect and the window that shows what was made.
 */
const AFTER_EFFECT = 500;
const has = ({ id, cnt }: IdCount) => GlobalData.GetBag.GetItemCnt(id) >= cnt;
/** The raised ones that go where there are too few others. */
function raisedFor({ id, cnt }: IdCount) {
  // Lowest level first, so that the least is lost. If 3 are needed and the bag holds 4, of which 2
  // are raised, then 3 - (4 - 2) = 1 raised one has to go; with enough plain ones the slice is
  // empty.
  const raised = raisedOf(sorted(GlobalData.GetBag.getItemsByBaseId(id), ({ param1 }) => param1));
  return raised.slice(0, Math.max(0, cnt - (GlobalData.GetBag.GetItemCnt(id) - raised.length)));
}
/**
 * The length is checked because a recipe without materials would otherwise pass as one that can be
 * made.
 */
const canMake = ({ cost }: TplCombine) => cost.length > 0 && cost.every(has);
/**
 * A count that is blank, zero or not a number is taken as one.
 */
const made = ({ id, cnt }: TplCombine) => ({ id, cnt: Number(cnt) || 1 });

declare module '#gen/ui' {
  interface CellRecords {
    JewCombBox: TplCombine;
    /** What is made, or a material with how much of it there is. */
    JCombCostBox: IdCount & { material: boolean };
  }
}
cell('JewCombBox', (k, recipe) => {
  // Counts the materials that are there in full, not single pieces: with two of three complete,
  // the bar stands at two thirds and the text says 2/3.
  const enough = recipe.cost.filter(has).length;
  const icon = showIcon(k.ctn, made(recipe));
  if (icon) icon.mouseEnabled = false;
  k.name.text = icon?.info?.baseInfo?.name ?? '';
  k.barNum.value = enough / recipe.cost.length;
  k.srcNum.text = `${enough}/${recipe.cost.length}`;
  k.tip.visible = enough === recipe.cost.length;
});
cell('JCombCostBox', (k, { id, cnt, material }) => {
  showIcon(k.ctn, { id, cnt: 1 }, { circleBg: true });
  k.cnt.text = material || cnt < 2 ? '' : String(cnt);
  k.cost.text = material ? ShowOf(GlobalData.GetBag.GetItemCnt(id), cnt) : '';
});

export class MgrLingBaoMerage extends TabPage<yibao1UI> {
  static getMe = once(() => new MgrLingBaoMerage(yibao1UI, { father: 's_CombineMgr', box: 'boxStage', index: 2 }));
  override on = this.msgs({
    '2.47': () => this.ChkRD(),
    '2.6:3.35': ({ code, parm1, parm2 }) => code || this.#show({ id: Number(parm1), cnt: Number(parm2) }),
    itemCmdUpdateBagItem: () => {
      this.later(this.ChkRD);
      this.Redraw();
    },
  });
  override tap = this.taps({ btnComb: () => this.#merge() });
  override ChkRD = () => {
    this.dot(recipes().some(canMake), 'RedEm_Hecheng2');
  };
  override InitLay() {
    this.ui.listItems.selectHandler = () => this.Redraw();
  }
  /** On the first one that can be made. */
  override BeforeTurnOn() {
    const { listItems } = this.ui;
    listItems.array = recipes();
    // The list is filled before the index is set. If nothing can be made, findIndex gives -1,
    // which becomes the first recipe.
    listItems.selectedIndex = Math.max(0, recipes().findIndex(canMake));
  }
  #show(item: IdCount) {
    // The answer may come when the page is no longer open. The effect is then left out, but the
    // window with the item still appears.
    if (this.isOpen) this.untilClosed.effect(this.ui.SucEff, 11120, 'texiao2');
    clock.once(AFTER_EFFECT, this, () => GlobalRef.LayGotEasy.OpenLay([item]));
  }
  #merge() {
    const recipe = this.ui.listItems.selectedItem;
    // lacks wants prices, so each material is rewritten as an item with a cost. Nothing goes on
    // while one is short.
    if (!recipe || lacks(...recipe.cost.map(({ id: itemID, cnt: cost }) => ({ itemID, cost })))) return;
    // Raised treasures that would be used up are put before the player with a note that what went
    // into them is not returned; the request is sent from the callback.
    partWith(recipe.cost.flatMap(raisedFor), { note: '强化不会返还，可先重置' }, () =>
      sendOnce(Cmd.compose, { synthesiseid: recipe.index, syncount: 1 }),
    );
  }
  override DrawUI() {
    const { ui } = this;
    ui.listItems.array = recipes();
    const recipe = ui.listItems.selectedItem;
    // Boxes beyond the number of materials are hidden and lose their data; the fifth box is kept
    // for the product.
    for (const [n, box] of [ui.box1, ui.box2, ui.box3, ui.box4].entries()) {
      const material = recipe?.cost[n];
      box.visible = material !== undefined;
      box.dataSource = material && { ...material, material: true };
    }
    ui.box5.visible = recipe !== undefined;
    ui.box5.dataSource = recipe && { ...made(recipe), material: false };
    ui.btnComb.disabled = !recipe;
    // Missing materials make the button gray without disabling it, so a tap still gets to lacks in
    // #merge. Without a recipe it is both.
    ui.btnComb.gray = !recipe?.cost.every(has);
  }
}
