// Small programs of the firm that signs its players in by the page's parameters.
import { logger } from '../../utils/log/Logger.ts';
import { type FileShell, useKeptFont } from './fontShelf.ts';
import { type BootPicture, copyInShell, enterShell, loadPart, type MiniShell } from './miniShell.ts';
import { orderExtension } from './orders.ts';
import { type Goods, PlatformInterface } from './PlatformInterface.ts';

export class PlatformWXMW extends PlatformInterface {
  override m_loadFont = true;
  constructor(
    private readonly shell: MiniShell & FileShell,
    /** Where the shell keeps files for the game. */
    private readonly folder: string,
    private readonly boot?: BootPicture,
  ) {
    super();
    enterShell(shell, this);
  }
  /** The platform host of this firm wants role and level twice. */
  override RunRecharge(goods: Goods, ext = '') {
    super.RunRecharge(goods, orderExtension(ext));
  }
  override ClipCopy(text: string) {
    copyInShell(this.shell, text);
  }
  override loadSubpack(name: string, done: () => void, failed: (why: unknown) => void) {
    loadPart(this.shell, name, done, failed);
  }
  /** Without it the shell's own letters serve. */
  override async loadFont(path: string, done: () => void) {
    await useKeptFont(this.shell, this.folder, path).catch((e: unknown) => logger.warn(`remote load font fail ${e}`));
    this.boot?.close();
    done();
  }
}
