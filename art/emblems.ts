// The emblems of the doors into other screens, 100 x 100 units each: the door's name decides the drawing.
import type { Brush } from '../src/engine/picture.ts';
import { C, chance, fade, fill, line, mix, pick, within } from './brush.ts';
import { draw, isThing, type Part, sketch, tile } from './things.ts';

/**
 * These colours are shared by many drawings in DRAWN, so changing one repaints each emblem that
 * names it. Shades such as '#fff6e6' are written out in the table itself and stay as they are. The
 * constants are private: horse.ts keeps a GOLD of its own, '#e3bd62', which does not follow this
 * one.
 */
const GOLD = '#f0c55e';
const RED = '#d2493a';
const SILK = '#f6e8c6';
/**
 * houses.ts has a WOOD with this same value, but it is a separate constant; to keep emblems and
 * buildings in one shade, change both.
 */
const WOOD = '#8a5c34';
const STEEL = '#dfe5e8';
const JADE = '#6fb596';
const SKIN = '#f6d6b0';
const DARK = '#3a2a24';
/** What no player owns; all other emblems are things. */
export const DRAWN: Record<string, readonly Part[]> = {
  gate: [
    ['M12 56 L88 56 L92 88 L8 88Z', '#d6c7a4'],
    ['M39 88 L39 74 Q50 58 61 74 L61 88Z', '#6a2f24'],
    ['M28 34 L72 34 L72 56 L28 56Z', RED],
    ['M8 32 Q26 32 32 14 L68 14 Q74 32 92 32 Q72 44 50 39 Q28 44 8 32Z', GOLD],
  ],
  swords: [
    ['M10 10 L26 13 L76 66 L66 76 L13 26Z', STEEL],
    ['M90 10 L74 13 L24 66 L34 76 L87 26Z', STEEL],
    ['M56 80 L80 56 L85 62 L62 85Z M44 80 L20 56 L15 62 L38 85Z', GOLD],
    ['M72 78 L78 72 L92 86 L86 92Z M28 78 L22 72 L8 86 L14 92Z', RED],
  ],
  crown: [
    ['M32 36 L68 36 L74 82 L26 82Z', RED],
    ['M22 72 L78 72 L78 86 L22 86Z', GOLD],
    ['M12 32 L12 62 M22 32 L22 58 M78 32 L78 58 M88 32 L88 62', SILK, 5],
    ['M4 22 Q50 10 96 22 L96 34 Q50 24 4 34Z', GOLD],
    ['O50 54 8', JADE],
  ],
  target: [
    ['O46 54 36', SILK],
    ['O46 54 24', RED],
    ['O46 54 11', GOLD],
    ['M46 54 L84 16', DARK, 5],
    ['M74 26 L74 12 L84 4 L86 14 L96 16 L88 26Z', JADE],
  ],
  talk: [
    ['M50 16 Q90 16 90 46 Q90 74 50 74 L22 90 L28 70 Q10 62 10 46 Q10 16 50 16Z', SILK],
    ['O31 46 4 O50 46 4 O69 46 4', RED],
  ],
  friends: [
    ['M46 80 Q46 50 68 50 Q92 50 92 80Z', JADE],
    ['O68 36 14', SKIN],
    ['M8 88 Q8 54 36 54 Q64 54 64 88Z', RED],
    ['O36 38 16', SKIN],
    ['O36 17 6 O68 18 5', DARK],
  ],
  cup: [
    ['M26 24 Q2 24 14 44 Q20 52 32 52 M74 24 Q98 24 86 44 Q80 52 68 52', GOLD, 6],
    ['M44 58 L56 58 L58 78 L42 78Z M28 76 L72 76 L74 88 L26 88Z', '#c8923c'],
    ['M24 14 L76 14 Q78 62 50 64 Q22 62 24 14Z', GOLD],
    ['M50 24 L59 36 L50 50 L41 36Z', RED],
  ],
  play: [
    ['M10 22 L90 22 L90 78 L10 78Z', SILK],
    ['M6 16 L18 16 L18 84 L6 84Z M82 16 L94 16 L94 84 L82 84Z', WOOD],
    ['M40 34 L67 50 L40 66Z', RED],
  ],
  tasks: [
    ['M20 12 L80 12 L80 90 L20 90Z', SILK],
    ['M28 32 L34 39 L45 25 M28 55 L34 62 L45 48', RED, 5],
    ['M52 34 L72 34 M52 57 L72 57 M30 77 L72 77', WOOD, 5],
  ],
  hourglass: [
    ['M28 18 L72 18 Q72 42 55 50 Q72 58 72 82 L28 82 Q28 58 45 50 Q28 42 28 18Z', '#dcebee'],
    ['M37 32 L63 32 L50 47Z M33 82 L50 63 L67 82Z', GOLD],
    ['M20 10 L80 10 L80 20 L20 20Z M20 80 L80 80 L80 90 L20 90Z', RED],
  ],
  lantern: [
    ['M50 4 L50 16 M43 80 L42 95 M50 80 L50 97 M57 80 L58 95', GOLD, 4],
    ['M50 20 Q88 20 88 48 Q88 76 50 76 Q12 76 12 48 Q12 20 50 20Z', '#ee5a40'],
    ['M42 21 Q20 48 42 75 M58 21 Q80 48 58 75 M50 21 L50 75', GOLD, 2.5],
    ['M35 14 L65 14 L65 23 L35 23Z M35 73 L65 73 L65 82 L35 82Z', GOLD],
  ],
  gift: [
    ['M50 34 Q20 36 26 16 Q40 6 50 34Z M50 34 Q80 36 74 16 Q60 6 50 34Z', GOLD],
    ['M18 48 L82 48 L82 88 L18 88Z M12 34 L88 34 L88 50 L12 50Z', 1],
    ['M43 34 L57 34 L57 88 L43 88Z', GOLD],
  ],
  calendar: [
    ['M14 20 L86 20 L86 88 L14 88Z', SILK],
    ['M14 20 L86 20 L86 40 L14 40Z', RED],
    ['M32 11 L32 27 M68 11 L68 27', GOLD, 7],
    ['M34 62 L46 74 L68 52', '#3f9a5a', 8],
  ],
  packet: [
    ['M22 10 L78 10 L78 90 L22 90Z', '#ee5a40'],
    ['M22 10 L78 10 L78 32 Q50 52 22 32Z', RED],
    ['O50 44 12', GOLD],
  ],
  wheel: [
    ['O50 52 38', SILK],
    ['M50 52 L36 19 Q50 13 64 19Z M50 52 L36 85 Q50 91 64 85Z M50 52 L17 38 Q11 52 17 66Z M50 52 L83 38 Q89 52 83 66Z', RED],
    ['M50 26 L59 52 L41 52Z O50 54 9', GOLD],
  ],
  carp: [
    ['M34 58 L6 62 L20 74 L24 94 L42 68Z M52 24 L34 24 L38 42Z', GOLD],
    ['M28 68 Q34 16 90 16 Q90 70 28 68Z', '#f2784e'],
    ['M62 24 Q64 42 80 48 M50 36 Q50 52 64 58', SILK, 3],
    ['O77 29 3', DARK],
  ],
  cat: [
    ['M18 44 L16 12 L40 26 L60 26 L84 12 L82 44 Q94 82 50 82 Q6 82 18 44Z', '#fff6e6'],
    ['M28 50 Q35 42 42 50 M58 50 Q65 42 72 50 M40 62 Q45 70 50 60 Q55 70 60 62', DARK, 3.5],
    ['O50 86 8', GOLD],
  ],
  egg: [
    ['M50 8 Q76 14 82 56 Q82 90 50 90 Q18 90 18 56 Q24 14 50 8Z', GOLD],
    ['M20 50 L34 60 L44 46 L56 60 L66 46 L80 54', DARK, 3.5],
  ],
  cards: [
    ['M8 28 L48 14 L68 74 L28 88Z', 1],
    ['M48 14 L92 24 L78 88 L34 78Z', SILK],
    ['M66 34 L74 54 L59 68 L52 48Z', RED],
  ],
  yinyang: [
    ['O50 50 38', '#fff6e6'],
    ['M50 12 C100 12 100 88 50 88 C25 88 25 50 50 50 C75 50 75 12 50 12Z O50 31 4', DARK],
    ['O50 69 7', '#fff6e6'],
  ],
  bowl: [
    ['O30 42 14 O70 42 14', GOLD],
    ['O50 32 16', '#ffdf86'],
    ['M34 76 L66 76 L70 88 L30 88Z M8 46 L92 46 Q86 80 50 80 Q14 80 8 46Z', JADE],
  ],
  stall: [
    ['M18 40 L82 40 L82 88 L18 88Z', SILK],
    ['M18 68 L82 68 L82 88 L18 88Z', WOOD],
    ['M20 16 L80 16 L94 42 Q80 56 65 42 Q50 56 35 42 Q20 56 6 42Z', RED],
    ['M41 16 L59 16 L65 42 Q50 56 35 42Z', '#fff6e6'],
  ],
  cog: [
    ['M42 8 L58 8 L58 92 L42 92Z M10 36 L18 22 L90 64 L82 78Z M90 36 L82 22 L10 64 L18 78Z', '#c8923c'],
    ['O50 50 29', GOLD],
    ['O50 50 11', WOOD],
  ],
  demon: [
    ['M24 38 Q6 26 14 6 Q22 22 38 24Z M76 38 Q94 26 86 6 Q78 22 62 24Z', SILK],
    ['M50 20 Q86 20 84 56 Q80 90 50 92 Q20 90 16 56 Q14 20 50 20Z', 1],
    ['M26 42 L45 52 L30 58Z M74 42 L55 52 L70 58Z', GOLD],
    ['M32 66 L40 72 L60 72 L68 66 L64 82 L36 82Z', '#fff6e6'],
  ],
  peak: [
    ['M4 88 L28 50 L38 60 L56 30 L96 88Z', JADE],
    ['M56 30 L56 6', SILK, 4],
    ['M56 6 L80 13 L56 22Z', RED],
  ],
  share: [
    ['M72 22 L26 50 L72 78', SILK, 7],
    ['O26 50 15', GOLD],
    ['O72 22 13 O72 78 13', JADE],
  ],
  heart: [['M50 88 L14 50 Q2 22 28 16 Q44 14 50 32 Q56 14 72 16 Q98 22 86 50Z', '#f27a6e']],
  star: [['M50 8 L62 36 L93 39 L70 60 L77 90 L50 74 L23 90 L30 60 L7 39 L38 36Z', GOLD]],
  horn: [
    ['M8 74 Q52 70 60 14 L92 44 Q66 92 12 84Z', SILK],
    ['M60 14 Q84 12 92 44 Q66 42 60 14Z', WOOD],
    ['M48 50 L66 70', RED, 7],
  ],
  riddle: [
    ['M14 28 L26 12 L74 12 L86 28Z M14 28 L86 28 L86 88 L14 88Z', 1],
    ['M38 50 Q38 38 50 38 Q64 40 60 52 Q50 58 50 66 M50 78 L50 79', DARK, 7],
  ],
  fireworks: [
    ['M50 8 L50 28 M50 72 L50 92 M8 50 L28 50 M72 50 L92 50', GOLD, 7],
    ['M22 22 L34 34 M78 22 L66 34 M22 78 L34 66 M78 78 L66 66', SILK, 7],
    ['O50 50 12', '#ffdf86'],
  ],
  tag: [
    ['M52 10 L90 10 L90 48 L48 90 L10 52Z', GOLD],
    ['O75 25 5', DARK],
    ['M34 54 L64 54 M49 40 L49 41 M49 68 L49 69', RED, 7],
  ],
  pagoda: [
    ['M38 22 L62 22 L68 90 L32 90Z', RED],
    ['M24 30 Q42 26 50 6 Q58 26 76 30Z M16 54 Q32 50 36 40 L64 40 Q68 50 84 54Z M10 78 Q28 74 32 64 L68 64 Q72 74 90 78Z', GOLD],
  ],
  shield: [
    ['M50 8 L86 20 Q90 70 50 94 Q10 70 14 20Z', STEEL],
    ['M50 22 L73 30 Q74 62 50 79 Q26 62 27 30Z', 1],
  ],
};
/** Words that call for a drawing or a thing; the first that fits counts. */
const EMBLEMS = `
  主城|之城|宫殿|王宫|铜雀台 gate; 征战|竞技|切磋|战场|逐鹿 swords; 主公|诸王|三甲 crown; 塔 pagoda; 试炼|副本 target; 聊|意见 talk;
  快速 horse; 世界(?!首领) peak; 事件 drum; 信仰 gem; 客服 feather; 好友|老友|成员|申请|援|副将|回归 friends; 录像|回放|直播|视频 play; 日常|任务|目标|条件|悬赏$ tasks;
  消费|元宝|捐|^充值$ ingot; 许愿|祭坛|收藏 star; 命格(?!背包|商店)|属性|占卜 jade; 秘境|攀升|远征|山河 peak; 阴阳|乾坤 yinyang;
  排行|榜|冠军|天梯|赛 cup; 符文|图鉴|说明|概率|人物|评论|手册|技能|武学|心得 book; 宝石|水晶 gem; 坐骑 horse; 灵饰 flower;
  神兵|神器|挑战|斩将 sword; 装备|一键|时装|神装 armour; 首领|神兽|凶兽|魔 demon; 战令 flag; 犒赏 gourd; 提醒|举报|活动预告 horn; 预告|预览|限时 hourglass;
  新服|盛典 fireworks; 登录|签到|每日|月卡 calendar; 红包 packet; 转盘 wheel; 锦鲤 carp; 猫 cat; 蛋 egg; 骰|游戏 dice; 牌|刮 cards;
  聚宝|财神|基金 bowl; 返利|竞猜$ coin; 畅销 heart; 限购|特惠 tag; 店|购|商|铺 stall; 机甲|合成 cog; 分享|邀请 share; 关注 heart; 盲盒|奇遇 riddle;
  成长|农场 grain; 节日|活动 lantern; 背包|袋|资源 bag; 寻宝 key; 藏宝阁 pagoda; 命运 lots; 宝|仓库|奖 chest; 礼|福利|首充|兑换码 gift; 招募|召唤|十连|故事|战报|记录|日志|录 scroll; 公会|联盟|组队 flag;
  阵|布|桌面|印 token; 邮|信 letter; 英雄|将|群英 helmet; 守|玩法|屏蔽 shield; 战 sword; 膜拜|神 drum; 增益 gourd; 分解 hammer; 观察 mirror; 道路 horse`
  .split(';')
  .map((entry) => entry.trim().split(' '))
  .map(([words = '', drawing = '']) => [new RegExp(words), drawing] as const);
