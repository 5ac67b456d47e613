// The panel of commands by which a tester changes what the server does.
import type { GmCommand } from '#gen/net';
import { chuanjiabaoUI } from '#gen/ui';
import { Button, Cmd, cell, Drag, LT, layers, MgrCmn, once, send, set, sorted } from '#kit';

interface Branch {
  index: number;
  name: string;
  desc: string;
  parent: Branch | undefined;
  children: Branch[];
}
declare module '#gen/ui' {
  interface CellRecords {
    GmCommandCell: Branch;
  }
}
/** Where the panel and its handle hang at the right edge. */
const TOP = 780;

/** Each command hangs under the one whose number its own begins with. */
export function treeOf(commands: readonly GmCommand[]): Branch {
  const root: Branch = { index: 1, name: LT('传家宝'), desc: LT('请选择要执行的命令'), parent: undefined, children: [] };
  const all = new Map([['1', root]]);
  for (const { nIndex: index, OperatName: name, notice: desc } of sorted(commands, (c) => String(c.nIndex).length)) {
    const digits = String(index);
    let parent = root;
    for (let length = 1; length < digits.length; length++) parent = all.get(digits.slice(0, length)) ?? parent;
    const branch = { index, name, desc, parent, children: [] };
    all.set(digits, branch);
    parent.children.push(branch);
  }
  return root;
}

cell('GmCommandCell', ({ btnName }, branch) => {
  btnName.label = branch.name;
  btnName.tap = () => MgrXiaoFeiGun.getMe().show(branch);
});

/** There when the server tells which commands the player may give, and only then. It waits as a handle at the edge. */
export class MgrXiaoFeiGun extends MgrCmn<chuanjiabaoUI> {
  static getMe = once(() => new MgrXiaoFeiGun(chuanjiabaoUI));
  override cfg = { uiStage: layers.tips, fixUI: true, inPos: { x: 0, y: 0 } };
  readonly handle = set(new Button(), {
    name: 'btnGM',
    look: 'plain',
    label: 'GM',
    size: 18,
    width: 48,
    height: 48,
    right: -4,
    y: TOP,
  });
  #root: Branch | undefined;
  m_CurSelNode: Branch | undefined;

  override on = this.msgs({
    '9.8': ({ info }) => {
      this.#root = treeOf(info);
      this.handle.tap = () => this.TurnOn();
      layers.tips.add(this.handle);
      if (this.isOpen) this.show(this.#root);
    },
  });
  override tap = this.taps({
    btnHome: () => this.show(this.#root),
    btnBack: () => this.show(this.m_CurSelNode?.parent),
    btnRun: () => send(Cmd.gameMaster, { nIndex: this.m_CurSelNode?.index ?? 0, szinput: this.ui.inpArg.text }),
  });

  override InitLay() {
    const { view } = this;
    if (!view) return;
    set(view, { drags: new Drag(view), solid: true });
    this.cfg.inPos = { x: layers.tips.width - view.width, y: TOP - view.height / 2 };
  }
  override Opened() {
    this.handle.visible = false;
    this.show(this.#root);
  }
  override Closed() {
    this.handle.visible = true;
    if (this.view) this.cfg.inPos = { x: this.view.x, y: this.view.y }; // it comes back where it was dragged
  }
  /** A group lists what it holds; a command takes its argument. */
  show(branch: Branch | undefined) {
    if (!branch) return;
    const { labName, txtDesc, pCmdList, inpArg, btnRun } = this.ui;
    this.m_CurSelNode = branch;
    labName.text = branch.name;
    txtDesc.text = branch.desc;
    pCmdList.array = sorted(branch.children, (c) => c.index);
    inpArg.visible = btnRun.visible = !branch.children.length && branch !== this.#root;
  }
}
