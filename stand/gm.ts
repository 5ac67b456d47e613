// Commands by which a tester changes what the server does.
import { type Me, stand } from './feature.ts';

export interface Command {
  name: string;
  notice: string;
  run(input: string, me: Me): void;
}
/** By index; its digits give the command's place in the tree. */
export const gmCommands = new Map<number, Command>();

/** A tester is told of them when he comes in. */
export const gm = stand<{ tester: boolean }>((me) => ({
  state: { tester: false },
  enter: ({ tester }) => {
    const info = [...gmCommands].map(([nIndex, { name: OperatName, notice }]) => ({ nIndex, OperatName, notice }));
    if (tester) me.push('9.8', { info });
  },
  on: { '9.9': ({ nIndex, szinput }) => gmCommands.get(nIndex)?.run(szinput, me) },
}));
