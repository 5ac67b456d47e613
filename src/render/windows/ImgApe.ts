// The stand-in for a view until its pictures are in.
import { chilunjiazaiUI } from '#gen/ui';
import { clock } from '../../engine/clock.ts';
import { layouts } from '../../engine/layout.ts';
import { type Scene, View } from '../../engine/scene.ts';
import { GResPath } from '../../logic/loader/ResKind.ts';
import { LoaderTaskFactory, TaskLoader } from '../../logic/loader/TaskLoader.ts';
import { TweenForYY } from '../effects/TweenForYY.ts';
import { layers } from './MgrStage.ts';

/** Loads shorter than this show no spinner. */
const GRACE = 3000;
/** Milliseconds for a turn of the spinner. */
const TURN = 4000;

function createUI<U extends object>({ name }: Scene<U>) {
  const layout = layouts.scenes[name];
  if (!layout) throw new Error(`no scene "${name}"`);
  return new View<U>(layout);
}

/** Two gears that turn while the player waits, until they are destroyed. */
export function turningGears() {
  const view = createUI(chilunjiazaiUI);
  TweenForYY.to(view.ui.imgGear1, { rotation: -360 }, TURN, { noBack: true });
  TweenForYY.to(view.ui.imgGear2, { rotation: 360 }, TURN, { noBack: true });
  return view;
}
/** Gears and a percentage above all panels, unseen at first. */
function spinner() {
  const view = layers.tips.add(turningGears());
  view.visible = false;
  clock.once(GRACE, view, () => {
    view.visible = true;
  });
  return view;
}

/** Builds a view when it is first needed, and keeps its atlas loaded while it is in use. */
export class ImgApe<U extends object = object> {
  /** Nothing until it is built. */
  view: View<U> | undefined;
  #waiting: (() => void)[] | undefined;

  constructor(
    readonly scene: Scene<U>,
    /** File name of the view's atlas; empty where its pictures load one by one. */
    readonly atlas = '',
    readonly built?: (view: View) => void,
  ) {}
  get uiLoading() {
    return this.#waiting !== undefined;
  }
  /** The view, if it can be had at once. Otherwise its atlas loads, and `loaded` runs a frame after that. */
  checkLoadRes(loaded: () => void) {
    if (this.view) return this.view;
    if (!this.atlas) return this.#take(createUI(this.scene));
    if (!this.#waiting) this.#load();
    (this.#waiting ??= []).push(loaded);
    return undefined;
  }
  addRef() {
    if (this.atlas) TaskLoader.AddTaskRefOnce_Url(this, GResPath('uiAtlas', this.atlas));
  }
  delRef() {
    if (this.atlas) TaskLoader.DelTaskRefOnce_Url(this, GResPath('uiAtlas', this.atlas));
  }

  #load() {
    const gears = spinner();
    const progress = (part: number) => {
      gears.ui.labProgress.text = `${Math.floor(part * 100)}%`;
    };
    // An atlas that fails must not lock the player out: the view then shows placeholders.
    const resLoaded = () => {
      gears.destroy();
      const view = createUI(this.scene);
      clock.onceInFrames(1, this, () => {
        const waiting = this.#waiting ?? [];
        this.#waiting = undefined;
        this.delRef(); // from here on it counts only while it is open
        this.#take(view);
        for (const loaded of waiting) loaded();
      });
    };
    LoaderTaskFactory.GetLoader('uiAtlas').run(this.atlas, resLoaded, { progress, owner: this });
  }
  #take(view: View<U>) {
    this.view = view;
    this.built?.(view);
    return view;
  }
}
