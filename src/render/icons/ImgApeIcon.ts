// Pictures by file name, for code and for scenes.
import { Image } from '../../engine/controls.ts';
import { kinds } from '../../engine/kinds.ts';
import { pictureIn } from '../../logic/loader/ResKind.ts';
import { LoaderTaskFactory, TaskLoader } from '../../logic/loader/TaskLoader.ts';

/** Shows the picture that `resID` names, an icon or a part of the common interface. It loads only while it is on the stage. */
export class ImgApeIcon extends Image {
  #resID = '';
  /** What it needs now, and how it gives up waiting for that. */
  #claim: { path: string; cancel: () => void } | undefined;
  constructor(
    resID = '',
    readonly baseUI = false,
    /** Takes the size of each picture that it shows. */
    public resize2Text = true,
  ) {
    super();
    this.look = 'picture';
    this.resID = resID;
  }
  get resID() {
    return this.#resID;
  }
  set resID(name: string) {
    if (name === this.#resID) return;
    this.#release();
    this.#resID = name;
    this.skin = name === '0' ? '' : pictureIn(this.baseUI ? 'baseUI' : 'icon', name);
    if (this.stage) this.#load();
  }
  /** A record names pictures, too. */
  override set main(name: unknown) {
    if (typeof name === 'string') this.resID = name;
  }
  protected override entered() {
    this.#load();
  }
  protected override exited() {
    this.#release();
  }

  /** Whoever draws gets the picture by itself; only its size is waited for here. */
  #load() {
    if (!this.skin || !this.resize2Text) return;
    const path = this.skin;
    const cancel = LoaderTaskFactory.GetLoader(this.baseUI ? 'uiACBase' : 'icon').RunWithUrl(
      path,
      (picture) => {
        if (!picture || this.skin !== path) return;
        [this.width, this.height] = [picture.width, picture.height];
        this.emit('loaded');
      },
      { owner: this },
    );
    this.#claim = { path, cancel };
  }
  #release() {
    if (!this.#claim) return;
    this.#claim.cancel();
    TaskLoader.DelTaskRefOnce_Url(this, this.#claim.path);
    this.#claim = undefined;
  }
}
/** The same for scenes, which give it a size. */
export class RTImg extends ImgApeIcon {
  constructor(resID = '', baseUI = false, resize2Text = false) {
    super(resID, baseUI, resize2Text);
  }
}
/** Shows heads in their second form. */
export class RTImgs extends RTImg {
  override get resID() {
    return super.resID;
  }
  override set resID(name: string) {
    super.resID = name.replace(/\bhead_/, 'head1_');
  }
}
kinds.control('RTImg', RTImg);
kinds.control('RTImgs', RTImgs);
declare module '#gen/ui' {
  interface Classes {
    RTImg: RTImg;
    RTImgs: RTImgs;
  }
}
