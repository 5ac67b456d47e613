// The panel of commands by which a tester changes what the server does.
import type { GmCommand } from '#gen/net';
import { chuanjiabaoUI } from '#gen/ui';
import { Drag, html, LT, layers, linkStr, MgrCmn, once, send, sorted } from '#kit';

/**
 * A node of the command tree; one without children is a command that can be run.
 */
interface Branch {
  index: number;
  name: string;
  desc: string;
  parent: Branch | undefined;
  children: Branch[];
}
const LINK = 38;

/** Each command hangs under the one whose number its own begins with. */
export function treeOf(commands: readonly GmCommand[]): Branch {
  const root: Branch = { index: 1, name: LT(100699), desc: LT(101476), parent: undefined, children: [] },
    all = new Map([['1', root]]);
  // Shorter numbers come first, so a parent is already in the map when its children look for it.
  for (const { nIndex: index, OperatName: name, notice: desc } of sorted(commands, (c) => String(c.nIndex).length)) {
    const digits = String(index);
    let parent = root;
    // The longest known beginning wins: 1234 goes under 123 if that exists, else under 12, else
    // under 1. With none of them known it stays at the root.
    for (let length = 1; length < digits.length; length++) parent = all.get(digits.slice(0, length)) ?? parent;
    const branch = { index, name, desc, parent, children: [] };
    all.set(digits, branch);
    parent.children.push(branch);
  }
  return root;
}

/** Opens when the server tells which commands the player may give, and only then. */
export class MgrXiaoFeiGun extends MgrCmn<chuanjiabaoUI> {
  static getMe = once(() => new MgrXiaoFeiGun(chuanjiabaoUI));
  override cfg = { uiStage: layers.alert };
  /** Empty until the server tells: the texts are not there yet when this is made. */
  #root: Branch = { index: 1, name: '', desc: '', parent: undefined, children: [] };
  #shown = this.#root;

  override on = this.msgs({
    '9.8': ({ info }) => {
      // The tree must stand before the panel opens, since Opened shows the root.
      this.#root = treeOf(info);
      this.TurnOn();
    },
  });
  /**
   * At the root there is no parent, and #show ignores undefined, so going back stays where it is.
   */
  override tap = this.taps({ btnHome: () => this.#show(this.#root), btnBack: () => this.#show(this.#shown.parent) });

  override InitLay() {
    const { ui, view } = this;
    if (view) view.drags = new Drag(view);
    ui.htmlContent.font = { ...ui.htmlContent.font, lines: 99, leading: 10 };
    ui.htmlContent.on('link', (link) => this.#follow(link));
  }
  override Opened() {
    this.#show(this.#root);
  }
  /**
   * Draws one level: the children by number, each link carrying its number, or for a leaf the
   * three links exe, back and close.
   */
  #show(branch: Branch | undefined) {
    if (!branch) return;
    const { ui } = this,
      links = branch.children.length
        ? sorted(branch.children, (c) => c.index).map((c) => [c.name, String(c.index)] as const)
        : ([
            [LT(100287), 'exe'],
            [LT(100688), 'back'],
            [LT(101475), 'close'],
          ] as const);
    this.#shown = branch;
    ui.labName.text = branch.name;
    ui.txtDesc.text = branch.desc;
    ui.htmlContent.html = html`${links.map(([words, to]) => html`${linkStr(words, to, LINK)}<br/>`)}`;
    // Read only after the html is set, because the height follows from the new text.
    ui.htmlContent.height = ui.htmlContent.textHeight + 10;
  }
  /**
   * Words are tested before numbers. A number is sought among the children of the shown branch
   * alone, and one that is not there changes nothing.
   */
  #follow(link: string) {
    const { index, parent, children } = this.#shown;
    if (link === 'close') this.TurnOff();
    else if (link === 'back') this.#show(parent);
    else if (link === 'exe') send('9.9', { nIndex: index, szinput: this.ui.inpArg.text });
    else this.#show(children.find((c) => String(c.index) === link));
  }
}
