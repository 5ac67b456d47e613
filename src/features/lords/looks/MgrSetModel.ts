// The page with the figures as which the player stands in scenes and panels.
import type { TplFeature } from '#gen/tables';
import { changeappearance2UI } from '#gen/ui';
import { FlowTextUtils, LT, lookOf, once, Poser, richText } from '#kit';
import { LookPage } from './LookPage.ts';
import { figureIsOpen, figures, inOrder, SKIN } from './looks.ts';

/** Figures of heroes, and of their skins. */
const TYPES = [0, SKIN];

/**
 * Lists the figures of the open tab and lets the player put on the picked one. The three messages
 * and a change of tab all lead to Redraw, and DrawUI works out name, attributes, texts and button
 * again from `chosen` and `current`, so nothing drawn has to be kept in step separately.
 */
export class MgrSetModel extends LookPage<changeappearance2UI, TplFeature> {
  static getMe = once(() => new MgrSetModel(changeappearance2UI, { father: 's_FeatureMgr', box: 'boxContent', index: 2 }));
  protected override readonly setting = 'bodyId';
  override get current() {
    return lookOf(super.current)?.id ?? 0;
  }
  #poser: Poser | undefined;

  override on = this.msgs({ '2.27': () => this.Redraw(), '2.62': () => this.Redraw(), UIE_Feature: () => this.Redraw() });
  override tap = this.taps({
    btnChange: () => {
      const { chosen } = this;
      if (!chosen) FlowTextUtils.messageLocal('请选择形象');
      else if (figureIsOpen(chosen)) this.wear(chosen);
      else FlowTextUtils.messageLocal('该形象尚未解锁');
    },
    boxModel: () => this.#poser?.pose(),
  });
  protected override get all() {
    // A tab index without an entry in TYPES, such as -1, falls back to type 0, the figures of
    // heroes.
    return inOrder(figures(TYPES[this.ui.tabType.selectedIndex] ?? 0), this.current, figureIsOpen);
  }
  override isOpen4Me(tpl: TplFeature) {
    return figureIsOpen(tpl);
  }
  override InitLay() {
    this.#poser = new Poser(this.ui.boxModel);
    this.ui.tabType.selectedIndex = 0;
    // Set after the index, so that choosing the first tab here does not go through this handler.
    this.ui.tabType.selectHandler = () => this.Redraw();
  }
  override DrawUI() {
    const { ui, chosen } = this;
    const open = chosen !== undefined && figureIsOpen(chosen);
    // `current` is 0 and not undefined when no look is found, so with nothing chosen this is
    // false.
    const worn = chosen?.id === this.current;
    this.#poser?.show(String(chosen?.uiModel ?? ''));
    ui.labelName.text = chosen?.ShowName ?? '';
    ui.listAttr.array = chosen?.attrs ?? [];
    ui.listAttr.visible = ui.listAttr.array.length > 0;
    ui.labNil.visible = !ui.listAttr.visible;
    ui.htmlDesc.html = richText(open ? '该形象已解锁' : '获得对应英雄或时装后解锁');
    ui.listModel.array = this.listed;
    ui.btnChange.disabled = !open || worn;
    ui.btnChange.label = LT(worn ? '使用中' : open ? '使用形象' : '未解锁#100656');
  }
}
