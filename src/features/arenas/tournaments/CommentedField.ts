// Where the fights of a tournament are seen again, with what players say about them.
import { FProcMgr } from '#kit';
import type { MgrBarrage } from './MgrBarrage.ts';

interface Tournament {
  readonly comments: MgrBarrage | undefined;
  readonly hideBarrage: boolean;
  TurnOn(): boolean;
}
export class CommentedField extends FProcMgr {
  constructor(
    type: number,
    readonly of: Tournament,
  ) {
    super(type, { back: () => of });
  }
  override Opened() {
    super.Opened();
    this.of.comments?.ShowByOrder(this, !this.of.hideBarrage);
  }
  override Closed() {
    super.Closed();
    this.of.comments?.ShowByOrder(this, false);
  }
}
