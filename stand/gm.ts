// Commands by which a tester changes what the server does.
import { type Me, stand } from './feature.ts';

export interface Command {
  name: string;
  notice: string;
  run(input: string, me: Me): void;
}
/** By index; its digits give the command's place in the tree. */
export const gmCommands = new Map<number, Command>();

export const gm = stand((me) => ({
  state: {},
  on: { '9.9': ({ nIndex, szinput }) => gmCommands.get(nIndex)?.run(szinput, me) },
}));
