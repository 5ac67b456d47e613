import type { Id } from '#gen/net';
import type { TblCard, TblSkill } from '#gen/tables';
import { GlobalRef } from '#refs';
import { CardCampType } from '../../define/CardCampType.ts';
import { CommonColor } from '../../define/CommonColor.ts';
import { IsMonsterCard } from '../../define/CretKind.ts';
import { QualityDefine } from '../../define/QualityDefine.ts';
import type { Image, Label, Node } from '../../engine/controls.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { png } from '../../utils/StrUtils.ts';
import { showHead, showPicture } from '../icons/pictures.ts';
import { cell } from '../windows/cell.ts';
import { leadTo } from '../windows/entries.ts';

declare module '#gen/ui' {
  interface CellRecords {
    CardGrid: HeroRecord;
    CardGridFormat: HeroRecord;
    HeadBox: Pick<TblCard, 'camp' | 'quality' | 'icon' | 'star'>;
    RTGridSkill: SkillRecord;
  }
}
export type HeroRecord = EntityCard & {
  /** A screen may grey him out. */
  tyGray?: boolean;
};
export interface SkillRecord {
  baseInfo: TblSkill;
  /** Whether it is in use. */
  act?: boolean;
}
const MAIN = 0;
const DEPUTIES = 5;

/** What cells show of a hero; each has those of the parts that its scene gives it. */
interface HeroParts {
  ctn?: Image;
  icon?: Image;
  star?: { Star: number };
  camp?: Image;
  level?: Label;
  team?: Node;
  tip?: Node;
  labName?: Label;
  /** What he is needed for: as a deputy, in a bond, to assist, or under command. */
  _sis?: Image;
  lock?: Node;
  starBg?: Node;
  imgConvert?: Node;
}
/** What all cells of heroes show alike. */
function common(k: HeroParts, hero: EntityCard) {
  const { OnlyID, Lev } = hero;
  if (k.labName) k.labName.text = hero.Name;
  if (k.star) k.star.Star = hero.Star;
  if (k.camp) showPicture(k.camp, CardCampType.getCampIconName(hero.Camp));
  if (k.level) k.level.text = Lev ? String(Lev) : '';
  if (k.team) k.team.visible = GlobalRef.s_FormationMgr?.IsInFormationType(OnlyID, MAIN) ?? false;
  if (k.tip) k.tip.visible = Boolean(OnlyID && GlobalRef.CardUtils?.getTip(OnlyID));
}
function duty(hero: Id, deputy: boolean) {
  if (deputy) return GlobalRef.EntityLeadroleMgr?.findLeadroleHeroByCardonlyid(hero) ? 'img_jbtips.png' : 'img_fjtips.png';
  if (GlobalRef.s_FormationMgr?.isAssistCard(hero)) return 'img_zhuzhantip.png';
  return GlobalRef.l_tongyu1?.isTongYu(hero) ? 'tongyu_label.png' : undefined;
}
/** A hero, who tells more about himself when he is tapped. Cells that show more than this begin with it. */
export function showHero(k: HeroParts, hero: HeroRecord, self: Node) {
  const { OnlyID, Quality, LB } = hero;
  const deputy = GlobalRef.s_FJGrid?.isSISCard(OnlyID) ?? false;
  common(k, hero);
  if (k.ctn) showPicture(k.ctn, QualityDefine.GetTouXiangKuangIconByQua(Quality));
  if (k.level) k.level.color = hero.isSJ || GlobalRef.s_Crystal?.isAdded(OnlyID) ? CommonColor.IN_CRYSTAL : '';
  if (k.lock) k.lock.visible = hero.locked;
  for (const unused of [k.imgConvert, k.starBg]) if (unused) unused.visible = false;
  if (k._sis) {
    const mark = duty(OnlyID, deputy);
    k._sis.visible = mark !== undefined;
    showPicture(k._sis, mark);
  }
  self.gray = Boolean(hero.tyGray);
  if (!k.icon) return;
  showHead(k.icon, LB?.icon, { camp: hero.Camp });
  k.icon.tap = IsMonsterCard(hero.CardID) ? undefined : () => openHero(hero, deputy);
}
/** Whoever serves another is shown there: at the side of his lord, or among the deputies of a hero. One whom nobody has yet is shown grown up. */
function openHero(hero: EntityCard, deputy: boolean) {
  const { s_FJGrid, MgrHeroLay, LayHeroTuJian, s_CardTujianMgr, jibanManager, s_Lord } = GlobalRef;
  const lord = deputy ? jibanManager?.getLordByCoid(hero.OnlyID) : 0;
  if (lord) {
    leadTo(() => {
      s_Lord?.setWaitOpenLeadroleId(lord);
      s_Lord?.TurnOn();
      jibanManager?.TurnOn();
    });
  } else if (deputy && s_FJGrid) MgrHeroLay?.OpenCardTabByOid(s_FJGrid.RET_src(hero.OnlyID), DEPUTIES);
  else if (hero.OnlyID) MgrHeroLay?.ShowCardLay(hero);
  else if (hero.Lev) LayHeroTuJian?.open(hero);
  else s_CardTujianMgr?.OpenTJ(hero.CardID);
}
cell('CardGrid', showHero);

/** Where line-ups are shown: a hero with what he has left of his health. */
cell('CardGridFormat', (k, hero) => {
  const { nowHP, maxHP, hpnow, hpMax } = hero.ext;
  const most = hpMax || maxHP || 0;
  common(k, hero);
  showPicture(k.ctn, QualityDefine.GetCardGridIconStr(hero.Quality));
  showHead(k.icon, hero.LB?.icon.replace('_', '2_'), { camp: hero.Camp });
  k.progHP.visible = most > 0;
  k.progHP.value = (hpnow || nowHP || 0) / (most || 1);
});
cell('HeadBox', (k, { camp, quality, icon, star }) => {
  showPicture(k.imgCamp, CardCampType.getCampIconName(camp));
  showPicture(k.imgQua, QualityDefine.GetTouXiangKuangIconByQua(quality));
  showHead(k.imgIcon, png(icon), { camp });
  k.star.Star = star;
  k.starBg.visible = star >= 10;
});
cell('RTGridSkill', (k, skill, self) => {
  const { resID, level, name, quality } = skill.baseInfo;
  k.icon.skin = resID;
  k.icon.about = { quality };
  k.level.text = String(level);
  k.name.text = name;
  k.icon.tap = () => GlobalRef.SkillTips?.open(skill);
  self.gray = !skill.act;
});
