// Names of skills, large, on the side of whoever casts; and the sum of what a skill did.
import type { zhandouUI } from '#gen/ui';
import { combatTimer, type Node, TweenForYY } from '#kit';

const COMES = 180,
  STAYS = 900,
  GOES = 200,
  COUNTS = 200;

export type BannerUI = Pick<
  zhandouUI,
  | 'boxMyCast'
  | 'boxFoeCast'
  | 'imgMyCastName'
  | 'imgFoeCastName'
  | 'imgMyCastPort'
  | 'imgFoeCastPort'
  | 'boxMySkillDmg'
  | 'boxFoeSkillDmg'
  | 'labMySkillDmg'
  | 'labFoeSkillDmg'
>;
export class Banners {
  #sum = 0;
  /** What the sum shows while it grows. */
  #shown = { value: 0 };
  #label: { text: string } | undefined;
  constructor(readonly ui: BannerUI) {
    this.clear();
  }
  /** `_word` is a lord's, `word_` comes with the hero's portrait, any other is a plain skill. */
  show(word: string, left: boolean, port: string) {
    const { boxMyCast, boxFoeCast, imgMyCastName, imgFoeCastName, imgMyCastPort, imgFoeCastPort } = this.ui,
      [box, name, face] = left ? [boxMyCast, imgMyCastName, imgMyCastPort] : [boxFoeCast, imgFoeCastName, imgFoeCastPort],
      home = left ? 0 : 375;
    if (!word || word === '0') return;
    combatTimer.stop(box);
    name.text = word.replace(/^_|_$/g, '');
    face.skin = word.endsWith('_') ? port : '';
    face.visible = Boolean(face.skin);
    Object.assign(box, { x: home + (left ? -200 : 200), alpha: 0, visible: true });
    combatTimer.tween<Node>(box, { x: home, alpha: 1 }, COMES, { ease: 'cubicOut' });
    combatTimer.tween<Node>(box, { alpha: 0 }, GOES, { beside: true, delay: COMES + STAYS, done: () => (box.visible = false) });
  }
  /** Adds to what the running skill did; it shows on the side of whoever strikes. */
  add(amount: number, left: boolean) {
    const { boxMySkillDmg, boxFoeSkillDmg, labMySkillDmg, labFoeSkillDmg } = this.ui,
      label = left ? labMySkillDmg : labFoeSkillDmg;
    this.#sum += amount;
    this.#label = label;
    (left ? boxMySkillDmg : boxFoeSkillDmg).visible = true;
    combatTimer.tween(this.#shown, { value: this.#sum }, COUNTS, { update: () => this.#write() });
    TweenForYY.shake(label, { x: 0, y: 6 }, COUNTS, combatTimer);
  }
  /** An action is over. */
  end() {
    combatTimer.stop(this.#shown);
    this.#sum = this.#shown.value = 0;
    this.ui.boxMySkillDmg.visible = this.ui.boxFoeSkillDmg.visible = false;
  }
  clear() {
    this.end();
    for (const box of [this.ui.boxMyCast, this.ui.boxFoeCast]) {
      combatTimer.stop(box);
      box.visible = false;
    }
  }
  #write() {
    if (this.#label) this.#label.text = String(Math.round(this.#shown.value));
  }
}
