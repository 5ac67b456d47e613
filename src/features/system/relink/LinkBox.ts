import type { diaoxianUI } from '#gen/ui';
import { layers, MgrCmn, Shield } from '#kit';

/** Stands above everything. What lies below would ask a server that does not hear. */
export class LinkBox extends MgrCmn<diaoxianUI> {
  override cfg = { uiStage: layers.alert, strict4Close: true };
  protected override cameOnStage() {
    super.cameOnStage();
    const { parent } = this.view ?? {};
    if (!this.view || !parent) return;
    const shield = parent.add(new Shield(), parent.children.indexOf(this.view));
    shield.hint.visible = false;
    this.ending(() => shield.destroy());
  }
}
