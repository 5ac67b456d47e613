/*
 * Draws chests that open at point thresholds, with a bar of the points so far. The base asks for
 * the player's standing on opening and calls DrawUI and ChkRD when it is told; both reckon from
 * lines(), so list and dot agree on what can be claimed.
 */
import { huodongzi19UI } from '#gen/ui';
import { alongBar, once, Parse2Itm, stepShare } from '#kit';
import { claimLine, HuiGui, ReturnPanel } from './ReturnPanel.ts';

/** Chests for what he does. */
export class ManagerPlayerRegreHY extends ReturnPanel<huodongzi19UI> {
  static getMe = once(() => new ManagerPlayerRegreHY(huodongzi19UI, HuiGui.HuoYue));
  override ChkRD() {
    this.tell(this.lines().some(({ got, can }) => can && !got));
  }
  override DrawUI() {
    const { ui } = this;
    const lines = this.lines();
    const points = this.detail?.value ?? 0;
    const steps = lines.map(({ tpl }) => tpl.param1);
    this.showPicture(ui.imgAD);
    ui.labProRwd.text = String(points);
    // The last row's threshold serves as the maximum, so rows have to come in rising order of
    // param1.
    ui.labMax.text = `/${steps.at(-1) ?? 0}`;
    ui.proRwd.value = stepShare(points, steps);
    ui.listPrevRwd.array = Parse2Itm(lines[0]?.tpl.desc ?? '', '|', ':');
    ui.listRwd.array = lines.map(({ tpl, got, can }) => ({ got, can, goal: tpl.param1, rwds: tpl.rwd, take: () => claimLine(tpl) }));
    alongBar(ui.listRwd, ui.proRwd);
  }
}
