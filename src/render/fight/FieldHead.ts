// What stands above a battlefield: who fights whom, and the round.
import type { pbFightResult } from '#gen/net';
import type { zhandouUI } from '#gen/ui';
import { CardCampType } from '../../define/CardCampType.ts';
import { CretKind } from '../../define/CretKind.ts';
import { GlobalID } from '../../logic/GlobalData.ts';
import type { RecordCret } from '../../logic/role/RecordCret.ts';
import { LT, ShowPower } from '../../utils/StrUtils.ts';
import { showCamps } from '../heroes/camps.ts';
import { monsterPower } from '../lineups/sides.ts';
import { FeatureUtils } from '../people/FeatureUtils.ts';

declare module '#gen/net' {
  interface pbFightResult {
    /** Head and formation art of a ladder's robot: his mode fills them in from his row. */
    rHeadId?: number | string;
    zhenfatype?: number;
    zhenfalev?: number;
  }
}
/** The global value with the round after which a fight is a long one. */
const LONG_FIGHT = 273;

export class FieldHead {
  readonly #sides;
  constructor(readonly ui: zhandouUI) {
    const { labMyName, labLeftTroop, imgMyPort, imgAtkZhenfa, boxMyFmt, btnMyFmt } = ui;
    const { labTargetName, labRightTroop, imgTargetPort, imgTargetZhenfa, boxFoeFmt, btnFoeFmt } = ui;
    this.#sides = [
      { name: labMyName, troop: labLeftTroop, port: imgMyPort, art: imgAtkZhenfa, camps: boxMyFmt, button: btnMyFmt },
      { name: labTargetName, troop: labRightTroop, port: imgTargetPort, art: imgTargetZhenfa, camps: boxFoeFmt, button: btnFoeFmt },
    ] as const;
  }
  /** Monsters have no portrait of their own: the strongest stands for all. */
  DrawName({ carobjs, leftside, rightside, tiantibotid, rHeadId, zhenfatype }: pbFightResult, names: readonly string[]) {
    const robot = tiantibotid ? { playername: names[1], headid: rHeadId, fightscore: 0, zhenfatype } : undefined;
    for (const [n, { name, troop, port, art }] of this.#sides.entries()) {
      const info = n ? (robot ?? rightside) : leftside;
      const [chief] = carobjs.filter((card) => card.isplayerteam === !n).sort((a, b) => b.maxhp - a.maxhp);
      const icon = chief && !info?.playername && CretKind.GetCardOrMonLoaderBase(chief.cardid)?.icon;
      name.text = names[n] ?? '';
      const power = info?.fightscore || monsterPower(carobjs.flatMap(({ cardid, isplayerteam }) => (isplayerteam === !n ? cardid : [])));
      troop.text = power ? `战力 ${ShowPower(power)}` : '';
      FeatureUtils.setHeadIcon(port, info?.headid || icon || 0);
      art.skin = info?.zhenfatype ? CardCampType.GetZhenFaRes(info.zhenfatype) : '';
      art.visible = Boolean(art.skin);
    }
  }
  /** Of those who stand on the left, and on the right. */
  DrawCampFmt(sides: readonly (readonly RecordCret[])[]) {
    for (const [n, { camps, button }] of this.#sides.entries()) {
      const heroes = (sides[n] ?? []).map((unit) => ({ camp: unit.GetLBObj()?.camp ?? 0, pos: unit.index }));
      showCamps(camps.ui, heroes, button, n > 0);
    }
  }
  DrawRound(round: number, most: number) {
    const { imgRound, labRound, imgTipArena } = this.ui;
    const long = GlobalID.getVal(LONG_FIGHT);
    imgRound.alpha = 1; // it is visible where its row says
    labRound.text = `${LT('第#100297')}${round}/${most}${LT('回合#100549')}`;
    imgTipArena.visible = long > 0 && round > long;
  }
  clear() {
    this.ui.imgRound.alpha = 0;
    this.ui.imgTipArena.visible = false;
  }
}
