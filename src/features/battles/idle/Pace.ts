// How a player steers a battle that he watches: faster, paused, skipped or given up.
import { TplSkipBattle } from '#gen/tables';
import type { zhandou3UI } from '#gen/ui';
import {
  combatTimer,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  GResPath,
  InsMapType,
  LT,
  MapSwitchUtils,
  playerFlag,
  row,
} from '#kit';

/** By speed level: how much faster than life, which its picture tells as well. */
const SPEEDS = [2, 4] as const;
/** Global value: after so many fights in the arena a player may skip them. */
const ARENA_FIGHTS = 591;
/** Global value: from this level on he may at once. */
const ARENA_LEVEL = 592;
/** The privilege of quick battles also frees the higher speed. */
const PRIVILEGE = 0;

const rule = () => row(TplSkipBattle, { id: MapSwitchUtils.mapActID });
const mayHurry = () => !rule()?.speedPriv || GlobalRef.s_SpeRightShop.GetValueBySPType(PRIVILEGE);
/** The battlefield on which the player is. */
export const watched = () => GlobalRef.s_HandleFight.getFieldByType(MapSwitchUtils.mapActID);

/** The row that forbids to skip here. */
export function CanSkip() {
  const tpl = rule();
  const allowed = tpl && ((tpl.cretLev && GlobalData.CoinRes.Lev >= tpl.cretLev) || (tpl.vipLev && GlobalData.VipLev >= tpl.vipLev));
  return allowed ? undefined : tpl;
}
export function skip() {
  const field = watched();
  const level = GlobalID.getVal(ARENA_LEVEL);
  const fights = GlobalID.getVal(ARENA_FIGHTS);
  const earned = GlobalData.CoinRes.Lev >= level || GlobalRef.s_RaceMgr.FightTime >= fights;
  if (!field) return;
  if (!MapSwitchUtils.isInAct(InsMapType.IMT_Jingji) || field.watched || earned) field.CheckPlayEnd();
  else FlowTextUtils.message(`${level}级或本赛季挑战满${fights}${LT('次后可跳过战斗')}`);
}

export class Pace {
  /** The speed level that the player has chosen; it holds wherever he may have it. */
  readonly m_KSpeed = playerFlag('combatSpeed');

  constructor(readonly ui: zhandou3UI) {}
  /** Offers what there is to do where the player is now. In the challenge book only what he sees again may be skipped. */
  AdjLay() {
    const { btnSkip, btnBack, btnBuff, btnPause, btnClose } = this.ui;
    const act = MapSwitchUtils.mapActID;
    btnSkip.visible =
      act === InsMapType.IMT_Jingji || (act === InsMapType.IMT_TiaoZhanShu ? watched()?.watched === true : Boolean(rule()?.priv));
    btnBack.visible = act === InsMapType.IMT_WuJing;
    btnBuff.visible = btnPause.visible = btnClose.visible = act !== InsMapType.IMT_GuaJi;
    this.ToggleZanTing(false);
    this.DrawSpeed();
  }
  ChangeSpeed() {
    if (!mayHurry()) return FlowTextUtils.message('激活快速战斗特权后可使用更高倍速');
    this.m_KSpeed.val = (this.m_KSpeed.val + 1) % SPEEDS.length;
    this.DrawSpeed();
  }
  DrawSpeed() {
    combatTimer.scale = (mayHurry() && SPEEDS[this.m_KSpeed.val]) || SPEEDS[0];
    this.ui.imgSpeed.skin = GResPath('uiAtlasClip', 'zhandou', `${combatTimer.scale}times.png`);
  }
  ToggleZanTing(paused = !combatTimer.paused) {
    combatTimer.paused = paused;
    this.ui.btnPause.label = paused ? '继续' : '暂停';
  }
}