/**
 * One of these is picked for each emblem from its name and handed to sketch or draw along with the
 * drawing. Changing the list may therefore give existing names another tone.
 */
const TONES = ['#e8b862', '#8fc0dc', '#a9d08a', '#d0a6dc', '#f09a7c'];
/** The ground tells what kind of door it is: boards, weekly cards, games of luck, offers; all others are lacquer. */
const GROUNDS: readonly (readonly [RegExp, string])[] = [
  [/榜|争霸|限时排行/, '#3f6f9c'],
  [/周卡/, '#7a54a0'],
  [/转盘|鲤|蛋|骰|牌|刮|盲盒|幸运|抉择|猫|游戏|奇遇/, '#2f8078'],
  [/征战|充|礼|福|利|活动|典|购|销|惠|财|宝藏|红包|奖励/, '#b8402f'],
];

/** Whether there is a drawing of that very name. */
export const isDrawn = (name: string) => name in DRAWN || isThing(name);
/**
 * Turns a door's name into a drawing in two steps: EMBLEMS maps the words in the name to a key,
 * then DRAWN or, failing that, draw in things.ts supplies the picture. x and y are the top left
 * corner of a square of the given side, not its middle, so callers that centre an emblem subtract
 * half the side themselves.
 */
export function emblem(g: Brush, x: number, y: number, side: number, name = '') {
  // The order of EMBLEMS decides: '宝石' stops at gem, though the bare 宝 further down would give
  // chest, and '世界首领' is refused by the lookahead at peak and ends as demon. A key such as 'tag'
  // matches no pattern and stands for itself. A semicolon after the last entry would add an empty
  // pattern that matches whatever is left, and that fallback would never be reached.
  const drawing = EMBLEMS.find(([words]) => words.test(name))?.[1] ?? name;
  // Undefined for keys that DRAWN lacks, despite its Record type. '元宝' leads to 'ingot', which is
  // not in the table, so it goes to draw in the else branch.
  const parts = DRAWN[drawing];
  // Taken from the name, not from the drawing it led to, so two doors that share a drawing, as '礼'
  // and '福利' share the gift, can still differ in tone.
  const tone = pick(TONES, chance(name));
  // The 100 is the unit square in which the DRAWN paths are written; it has to agree with them, or
  // emblems would no longer fill their place.
  if (parts) within(g, x, y, side, side, 100, () => sketch(g, parts, tone));
  else draw(g, drawing, x, y, side, side, tone);
}
/** A round ground with a golden edge. */
export function medal(g: Brush, left: number, top: number, side: number, ground = '#7c5240') {
  // Three units stay free around the disc for the golden edge, which spreads 1.5 beyond r, and for
  // the shadow, which sits 2 lower. With a side of 100, r is 47, the edge ends at 48.5 and the
  // shadow at 49. The side must be at least 14, because the inner ring has radius r - 4 and a
  // canvas arc refuses a negative radius.
  const r = side / 2 - 3;
  const [x, y] = [left + side / 2, top + side / 2];
  // The bright inner circle sits half a radius above the middle, so the medal looks lit from above
  // and darkens most towards its foot.
  const glow = g.createRadialGradient(x, y - r / 2, 2, x, y, r);
  // Lays down a path without painting it; the fill or line calls that follow work on the path set
  // last.
  const disc = (drop: number, radius: number) => {
    g.beginPath();
    // Seven is a little more than two pi, which the canvas treats as one full circle.
    g.arc(x, y + drop, radius, 0, 7);
  };
  glow.addColorStop(0, mix(ground, C.light, 0.2));
  glow.addColorStop(1, mix(ground, C.night, 0.5));
  // The shadow has to come first: the disc painted over it leaves just a thin crescent showing at
  // the foot.
  disc(2, r);
  fill(g, 'rgba(40,26,18,.35)');
  // This one path is first filled with the glow and then stroked with the edge, so nothing may
  // begin another path between the two.
  disc(0, r);
  fill(g, glow);
  line(g, C.gold, 3);
  // A faint second ring, four units inside the edge.
  disc(0, r - 4);
  line(g, fade(C.gold, 0.4), 1);
}
/** An emblem on its medal. */
export function medallion(g: Brush, left: number, top: number, side: number, name = '') {
  // The same radius that medal works out for itself. If one changes, the other must too, or the
  // emblem no longer fits its disc.
  const r = side / 2 - 3;
  // The whole name is tested here, not the drawing it leads to, and the first ground that fits
  // wins: '周卡礼包' gets the violet of 周卡, although 礼 would also match the red. When nothing fits,
  // the result is undefined and medal falls back on its default ground.
  medal(g, left, top, side, GROUNDS.find(([words]) => words.test(name))?.[1]);
  // Centred from side to side but raised by 0.04 r. With a side of 100 and r of 47, the emblem is
  // 71.44 wide and starts at 14.28 from the left and 12.4 from the top. The upper corners of that
  // square lie about 1.1 r from the middle, outside the disc, so drawings that fill their corners
  // reach over the rim.
  emblem(g, left + side / 2 - r * 0.76, top + side / 2 - r * 0.8, r * 1.52, name);
}
/** An emblem on lacquer, as a tab shows it. */
export function tab(g: Brush, w: number, h: number, name: string) {
  tile(g, w, h);
  // The side follows the width alone. On a square tile this leaves 15% free all round; the emblem
  // stays above the foot as long as w is at most about 1.21 times h.
  emblem(g, w * 0.15, h * 0.15, w * 0.7, name);
}
