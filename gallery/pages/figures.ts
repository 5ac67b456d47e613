// Figures of all kinds: who they are, what they do, and what happens to them. A tap has somebody show off.
import { set } from '../../src/engine/set.ts';
import '#stand/rows/index';
import { TblCard, TblChar, TblMonster, TblStatus } from '#gen/tables';
import { combatTimer } from '../../src/engine/clock.ts';
import { Image, Label } from '../../src/engine/controls.ts';
import { Stage } from '../../src/engine/node.ts';
import { MotionConfig } from '../../src/render/figures/MotionConfig.ts';
import type { RoleBase } from '../../src/render/figures/RoleBase.ts';
import { RoleProxy } from '../../src/render/figures/RoleProxy.ts';
import { row, rows } from '../../src/tables/rows.ts';
import { loadFonts, openScreen } from '../start.ts';

/**
 * Sets out rows of figures, each with a caption, on one stage. `showFigures` looks up models in
 * the tables and hands them to `line`, which places a row, makes every figure answer a tap and
 * runs the optional change on it. The rows share the cursor `y`, so they must be called from the
 * top down.
 */
const stage = new Stage();
let y = 10;
type Shown = readonly [words: string, model: string | number | undefined, change?: (figure: RoleBase) => void];

/** Those of a line share the ground. */
function line(height: number, all: readonly Shown[], monsters = false) {
  // Moved before placing, because `y` is the ground the figures stand on and the height lies above
  // it. The five rows stand at 200, 410, 620, 860 and 1280, each followed by 40 for captions.
  y += height;
  const step = 720 / all.length;
  // A lookup that found no record arrives as undefined and becomes model 0 here.
  for (const [n, [text, model = 0, change]] of all.entries()) {
    // The middle of the figure's share: with six in a row the step is 120 and the first stands at
    // 75.
    const x = 15 + step * (n + 0.5);
    const look = { szModel: model };
    const figure = stage.add(set(monsters ? RoleProxy.GetMonRole(look) : RoleProxy.GetPlayerUIRole(look), { x, y, mouseEnabled: true }));
    // Relative to the figure's own origin: half a step to each side and the row's height upwards,
    // so neighbours' areas meet without overlapping.
    figure.hitArea = [-step / 2, -height, step, height];
    figure.tap = () => figure.force(MotionConfig.SHOW);
    const font = { size: 18, style: 'caption', align: 'center', lines: 1 } as const;
    stage.add(set(new Label(), { text, font, x: x - step / 2, y: y + 12, width: step, height: 24 }));
    change?.(figure);
  }
  y += 40;
}
/** Over and over, with a pause. */
const does = (motion: string) => (figure: RoleBase) => {
  const go = () => figure.force(motion);
  combatTimer.loop(1800, figure, go, { key: 'again' });
  // Shows the motion at once, whatever the loop's first delay.
  go();
};
const hero = (name: string) => rows(TblCard).find((card) => card.name === name);

export default async function showFigures() {
  stage.add(set(new Image(), { look: 'sheet', width: 750, height: 1334 }));
  const names = ['典韦', '关羽', '诸葛亮', '貂蝉', '黄忠'];
  line(190, [
    ...names.map((name): Shown => [name, hero(name)?.sceneModel]),
    ...[0, 1].map((n): Shown => [rows(TblMonster)[n]?.name ?? '', rows(TblMonster)[n]?.sceneModel]),
  ]);
  const zhaoYun = hero('赵云')?.sceneModel;
  const { RUN, COMBAT, ATTACK, CAST, SKILL, BEATEN, DIE, SHOW, TIAO_YUE, FAN_GUN, FLOAT1, FLOAT3, XUAN_ZHUAN } = MotionConfig;
  line(
    170,
    [RUN, COMBAT, ATTACK, CAST, SKILL, SHOW].map((motion) => [motion, zhaoYun, does(motion)]),
  );
  line(
    170,
    [BEATEN, DIE, FLOAT1, FLOAT3, TIAO_YUE, FAN_GUN, XUAN_ZHUAN].map((motion) => [motion, zhaoYun, does(motion)]),
  );
  // A status without a record leaves the figure as it is.
  const lies = (status: number) => (figure: RoleBase) => {
    const tpl = row(TblStatus, status)?.[1];
    if (tpl) figure.AddState_Eff(tpl);
  };
  line(200, [
    ['染绿', zhaoYun, (f) => f.dye(1)],
    ['染红', zhaoYun, (f) => f.dye(3)],
    ['石化', zhaoYun, (f) => f.dye(4)],
    ['选中', zhaoYun, (f) => set(f, { chosen: true })],
    ['隐身', zhaoYun, (f) => set(f, { AlphaStay: 0.4 })],
    [
      '转身',
      zhaoYun,
      (f) => {
        f.changeDir(1);
        f.changeTitle(3);
      },
    ],
    ['状态', zhaoYun, lies(3)],
    ['星级', zhaoYun, (f) => f.AddEff_Star('11009_0', true)],
  ]);
  line(380, [
    ['面板中的英雄', hero('关羽')?.uiModel],
    [
      '主公',
      row(TblChar, 20001)?.uiModelC,
      (f) => {
        f.changeTitle(1, true);
        f.scaleX = f.scaleY = 0.8;
      },
    ],
    ['面板中的英雄', hero('孙尚香')?.uiModel],
  ]);
  await loadFonts(JSON.stringify([names, '染绿红石化选中隐身转状态星级面板的英雄主公刀盾兵长枪']));
  return openScreen(stage);
}
