// Commands by which a tester changes what the server does.
import { type Me, stand } from './feature.ts';

export interface Command {
  name: string;
  notice: string;
  run(input: string, me: Me): void;
}
/** By index; its digits give the command's place in the tree. Of two with the same index the second takes the next free one. */
class Commands extends Map<number, Command> {
  override set(index: number, command: Command): this {
    const taken = this.get(index);
    return taken && taken.name !== command.name ? this.set(index + 1, command) : super.set(index, command);
  }
}
export const gmCommands = new Commands();

/** A tester is told of them when he comes in. */
export const gm = stand<{ tester: boolean }>((me) => ({
  state: { tester: false },
  enter: ({ tester }) => {
    const info = [...gmCommands].map(([nIndex, { name: OperatName, notice }]) => ({ nIndex, OperatName, notice }));
    if (tester) me.push('9.8', { info });
  },
  on: { '9.9': ({ nIndex, szinput }) => gmCommands.get(nIndex)?.run(szinput, me) },
}));
