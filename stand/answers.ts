// Which answer tells the result of a command.
import { commands } from '#gen/net';
import type { Codec } from '../src/net/codec.ts';

const words = (text: string) => text.trim().split(/\s+/);
/** Told under the id that follows their own. */
const NEXT = new Set(
  words(`
  2.44 2.52 2.55 2.63 2.65 2.67 2.78 2.81 2.89 2.91 2.94 2.101 2.104 2.107 2.111 2.120 2.122 2.127 2.129 2.138 2.143 2.150 2.153 2.161 2.165
  3.17 3.34 3.36 3.43 3.50 3.58 3.60 3.62 3.65 3.74 3.77 3.83 3.87 3.100 3.102 3.106 3.108 3.120 3.124 3.133 3.135 3.137 3.139 3.144 3.146
  3.148 3.150 3.152 3.155 3.161 3.163 3.165 3.168 3.171 3.174 3.179 3.181 3.183 3.191
  6.68 7.2 7.22 7.24 7.27 9.3 13.15 13.25 16.67 28.73 28.81 28.84 28.109 28.158 28.172 28.176 28.184 29.21
  31.6 31.20 31.33 31.71 31.158 31.175 31.181`),
);
/** Told under the id behind the stroke. */
const ELSEWHERE = new Map(
  words(`
  2.70/2.73 3.6/3.19 3.7/3.16 3.54/3.57 3.92/3.94 4.19/4.18 8.5/8.24 8.6/8.24 8.10/8.24 8.22/8.24 13.6/13.3 16.63/16.66 28.160/28.162
  28.168/28.167`).map((pair) => pair.split('/') as [string, string]),
);
const GUILD = 6;

/** The id under which the client learns what has become of a command: its own, unless one of the lists has it. */
export function answerOf(cmd: string) {
  const [main = 0, sub = 0] = cmd.split('.').map(Number);
  if (NEXT.has(cmd)) return `${main}.${sub + 1}`;
  return ELSEWHERE.get(cmd) ?? (main === GUILD ? '6.1' : cmd);
}

/** What answers call the result that they carry. */
const RESULT = /^(\w*code|nRet|nRetVal|error)$/i;
/** The field of an answer that holds the result; without one "2.6" tells it. */
export function resultField(answer: string, codec: Codec) {
  const message = commands.in[answer];
  return message && Object.keys(codec.decode(message, new Uint8Array()) as object).find((name) => RESULT.test(name));
}
