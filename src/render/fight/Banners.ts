// Names of skills, large, on the side of whoever casts; and the sum of what a skill did.
import type { zhandouUI } from '#gen/ui';
import { combatTimer } from '../../engine/clock.ts';
import type { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { isFile } from '../../utils/StrUtils.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { TweenForYY } from '../effects/TweenForYY.ts';
import { given } from './plan/columns.ts';
import type { Cue, Performer } from './plan/cues.ts';
import type { Troops } from './plan/troops.ts';
import type { RTFightStage } from './RTFightStage.ts';

const COMES = 160;
const STAYS = 1400;
const GOES = 120;
const COUNTS = 200;
/** From how far outside a banner comes in. */
const FAR = 375;
/** On short stages it keeps below what hangs from above: health of a boss, damage, rounds won. */
const BELOW = 304;
const PORT_OVER = 10;
/** What plays with a lord's word, by his id. */
const LIGHTS: Readonly<Record<number, number>> = { 10001: 11105, 20001: 11106, 30001: 11104 };

export class Banners implements Performer {
  /** Damage of the running skill, and what of it is shown so far. */
  #total = 0;
  #shown = { value: 0 };
  readonly #sides;

  constructor(
    readonly ui: zhandouUI,
    readonly field: { readonly troops: Troops; GetStage(who: number): RTFightStage | undefined },
  ) {
    const { boxMyCast, imgMyCastName, imgMyCastPort, imgLordWord, boxMySkillDmg, labMySkillDmg } = ui;
    const { boxFoeCast, imgFoeCastName, imgFoeCastPort, imgLordWord2, boxFoeSkillDmg, labFoeSkillDmg } = ui;
    this.#sides = [
      { way: 1, box: boxMyCast, name: imgMyCastName, port: imgMyCastPort, word: imgLordWord, sum: boxMySkillDmg, lab: labMySkillDmg },
      {
        way: -1,
        box: boxFoeCast,
        name: imgFoeCastName,
        port: imgFoeCastPort,
        word: imgLordWord2,
        sum: boxFoeSkillDmg,
        lab: labFoeSkillDmg,
      },
    ] as const;
  }

  /** `_word` is a lord's, `word_` comes with the hero's portrait, any other is a plain skill. Each may be the name of a picture. */
  DrawFlyWStr({ who, word }: Pick<Cue<'DrawFlyWStr'>, 'who' | 'word'>) {
    const troop = this.field.troops.get(who);
    if (!troop) return;
    const side = this.#sides[troop.left ? 0 : 1];
    const { box, way, port } = side;
    const lords = word.startsWith('_');
    const shown = lords ? side.word : side.name;
    const hero = word.endsWith('_') ? this.field.GetStage(who)?.cret?.GetLBObj() : undefined;
    this.#hideBanners();
    side.name.visible = !lords;
    side.word.visible = lords;
    shown.skin = word.replace(/_$/, '');
    shown.text = isFile(word) ? '' : shown.skin.replace(/^_/, '');
    port.skin = given(hero?.skillPort) || (hero?.icon ?? '');
    port.visible = Boolean(port.skin);
    set(box, { x: -way * FAR, alpha: 1, visible: true });
    side.name.y = Math.max(PORT_OVER, BELOW - box.y);
    port.y = side.name.y - PORT_OVER;
    combatTimer.tween<Node>(box, { x: 0 }, COMES, { ease: 'cubicOut' });
    combatTimer.tween<Node>(box, { alpha: 0 }, GOES, { beside: true, delay: STAYS, done: () => (box.visible = false) });
    const light = lords && box.stage && ResUtils.playBtnEff(this.ui.boxRsEff1, LIGHTS[troop.card.cardid] ?? 0);
    if (light) light.scaleX = way;
  }
  /** Statuses may have a word for the death of who bears them. */
  UpdateHP({ who, hp }: Cue<'UpdateHP'>) {
    if (hp > 0) return;
    for (const { templateInfo } of this.field.GetStage(who)?.cret?.stateArr ?? []) {
      const word = given(templateInfo?.dieWord);
      if (word) this.DrawFlyWStr({ who, word });
    }
  }
  /** The sum shows on the side of whoever strikes. */
  DrawAccumDamage({ who, amount }: Cue<'DrawAccumDamage'>) {
    const { sum, lab } = this.#sides[this.field.troops.get(who)?.left ? 1 : 0];
    const shown = this.#shown;
    const update = () => (lab.text = String(Math.round(shown.value)));
    shown.value = this.#total;
    this.#total += amount;
    sum.visible = true;
    update();
    combatTimer.tween(shown, { value: this.#total }, COUNTS, { update });
    TweenForYY.shake(lab, { x: 0, y: 6 }, COUNTS, combatTimer);
  }
  /** The sum stays in the pause that follows, or it would never be seen whole. */
  EndStep() {
    this.#hideBanners();
    this.#total = 0;
    combatTimer.once(STAYS / 4, this, this.#hideSums);
  }
  Step1() {
    if (!this.#total) this.#hideSums();
  }
  clear() {
    this.#total = 0;
    this.#hideBanners();
    this.#hideSums();
    this.ui.boxRsEff1.destroyAll();
  }
  #hideBanners() {
    for (const { box } of this.#sides) {
      combatTimer.stop(box);
      box.visible = false;
    }
  }
  #hideSums = () => {
    combatTimer.clear(this);
    combatTimer.stop(this.#shown);
    for (const { sum } of this.#sides) sum.visible = false;
  };
}
