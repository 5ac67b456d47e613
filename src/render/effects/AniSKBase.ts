// The base of all that moves by a skeleton file.
import { clock } from '../../engine/clock.ts';
import { Cutout } from '../../engine/cutout.ts';
import { Node } from '../../engine/node.ts';
import { Skeleton } from '../../engine/skeleton.ts';
import { GResPath } from '../../logic/loader/ResKind.ts';
import { logger } from '../../utils/log/Logger.ts';
import { type Template, TplSkRef } from './TplSkRef.ts';

declare module '../../engine/touch.ts' {
  interface NodeEvents {
    /** A motion that plays once is over: its name. */
    MComp: string;
  }
}

/**
 * Plays one motion of a skeleton file, which it needs only while it is on the stage; back there, it goes on where it was.
 * Its place is that of the skeleton's root. Tells `loaded` and `complete` after each round; a single play ends with
 * `stopped`, and with `MComp` at the end of that frame.
 */
export class AniSKBase extends Node {
  protected readonly kind: 'avatar' | 'effect' = 'avatar';
  #resID = '';
  #motion = 'daiji';
  #loop = true;
  #cycle = 0;
  #paused = false;
  /** When the motion was asked for; a single play that begins late leaves out what is past. */
  #asked = 0;
  /** The motion is still to begin. */
  #due = true;
  /** Where it was when it left the stage. */
  #left = 0;
  /** The file that it holds. */
  #path = '';
  #skeleton: Skeleton | undefined;

  get url() {
    return this.#resID && GResPath(this.kind, this.#resID, `${this.#resID}.sk`);
  }
  get resID() {
    return this.#resID;
  }
  set resID(id: string) {
    if (id === this.#resID) return;
    this.#release();
    this.#resID = id === '0' ? '' : id;
    this.#due = true;
    this.#load();
  }
  get motion() {
    return this.#motion;
  }
  get loop() {
    return this.#loop;
  }
  /** Milliseconds that a round is to take; 0 for as long as the file says. */
  get circleT() {
    return this.#cycle;
  }
  set circleT(ms: number) {
    this.#cycle = ms;
    this.#pace();
  }
  get ExtPause() {
    return this.#paused;
  }
  set ExtPause(paused: boolean) {
    this.#paused = paused;
    if (this.#skeleton) this.#skeleton.paused = paused;
    this.#begin();
  }
  /** No motion runs that will end by itself. */
  get IsMotionEnd() {
    return this.#loop || (!this.#due && this.#skeleton?.motion === undefined);
  }
  /** How far the motion is, in milliseconds of the file. */
  get curFrameT() {
    return this.#skeleton?.time ?? 0;
  }
  /** Length of a motion in milliseconds; 0 while the file is not there, or has none of that name. */
  GetMotionOrigTime(motion: string) {
    return this.#skeleton?.duration(motion) ?? 0;
  }
  /** Plays another motion, or with `force` the same one anew. */
  Change(motion: string, loop: boolean, force = false) {
    if (motion === this.#motion && loop === this.#loop && !force) return;
    [this.#motion, this.#loop, this.#asked, this.#due] = [motion, loop, clock.now, true];
    this.tune();
    this.#begin();
  }
  dispose() {
    this.destroy();
  }
  override destroy() {
    this.#release();
    super.destroy();
  }

  /** Nothing while the file is not there. */
  protected get skeleton() {
    return this.#skeleton;
  }
  /** Takes over what the tables say of this motion. */
  protected tune() {}
  /** A single play is over, or can never begin. */
  protected ended() {
    this.emit('MComp', this.#motion);
  }
  protected override entered() {
    clock.later(this, this.#check);
  }
  protected override exited() {
    clock.later(this, this.#check);
  }

  /** Only at the end of the frame: who is moved to another parent keeps its file. */
  #check = () => (this.stage ? this.#load() : this.#release());
  #load() {
    const { url } = this;
    if (!url || !this.stage || this.#path) return;
    this.#path = url;
    TplSkRef.checkAddRef(url, this, (template) => this.#arrived(template));
  }
  #release() {
    if (this.#path) TplSkRef.checkDelRef(this.#path, this);
    this.#path = '';
    this.#left = this.#skeleton?.time ?? 0;
    this.#skeleton?.destroy();
    this.#skeleton = undefined;
  }
  #arrived(template: Template | undefined) {
    if (!template) {
      if (!this.#loop) this.ended(); // somebody may wait for that
      return;
    }
    const skeleton = new Skeleton(template.armature, () => new Cutout(template));
    this.#skeleton = this.add(skeleton);
    skeleton.paused = this.#paused;
    skeleton.on('complete', () => this.emit('complete'));
    skeleton.on('stopped', () => this.#over());
    if (this.#due) this.#begin();
    else this.#play(this.#left);
    this.emit('loaded');
  }
  #begin() {
    if (!this.#skeleton || !this.#due || this.#paused) return;
    this.#due = false;
    this.#play(this.#loop ? 0 : clock.now - this.#asked);
  }
  #play(from: number) {
    const { resID, motion, loop } = this;
    const skeleton = this.#skeleton;
    if (skeleton?.motions.includes(motion)) {
      this.#pace();
      return skeleton.play(motion, { loop, from });
    }
    logger.error(`未查找到动作 ： ${resID} Motion ： ${motion}`);
    if (!loop) this.#over(); // somebody may wait for that
  }
  #over() {
    clock.later(this, () => this.ended(), 'ended');
    this.emit('stopped');
  }
  #pace() {
    if (this.#skeleton) this.#skeleton.rate = this.#cycle ? (this.GetMotionOrigTime(this.#motion) || 100) / this.#cycle : 1;
  }
}
