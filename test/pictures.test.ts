// The pictures of a company: each is asked for where it lies, and seen.
import { Canvas, createCanvas } from '@napi-rs/canvas';
import { expect, test } from 'vitest';
import * as declared from '#gen/tables';
import { EntityCardMgr, GlobalRef, row, rows, stage, stageMgr } from '#kit';
import { pictureOf, SHOWS } from '../art/picture.ts';
import { isFile } from '../art/recipe.ts';
import { Image } from '../src/engine/controls.ts';
import type { Brush } from '../src/engine/picture.ts';
import { set } from '../src/engine/set.ts';
import { PanelKRLevRwd } from '../src/features/arenas/tiers/PanelKRLevRwd.ts';
import { Mgr2CityTip } from '../src/features/frontier/cities/Mgr2CityTip.ts';
import { TipHeroFashion } from '../src/features/heroes/skins/TipHeroFashion.ts';
import { LayACPreview } from '../src/features/home/preview/LayACPreview.ts';
import { LayOneKeyPlant } from '../src/features/quests/farm/LayOneKeyPlant.ts';
import { GameArguments } from '../src/frame/GameArguments.ts';
import { StartorView } from '../src/logic/startor/StartorView.ts';
import type { PictureKind } from '../src/tables/kinds.ts';
import type { RowClass } from '../src/tables/rows.ts';
import { tables } from '../src/tables/TableParser.ts';
import { comer, letIn } from './game.ts';
import { seen, views } from './views.ts';

/** No screen shows them. */
const UNSEEN = 'TblBossWorld-headId TplRewardBoss-head TblEquip-bigIcon TblFarmRwd-icon TblFarmSeed-quaName TplIndulgence-backImg';
/** These stand where only some moments of the game lead: a great skill, a new level, a robot, a blessing, an offer to who has come back, the pass
 *  of heroes on a young server. */
const RARE =
  'TblCard-skillPort TblMonster-skillPort TplFuncOpen-enableImg TplLadderRot-head TplTeamArenaRobot-head TplEscortBuff-buffRes TplHExpdBuff-icon ' +
  'TblStatus-bigIcon TblFarmSeed-icon1 TplPlayerRegression-btnRes TplPlayerRegression-picRes TplWechatShare-btnRes TplWeekPass-pic TblReward-heroBg';
/** Gives each column that names pictures one of its own; returns where they lie. */
function name() {
  // From the name of each column, such as TblCard-skillPort, to the folder of its pictures.
  const places = new Map<string, string>();
  for (const [row, { fields }] of Object.entries<RowClass<object, unknown>>(declared))
    for (const [field, kind] of Object.entries(fields) as [string, PictureKind<unknown>][]) {
      // Only kinds that have a folder name pictures.
      if (!('folder' in kind)) continue;
      // Taken out before it is replaced below: the new one calls it, and would otherwise call
      // itself.
      const { read } = kind;
      const own = `${row}-${field}`;
      // A kind may give one path or a list; the first will do. Everything after the last stroke is
      // cut off, which leaves the folder with its stroke.
      places.set(own, ([read(own, () => '')].flat()[0] as string).replace(/[^/]*$/, ''));
      // Whatever the cell says, the column's own name is read instead, so a file that is asked for
      // tells which column it came from.
      Object.assign(kind, { read: (_: string, cell: () => string) => read(own, cell) });
    }
  // Setting keys that are there already adds nothing to the map, so the loop ends.
  for (const [table, source] of tables) tables.set(table, { ...source }); // what was read already is read anew
  return places;
}

test('each picture that a row names is asked for in its folder', () => {
  // Must come before the client, which would otherwise read rows with their real pictures.
  const places = name();
  const client = comer();
  letIn(client);
  // A hero who has a row of features; the window of skins below is opened for him.
  const dressed = EntityCardMgr.getMe().Cards.find(({ Sign }) => row(declared.TplCardFeature, { sign: Sign }))!;
  const asked = new Set<string | undefined>();
  const look = () => {
    // Nodes without a picture add undefined, which the checks below leave out.
    for (const node of seen(stage)) asked.add(pictureOf(node)?.file);
  };
  for (const _ of views(client)) look();
  for (const open of [
    () => TipHeroFashion.getMe().open({ card: dressed }),
    () => client.tap(TipHeroFashion.getMe().ui.listSkins.cell(1)),
    () => Mgr2CityTip.getMe().TurnOn(),
    () => PanelKRLevRwd.getMe().TurnOn(),
    () => LayACPreview.getMe().TurnOn(),
    () => LayOneKeyPlant.getMe().open({ plans: false }),
    () => GlobalRef.m_StoryMap.open(rows(declared.TplStoryBase)[0]!),
    () => GlobalRef.s_ShopMgr.OpenType(1, 3),
    () => stageMgr.CloseFloats(),
    () => client.tap(GlobalRef.s_HDEntry.ui.btnActPanel),
    () => client.tap(GlobalRef.s_FunEntry.ui.btnAutoHuting),
  ]) {
    // The order matters: the second entry taps a cell in the window that the first has opened.
    open();
    client.settle();
    // A second more, for pictures that come only after a while.
    client.step(1000);
    look();
  }
  // A column is lacking if no file was asked for that both lies in its folder and bears its name.
  const lacking = [...places].filter(([own, folder]) => ![...asked].some((file) => file?.startsWith(folder) && file.includes(own)));
  // Compared both ways: a column that is newly lacking fails, and so does one of the two lists
  // that is seen after all and has to be struck out there.
  expect(lacking.map(([own]) => own).toSorted()).toEqual(`${UNSEEN} ${RARE}`.split(' ').toSorted());
  expect([...asked].filter((file) => file && !isFile(file))).toEqual([]);
});

test('a publisher has his own background and rights before the login', () => {
  // Set before the view is made and dressed. The two pictures are given as bare names and are
  // looked for in different folders.
  Object.assign(GameArguments.args, { showRights: '1', rights: 'x.png', loginBg: 'y.jpg' });
  const view = new StartorView();
  view.dress();
  expect([view.ui.imgBg, view.ui.imgRights].map((image) => pictureOf(image)?.file)).toEqual(['ui/common/y.jpg', 'ui/denglu/x.png']);
});

test.each([...SHOWS, '', 'ring', 'words', 'seal'])('what the host delivers is seen where a control looks like "%s"', (look) => {
  // The canvas stands in for the browser's class, which Node does not have.
  Object.assign(globalThis, { ImageBitmap: Canvas });
  const [side, magenta] = [300, [255, 0, 255]];
  const file = createCanvas(side, side);
  const pen = file.getContext('2d');
  // The list becomes text with commas: rgb(255,0,255).
  pen.fillStyle = `rgb(${magenta})`;
  pen.fillRect(0, 0, side, side);
  const g = createCanvas(side, side).getContext('2d');
  const image = set(new Image(), { look, width: side, height: side, skin: 'ui/common/x.png' });
  pictureOf(image)?.draw(g as unknown as Brush, file as never);
  // Looks at the one pixel in the middle, at 150, 150, and leaves out its alpha. A look may change
  // the edges, but has to let the picture through here.
  expect([...g.getImageData(side / 2, side / 2, 1, 1).data.slice(0, 3)]).toEqual(magenta);
});
