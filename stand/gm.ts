// Commands by which a tester changes what the server does.
import { type Me, stand } from './feature.ts';

export interface Command {
  name: string;
  notice: string;
  run(input: string, me: Me): void;
}
/** By the name of their group; a group is there from its first command on. */
const groups = new Map<string, Command[]>();
export function testing(group: string, command: Command) {
  groups.set(group, [...(groups.get(group) ?? []), command]);
}
export const testCommand = (name: string) => [...groups.values()].flat().find((command) => command.name === name);

/** The first group of commands. */
const FIRST = 11;
/** The digits of a number give its place in the tree: 1203 is the third command of group 12. */
const EACH = 100;
const numbered = () =>
  [...groups.keys()].sort().flatMap((name, n) => {
    const group = FIRST + n;
    const commands = groups.get(name) ?? [];
    return [
      { nIndex: group, name, notice: LIST, run: undefined },
      ...commands.map((command, at) => ({ nIndex: EACH * group + at + 1, ...command })),
    ];
  });
const LIST = '请选择要执行的命令';

/** A tester is told of them when he comes in. */
export const gm = stand<{ tester: boolean }>((me) => ({
  state: { tester: false },
  enter({ tester }) {
    if (tester) me.push('9.8', { info: numbered().map(({ nIndex, name: OperatName, notice }) => ({ nIndex, OperatName, notice })) });
  },
  on: {
    '9.9': ({ nIndex, szinput }) =>
      numbered()
        .find((one) => one.nIndex === nIndex)
        ?.run?.(szinput, me),
  },
}));
