// Who somebody is: the same id always has the same face, dress and weapon.
import { campOf, chance, mix, pick } from './brush.ts';

const SKIN = ['#f0cfa6', '#e6bd92', '#f4d8b6', '#d9a57c', '#c9775a'];
const HAIR = ['#2e2523', '#3a2f2b', '#2e2523', '#6a625c', '#d8d2c6'];
const ROBES = ['#5f7f9c', '#6e8f62', '#a8544a', '#8a6f9a', '#b98a45', '#5a6a72', '#7a5a48', '#4f7f7a'];
const HATS = ['scarf', 'crown', 'helmet', 'knot', 'hood', 'winged'] as const;
const HAIRDOS = ['buns', 'phoenix', 'long'] as const;
const WEAPONS = ['spear', 'glaive', 'sword', 'fan', 'halberd'] as const;

export interface Person {
  woman: boolean;
  robe: string;
  skin: string;
  hair: string;
  hat: (typeof HATS)[number] | (typeof HAIRDOS)[number];
  beard: 'none' | 'goatee' | 'long' | 'bushy' | 'moustache';
  /** From calm to fierce. */
  brow: number;
  weapon: (typeof WEAPONS)[number] | 'bow';
  trim: string;
  shield?: boolean;
  /** From common to the highest; what somebody wears tells it. */
  quality?: number | undefined;
}
const man = (hat: Person['hat'], beard: Person['beard'], weapon: Person['weapon'], robe: string, more?: Partial<Person>) => ({
  woman: false,
  skin: '#f0cfa6',
  hair: '#2e2523',
  trim: '#e3bd62',
  hat,
  beard,
  weapon,
  robe,
  ...more,
});
const lady = (hat: Person['hat'], weapon: Person['weapon'], robe: string) =>
  man(hat, 'none', weapon, robe, { woman: true, skin: '#f6dcc0' });
/** Everybody knows what these look like. */
const KNOWN: Record<string, Partial<Person>> = {
  关羽: man('scarf', 'long', 'glaive', '#4f8a5c', { skin: '#cf7f5f' }),
  张飞: man('scarf', 'bushy', 'spear', '#5a5f66', { skin: '#c98f68', brow: 1 }),
  刘备: man('crown', 'moustache', 'sword', '#6e8f62'),
  赵云: man('helmet', 'none', 'spear', '#c3cdd4', { trim: '#8fb3cc' }),
  诸葛亮: man('scarf', 'goatee', 'fan', '#e0d8c4', { trim: '#4a5560' }),
  黄忠: man('helmet', 'long', 'bow', '#b98a45', { hair: '#d8d2c6' }),
  魏延: man('helmet', 'moustache', 'glaive', '#8a4f3a', { skin: '#d9a57c', brow: 0.9 }),
  关平: man('scarf', 'none', 'sword', '#5f8f86'),
  曹操: man('crown', 'goatee', 'sword', '#4a5f8c', { brow: 0.8 }),
  司马懿: man('winged', 'goatee', 'fan', '#5a4a78', { hair: '#6a625c' }),
  周瑜: man('crown', 'none', 'sword', '#b4483a'),
  陆逊: man('knot', 'none', 'sword', '#a8544a'),
  吕布: man('helmet', 'none', 'halberd', '#8f2f3a', { brow: 1 }),
  貂蝉: lady('phoenix', 'fan', '#c77f9c'),
  孙尚香: lady('buns', 'bow', '#b4483a'),
  甄姬: lady('long', 'fan', '#7f9cc4'),
  大乔: lady('phoenix', 'fan', '#8fb38a'),
  // as whom players begin
  少年: man('helmet', 'none', 'sword', '#a8433a'),
  少女: lady('phoenix', 'sword', '#4f7f9c'),
  小乔: lady('buns', 'fan', '#d9a05a'),
  // the three lords
  青主: man('crown', 'moustache', 'sword', '#5f8f72'),
  赤主: man('crown', 'goatee', 'halberd', '#b4483a', { brow: 0.8 }),
  玄主: man('winged', 'long', 'fan', '#4a5168', { trim: '#8fb3cc' }),
};

/** What somebody fights with, by his job: he holds out in front, strikes, casts, or helps the others. */
const ARMED = [['sword', 'glaive'], ['spear', 'halberd', 'glaive', 'bow'], ['fan', 'sword'], ['fan']] as const;
const GOLD = '#f0c24e';
export interface Post {
  job?: number;
  quality?: number;
}
/** Chance makes women of some whom nobody draws by heart; not of these. */
const MEN =
  /^(荀彧|张辽|典韦|夏侯惇|郭嘉|许褚|曹仁|马超|魏延|关平|孙策|孙权|甘宁|太史慈|周泰|华雄|公孙瓒|袁绍|颜良|文丑|张角|董卓|贾诩|左慈|华佗|皇甫嵩|管辂|司马徽|.*兵)$/;
const WOMEN = /^(黄月英|蔡文姬|才女|女将|女侠)$/;
/** Told from the id alone; a camp tints the dress of those whom nobody knows, a job arms them. */
export function person(id: string, camp?: number, { job, quality }: Post = {}): Person {
  const r = chance(id);
  const woman = WOMEN.test(id) || (r() < 0.28 && !MEN.test(id));
  const robe = camp === undefined ? pick(ROBES, r) : mix(campOf(camp)[1], pick(ROBES, r), 0.25);
  return {
    woman,
    robe,
    skin: pick(woman ? SKIN.slice(0, 3) : SKIN, r),
    hair: pick(woman ? HAIR.slice(0, 3) : HAIR, r),
    hat: woman ? pick(HAIRDOS, r) : pick(HATS, r),
    beard: woman ? 'none' : pick(['none', 'goatee', 'long', 'bushy', 'moustache', 'none'] as const, r),
    brow: r(),
    weapon: woman ? pick(['sword', 'fan', 'bow'] as const, r) : pick(WEAPONS, r),
    trim: pick(['#e3bd62', '#e9dcc0', '#c9d0d4'], r),
    ...(job !== undefined && { weapon: pick(ARMED[job] ?? WEAPONS, r), shield: job === 0 }),
    ...KNOWN[id],
    ...(quality !== undefined && { quality, ...(quality > 3 && { trim: GOLD }) }),
  };
}
