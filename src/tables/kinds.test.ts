/*
 * Runs kinds of columns on sample cells and compares the results as JSON, or as plain strings
 * where marks must vanish.
 */
import { expect, test } from 'vitest';
import * as k from './kinds.ts';

// In `1_5|坏|2_3_4|6` the second piece has no number for an id and is dropped, three numbers are
// kept whole in `tplArgs`, and a lone 6 counts once. Dates are eight hours ahead of UTC:
// `20240501` is 16:00 UTC on 30 April.
test.each([
  [k.int, '12天', '12'],
  [k.int, '0x1F', '31'],
  [k.int, '', '0'],
  [k.real, ' ', '0'],
  [k.flag, '', 'false'],
  [k.texts, '甲|乙', '["甲","乙"]'],
  [k.groups, '1_2|3', '[[1,2],[3]]'],
  [k.items, '1_5|坏|2_3_4|6', '[{"id":1,"cnt":5},{"id":2,"cnt":3,"tplArgs":[2,3,4]},{"id":6,"cnt":1}]'],
  [k.items, '0', '[]'],
  [(c: string) => k.items(c, ';,'), '1,5;6,7', '[{"id":1,"cnt":5},{"id":6,"cnt":7}]'],
  [(c: string) => k.some(k.items(c)), '0', undefined],
  [k.item, '7_3', '{"id":7,"cnt":3}'],
  [k.item, '0', undefined],
  [k.attrs, '1_100|2_3.5', '[{"type":1,"value":100},{"type":2,"value":3.5}]'],
  [k.attrs, '0_0', '[]'],
  [k.attrsum, '2_1|1_5|2_2', '[{"type":1,"value":5},{"type":2,"value":3}]'],
  [k.date, '2024-5-1-8-30', '1714523400'],
  [k.date, '20240501', '1714492800'],
  [k.date, '0', undefined],
  [k.allowed, '-1', undefined],
  [k.refined, '1_20_0_10000|2_5|3_40_0_1250', '[{"type":1,"value":20,"per":"Max"},{"type":3,"value":40,"per":"(12.5%)"}]'],
  [(c: string) => k.chosen(c, 'icon'), 'share.png', '"icon/share_1.png"'],
  [(c: string) => k.picture(c, 'farm'), 'rice', '"ui/farm/rice.png"'],
  [(c: string) => k.picture(c, 'icon'), 'https://a.b/1?v=3', '"https://a.b/1?v=3"'],
  [(c: string) => k.pictures(c, 'common'), 'a.jpg|icon/b.png', '["ui/common/a.jpg","icon/b.png"]'],
  [(c: string) => k.picture(c, 'icon'), '0', '""'],
])('%o reads %s as %s', (kind: (column: string) => k.Kind<unknown>, text, value) => {
  // `JSON.stringify` gives undefined itself for an absent value, hence the expected values without
  // quotes.
  expect(JSON.stringify(kind('列').read(text, () => ''))).toBe(value);
});
test.each([k.text, k.markup, (c: string) => k.texts(c), (c: string) => k.markups(c)])(
  '%o shows no marks as letters, wherever they begin',
  (kind) => {
    // `String` turns a list of one into its only text, so single texts and lists compare alike.
    expect(String(kind('列').read('充值{c:ff0000 100}元', () => ''))).toBe('充值100元');
  },
);
