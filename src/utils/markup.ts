// Marks in braces that texts of the tables carry, as the rich text that labels show.

/** `{c:ff0000 s:24 text}`, `{i:picture}` and `{br}`; what stands outside takes the colour and size given. */
export function FmtHtm(text: string, color = '#5c3b38', size = 22): string {
  if (text.includes('</span>')) return text;
  const pieces =
    text
      .replaceAll('{br}', '/n')
      .replace(/\{[^}]*$/, '') // never closed
      .match(/\{[^}]*\}|[^{]+/g) ?? [];
  return pieces.map((piece) => FmtHtmDetail(piece, color, size)).join('');
}
function FmtHtmDetail(piece: string, color: string, size: number) {
  let left = piece.replace(/[{}]/g, '');
  /** Takes a key out of the piece. */
  const take = (key: string) => {
    const found = new RegExp(`${key}:(\\S*) ?`).exec(left);
    left = left.replace(found?.[0] ?? '', '');
    return found?.[1];
  };
  const ownColor = take('c'),
    style = `color:${ownColor ? `#${ownColor}` : color};font-size:${take('s') ?? size}px`;
  if (left.includes('i:')) return `<img src='${left.replace('i:', '')}'></img>`;
  return left
    .split('/n')
    .map((line) => line && `<span style='${style}'>${line}</span>`)
    .join('<br/>');
}
