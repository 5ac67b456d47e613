// The page of the lords' window that holds the command and the seals.
import { zhugongtongyuzhuUI } from '#gen/ui';
import { Cmd, once, send, TabFrame } from '#kit';
import { LordTab } from '../LordPage.ts';
import { Command } from './command.ts';

/** Asks for all that the server knows of the command. */
const ALL = 4;
export class MgrLordContrl extends TabFrame<zhugongtongyuzhuUI> {
  static getMe = once(
    () => new MgrLordContrl(zhugongtongyuzhuUI, 'tabTongYuType', { father: 's_LordFrame', box: 'boxContent', index: LordTab.Command }),
  );
  override get offered() {
    return Command.getMe().info !== undefined;
  }
  override Opened() {
    send(Cmd.commandSlots, { optype: ALL });
  }
}
