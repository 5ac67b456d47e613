// What the player sees until a fight can begin: it always does.
import type { TblIns } from '#gen/tables';
import type { zhandouUI } from '#gen/ui';
import { clock, GlobalData, GlobalID, GlobalRef, InsMapType, LT, layers } from '#kit';
import { FightRes } from './FightRes.ts';

/** Whoever is new sees the screen for at least so long, as if there were more to load. */
const FAKE = 20,
  FAKE_MS = 2000;
const MODELS = -1,
  PICTURES = 12,
  CANCEL_LEVEL = 755;

export class LoadingScreen {
  readonly res = new FightRes();
  /** The loading that counts: an answer to an older one changes nothing. */
  #running: object | undefined;

  constructor(readonly ui: zhandouUI) {
    const { imgLoadingBg, btnCancel } = ui;
    Object.assign(imgLoadingBg, { visible: false, solid: true, left: 0, right: 0, top: 0, bottom: 0 });
    layers.tips.add(imgLoadingBg);
    btnCancel.tap = () => {
      this.hide();
      GlobalRef.s_FunEntry?.Change2Home(true);
    };
  }
  /** `done` runs once, whatever is missing. */
  load({ showLoad, balanceMode, mapActType }: TblIns, paths: readonly string[], done: () => void) {
    const { ui } = this,
      { Lev } = GlobalData.CoinRes,
      fakes = Lev <= (GlobalRef.s_Combat?.fakeLoadingLev ?? 0) ? FAKE : 0,
      state = { loaded: 0, fake: 0, all: false },
      draw = () => {
        if (this.#running !== state) return;
        ui.progLoading.value = ui.progSimLoading.value = (state.loaded * paths.length + state.fake) / (paths.length + fakes || 1);
        if (!state.all || state.fake < fakes) return;
        this.hide();
        done();
      },
      tips = LT(100166).split('|'),
      simple = mapActType === InsMapType.IMT_JuQing;
    this.#running = state;
    ui.imgLoadingBg.visible = Boolean(showLoad);
    ui.imgLoadingFg.skin = `newloading${1 + Math.floor(Math.random() * PICTURES)}.jpg`;
    ui.labGameTips.text = tips[Math.floor(Math.random() * tips.length)] ?? '';
    ui.progSimLoading.visible = simple;
    ui.progLoading.visible = ui.labGameTips.visible = ui.imgLoadingFg.visible = !simple;
    ui.boxPVP.visible = balanceMode === 1;
    ui.btnCancel.visible = Lev >= GlobalID.getVal(CANCEL_LEVEL);
    if (GlobalRef.s_Combat) GlobalRef.s_Combat.hideWLoading = true;
    if (fakes) clock.tween(state, { fake: fakes }, FAKE_MS, { ease: 'circIn', update: draw });
    this.res.load(
      MODELS,
      paths,
      (loaded) => {
        state.loaded = loaded;
        draw();
      },
      () => {
        state.all = true;
        draw();
      },
    );
  }
  /** Nobody waits for it any more. */
  hide() {
    this.#running = undefined;
    this.ui.imgLoadingBg.visible = false;
    if (GlobalRef.s_Combat) GlobalRef.s_Combat.hideWLoading = false;
  }
}
