// What was said lately, by channel.
import type { Id } from '#gen/net';
import { by, ChatDefine, type ChatEntry } from '#kit';

/** The most lines that are kept of a channel, and of all together. */
const LINES = 100;

/** Of each channel the last lines, as many as are kept. */
export function latest(lines: readonly ChatEntry[]) {
  const counts = new Map<number, number>();
  const fits = ({ btChatType }: ChatEntry) => {
    const count = (counts.get(btChatType) ?? 0) + 1;
    counts.set(btChatType, count);
    return count <= LINES;
  };
  return lines.toReversed().filter(fits).toReversed();
}

export class ChatLog {
  readonly #channels = new Map<number, readonly ChatEntry[]>();
  #all: readonly ChatEntry[] = [];

  of(channel: number) {
    return this.#channels.get(channel) ?? [];
  }
  /** Private lines to or from somebody. */
  with(player: Id) {
    return this.of(ChatDefine.ChatDefine_SiLiao).filter(
      ({ dwSrcOnlyId, dwDestOnlyId }) => dwSrcOnlyId === player || dwDestOnlyId === player,
    );
  }
  /** A link that comes back brings along what was said before. */
  has({ btChatType, dwSendTime, dwSrcOnlyId, szChatMsg }: ChatEntry) {
    return this.of(btChatType).some(
      (line) => line.dwSendTime === dwSendTime && line.dwSrcOnlyId === dwSrcOnlyId && line.szChatMsg === szChatMsg,
    );
  }
  add(line: ChatEntry) {
    this.#all = [...this.#all, line].slice(-LINES);
    this.#channels.set(line.btChatType, [...this.of(line.btChatType), line].slice(-LINES));
  }
  clear(channel: number) {
    this.#channels.delete(channel);
    this.#all = this.#all.filter(({ btChatType }) => btChatType !== channel);
  }
  /** Nothing that he said is shown any more. */
  silence(player: Id) {
    const others = (lines: readonly ChatEntry[]) => lines.filter(({ dwSrcOnlyId }) => dwSrcOnlyId !== player);
    this.#all = others(this.#all);
    for (const [channel, lines] of this.#channels) this.#channels.set(channel, others(lines));
  }
  /** What a player has said, each thing once, the latest first. */
  saidBy(player: Id, count: number) {
    const said = new Map<string, ChatEntry>();
    for (const line of this.#all)
      if (line.dwSrcOnlyId === player && !said.has(String(line.szChatMsg))) said.set(String(line.szChatMsg), line);
    return [...said.values()].sort(by(({ dwSendTime = 0 }) => -dwSendTime)).slice(0, count || undefined);
  }
}
