// What a player's line shows: his words as he typed them, and the colours and links that the server has written into it.
import { Markup, translateEscapeCode } from '#kit';

const TAG = /(<\/?span\b[^<>]*>)/;
const COLOR = /\bcolor\s*[=:]\s*['"]?(#[\da-f]{3,8})\b/i;
/** An action, and ids that it takes. */
const LINK = /\bhref=(['"])(\d+(?:\?\w+)?)\1/;

/** Nothing but the colour and the link of a tag; undefined for one that has neither. */
function safe(tag: string) {
  const [, color] = COLOR.exec(tag) ?? [];
  const [, , link] = LINK.exec(tag) ?? [];
  return color || link ? `<span${color ? ` color='${color}'` : ''}${link ? ` href='${link}'` : ''}>` : undefined;
}
/** A client escapes what is typed; all that is no sign of colour and no link is shown as it stands. */
export function said(text: string): Markup {
  const parts = text.split(TAG);
  const shown = parts.map((part) => translateEscapeCode(part).source);
  const open: number[] = [];
  for (const [n, part] of parts.entries()) {
    if (n % 2 === 0) continue;
    if (!part.startsWith('</')) open.push(n);
    else {
      const from = open.pop() ?? -1;
      const tag = safe(parts[from] ?? '');
      if (tag) [shown[from], shown[n]] = [tag, '</span>'];
    }
  }
  return new Markup(shown.join(''));
}
