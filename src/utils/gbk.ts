// GBK text: the platform decodes it, and the way back is its table turned round.
const decoder = new TextDecoder('gbk');
let codes: Map<string, number> | undefined;

function table() {
  const found = new Map<string, number>();
  const pair = new Uint8Array(2);
  for (let high = 0x81; high <= 0xfe; high++)
    for (let low = 0x40; low <= 0xfe; low++) {
      pair.set([high, low]);
      const char = decoder.decode(pair);
      if ([...char].length === 1 && char !== '\ufffd' && !found.has(char)) found.set(char, (high << 8) | low);
    }
  return found;
}
/** Bytes of a text; what GBK cannot write becomes a question mark. */
export function toGBK(text: string): Uint8Array {
  codes ??= table();
  const bytes: number[] = [];
  for (const char of text) {
    const code = char < '\x80' ? char.charCodeAt(0) : (codes.get(char) ?? 0x3f);
    if (code > 0xff) bytes.push(code >> 8);
    bytes.push(code & 0xff);
  }
  return Uint8Array.from(bytes);
}
export const fromGBK = (bytes: Uint8Array) => decoder.decode(bytes);
