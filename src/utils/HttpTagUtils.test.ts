/*
 * Runs brace-marked, unclosed and finished texts through `FmtHtm`, and compares them in a
 * shortened form, where a styled span becomes its colour, size and content.
 */
import { expect, test } from 'vitest';
import { FmtHtm } from './HttpTagUtils.ts';

test.each([
  ['{c:ff0000 s:24 红}黑{br}色', '#ff0000 24 红,#5c3b38 22 黑,br,#5c3b38 22 色'],
  ['前{没有结尾', '#5c3b38 22 前'],
  ['{i:icon/yb.png}', "<img src='icon/yb.png'></img>"],
  ['<span>成品</span>', '<span>成品</span>'],
])('%s', (text, shown) => {
  const short = FmtHtm(text)
    .source.replace(/<span style='color:(#\w+);font-size:(\d+)px'>(.*?)<\/span>/g, '$1 $2 $3,')
    .replace('<br/>', 'br,');
  expect(short.replace(/,$/, '')).toBe(shown);
});
