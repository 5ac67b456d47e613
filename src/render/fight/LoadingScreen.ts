// What the player sees until a fight can begin: it always does.
import type { TblIns } from '#gen/tables';
import type { zhandouUI } from '#gen/ui';
import { GlobalRef } from '#refs';
import { InsMapType } from '../../define/BattleDefine.ts';
import { clock } from '../../engine/clock.ts';
import { device } from '../../engine/device.ts';
import { set } from '../../engine/set.ts';
import { GlobalData, GlobalID } from '../../logic/GlobalData.ts';
import { LT } from '../../utils/StrUtils.ts';
import { layers } from '../windows/MgrStage.ts';

/** Whoever is new sees the screen as if there were so many more files. */
const FAKE = 20;
/** Milliseconds that these take. */
const FAKE_MS = 2000;
/** The fight begins at last without what has not come by then. */
const LIMIT = 12_000;
const PICTURES = 12;
/** The global value with the level from which a player may leave. */
const CANCEL_LEVEL = 755;
const random = (count: number) => Math.floor(Math.random() * count);

export class LoadingScreen {
  /** The loading that counts: an answer to an older one changes nothing. */
  #running: object | undefined;
  /** The picture of the next loading: one that came in the middle of it would replace what the player has seen till then. */
  #picture = '';

  constructor(
    readonly ui: zhandouUI,
    leave: () => void,
  ) {
    set(ui.imgLoadingBg, { solid: true, visible: true }).remove();
    ui.btnCancel.tap = leave;
  }
  /** `ask` starts to load and tells how many files are to come. `done` runs once, whatever is missing. */
  load(ins: TblIns, ask: (came: () => void) => number, done: () => void) {
    const { progLoading, progSimLoading } = this.ui;
    const fakes = GlobalData.CoinRes.Lev <= (GlobalRef.s_Combat?.fakeLoadingLev ?? 0) ? FAKE : 0;
    const loaded = { real: 0, fake: 0 };
    const end = () => {
      this.stop();
      done();
    };
    const CheckAllLoadDone = () => {
      if (this.#running !== loaded) return;
      const now = loaded.real + loaded.fake;
      progLoading.value = progSimLoading.value = now / (all || 1);
      if (now >= all) end();
    };
    const came = () => {
      loaded.real++;
      CheckAllLoadDone();
    };
    this.stop();
    this.#running = loaded;
    this.show(ins);
    const all = fakes + ask(came);
    if (fakes) clock.tween(loaded, { fake: fakes }, FAKE_MS, { ease: 'circIn', update: CheckAllLoadDone });
    clock.once(LIMIT, this, end);
    CheckAllLoadDone();
  }
  /** The player looks elsewhere; the loading goes on. */
  hide() {
    const { s_Combat } = GlobalRef;
    this.ui.imgLoadingBg.remove();
    if (s_Combat) s_Combat.hideWLoading = false;
  }
  stop() {
    if (!this.#running) return;
    clock.clear(this);
    clock.stop(this.#running);
    this.#running = undefined;
    this.hide();
  }
  #fetch() {
    const path = `ui/newloading${1 + random(PICTURES)}.jpg`;
    device.loader.load(path, 'picture', (found) => {
      if (found) this.#picture = path;
    });
  }
  show({ showLoad, balanceMode, mapActType }: TblIns) {
    const { ui } = this;
    const { s_Combat } = GlobalRef;
    const tips = LT('升级英雄可以快速提升战力|合理搭配阵营可激活阵营加成|挂机收…').split('|');
    const simple = mapActType === InsMapType.IMT_JuQing;
    if (s_Combat) s_Combat.hideWLoading = true;
    if (!showLoad) return;
    layers.tips.add(set(ui.imgLoadingBg, { top: 0, bottom: 0 }));
    ui.imgLoadingFg.skin = this.#picture;
    this.#fetch();
    ui.labGameTips.text = tips[random(tips.length)] ?? '';
    ui.progSimLoading.visible = simple;
    ui.progLoading.visible = ui.labGameTips.visible = ui.imgLoadingFg.visible = !simple;
    ui.boxPVP.visible = balanceMode === 1;
    ui.btnCancel.visible = !simple && GlobalData.CoinRes.Lev >= GlobalID.getVal(CANCEL_LEVEL);
  }
}
