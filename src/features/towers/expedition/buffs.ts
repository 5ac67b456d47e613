// What helps in this run of the expedition: the player picks one after each victory.
import { TplHExpdBuff } from '#gen/tables';
import { yuanzheng7UI, yuanzheng8UI } from '#gen/ui';
import { Cmd, cell, clock, GlobalRef, GResPath, MgrCmn, once, png, row, sendOnce, set, showPicture, VQFilter } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTYZBuf: TplHExpdBuff;
  }
}
/** Whom one helps, by `targetType`; of the last kind there is no picture. */
const TARGETS = [
  'head_job9',
  'img_ta1',
  'img_zhan1',
  'img_fa1',
  'img_fu1',
  'head_job0',
  'head_job1',
  'head_job2',
  'head_job3',
  'head_job4',
  'head_job5',
];
const DARK = VQFilter.GetDarkFilter(26, 25, 32);
const TURNS = 400;
const FLIES = 450;
/**
 * Ids without a row in the table fall out, so the result may be shorter than `ids` and its
 * positions may differ.
 */
const buffs = (ids: readonly number[]) => ids.flatMap((id) => row(TplHExpdBuff, id) ?? []);

cell('RTYZBuf', (k, { icon, name, desc, quality, targetType }) => {
  const target = TARGETS[targetType];
  set(k.imgIcon, { look: 'picture', skin: icon });
  set(k.imgQuality, { look: 'picture', skin: GResPath('uiAtlasClip', 'yuanzheng', `img_pinzhi${quality}.png`) });
  k.labName.text = name;
  k.labDesc.html = desc;
  k.imgTargetType.visible = target !== undefined;
  showPicture(k.imgTargetType, png(target));
});

export class LayYZBuf extends MgrCmn<yuanzheng7UI> {
  static getMe = once(() => new LayYZBuf(yuanzheng7UI));
  override cfg = { free: true };
  override DrawUI() {
    const held = buffs(GlobalRef.s_YuanZhengMgr.buffInfo.allItems);
    this.ui.listBuffs.array = held;
    this.ui.imgNull.visible = !held.length;
  }
}

export class LayYZBufSel extends MgrCmn<yuanzheng8UI> {
  static getMe = once(() => new LayYZBufSel(yuanzheng8UI));
  override cfg = { free: true };
  override tap = this.taps({ btnSelect: () => this.#take() });
  override InitLay() {
    const { listBuffs, btnSelect } = this.ui;
    listBuffs.renderHandler = (box, n) => {
      // With nothing chosen selectedIndex is -1 and no card is darkened; after a choice all the
      // others are.
      box.filters = listBuffs.selectedIndex >= 0 && n !== listBuffs.selectedIndex ? DARK : undefined;
    };
    listBuffs.selectHandler = (chosen) => {
      btnSelect.disabled = chosen < 0;
      // The filters depend on the choice but are set only in renderHandler, so the cards have to
      // be rendered again.
      listBuffs.refresh();
    };
  }
  override Opened() {
    const { listBuffs, btnSelect } = this.ui;
    // The choice of the last opening is cleared. The button is then disabled by hand, without
    // counting on selectHandler to run.
    listBuffs.selectedIndex = -1;
    btnSelect.disabled = true;
    listBuffs.array = buffs(GlobalRef.s_YuanZhengMgr.buffInfo.waitGetItems);
    listBuffs.refresh();
    for (const box of listBuffs.cells) this.untilClosed.tween(set(box, { scaleX: 0.01 }), { scaleX: 1 }, TURNS);
  }
  #take() {
    const { listBuffs } = this.ui;
    const { selectedItem: buff } = listBuffs;
    if (!buff) return;
    // Has to come before TurnOff, for it measures the chosen cell where it stands on the stage.
    this.#fly(listBuffs.selectedIndex);
    // The server gets the place in waitGetItems, not the one in the list, since buffs() may have
    // dropped ids: of 7, 8, 9 with no row for 8, buff 9 is at 1 in the list but goes out as 2.
    sendOnce(Cmd.chooseExpeditionBuff, { pos: GlobalRef.s_YuanZhengMgr.buffInfo.waitGetItems.indexOf(buff.id) }, 'buff');
    this.TurnOff();
  }
  /** It goes to those that the player has already. */
  #fly(pos: number) {
    const { listBuffs } = this.ui;
    const map = GlobalRef.s_YuanZhengMgr.view;
    const from = listBuffs.cell(pos);
    if (!map || !from) return;
    const copy = listBuffs.make();
    const { btnSkills } = map.ui;
    const [x, y] = map.fromStage(...from.toStage(0, 0));
    const [toX, toY] = map.fromStage(...btnSkills.toStage(btnSkills.width / 2, btnSkills.height / 2));
    map.add(set(copy, { x, y, width: from.width, height: from.height, dataSource: from.dataSource }));
    // Half the size of the copy is taken off to centre its unscaled box on the button: 200 wide,
    // with the middle of the button at 500, it ends at x 400.
    const to = { x: toX - copy.width / 2, y: toY - copy.height / 2, scaleX: 0, scaleY: 0 };
    const arrived = () => {
      copy.destroy();
      clock.tween(btnSkills, { scaleX: 1.1, scaleY: 1.1 }, 100, { done: () => clock.tween(btnSkills, { scaleX: 1, scaleY: 1 }, 100) });
    };
    // The panel is turned off right after this, so the flight runs on the shared clock and not on
    // untilClosed, as the opening tweens do.
    clock.tween(copy, to, FLIES, { done: arrived });
  }
}
