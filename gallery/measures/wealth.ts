// One hero of many puts on the best of much gear: what the client does in a frame, without the server's own work.
import { TblEquip } from '#gen/tables';
import { everything } from '#stand/everything';
import { link } from '#stand/link';
import '#stand/rows/index';
import { supply } from '#stand/seasoned';
import messageFile from '../../gen/messages.json?url';
import '../../src/features/index.ts';
import { clock } from '../../src/engine/clock.ts';
import { Finger } from '../../src/engine/finger.ts';
import { GlobalRef, makeAll } from '../../src/frame/GlobalRef.ts';
import { LogicMgr } from '../../src/logic/LogicMgr.ts';
import { Codec } from '../../src/net/codec.ts';
import { net } from '../../src/net/net.ts';
import { layers, setState } from '../../src/render/windows/MgrStage.ts';
import { rows } from '../../src/tables/rows.ts';
import type { Bench, Rows } from '../bench.ts';
import { loadJson } from '../start.ts';

const HEROES = 800;
const PIECES = 1800;
const FRAME = 1000 / 60;
const FRAMES = 30;

export default async function* ({ stage, screen, timed }: Bench): Rows {
  // All stand modules of the features are loaded and waited for before `link` joins client and
  // server.
  await Promise.all(Object.values(import.meta.glob('../../src/features/*/*/*.stand.ts')).map((load) => load()));
  net.codec = new Codec((await loadJson(messageFile)) as string[]);
  const { player, enter, push, deliver } = link(everything);
  supply(player);
  // A copy, because the loop below pushes onto `player.heroes` itself; with the live array the
  // length in the remainder would grow along.
  const known = [...player.heroes];
  // The known heroes are repeated until there are 800. Each copy gets an id of its own, 1e6 + n,
  // since the gear is later looked up by that id.
  for (let n = known.length; n < HEROES; n++) player.heroes.push({ ...known[n % known.length]!, cardonlyid: 1e6 + n });
  const kinds = rows(TblEquip);
  for (let n = 0; n < PIECES; n++) player.bag.lay({ i64ItemID: BigInt(n + 1), dwBaseID: kinds[n % kinds.length]!.id, dwCount: 1 });
  LogicMgr.getMe();
  makeAll();
  enter();
  push('2.47');
  setState('normal');

  // Kept for two uses: the wrapper below calls it, and the last line puts it back, as `net` is
  // shared.
  const { receive } = net;
  let heard = 0;
  // Adds up what the client spends on reading messages. The rest of `deliver` is not timed, so the
  // server's work stays out of the sum.
  net.receive = (cmd, bytes) => {
    heard += timed(() => receive(cmd, bytes));
  };
  const frame = () => {
    heard = 0;
    deliver();
    // `heard` is read before the clock steps. A message that arrives during the step is already
    // inside that timed part and is not counted twice.
    return (
      heard +
      timed(() => {
        clock.step(FRAME);
        screen.draw();
      })
    );
  };
  const frames = () => Math.max(...Array.from({ length: FRAMES }, frame));
  stage.removeAll();
  stage.add(layers.float);
  const { cardonlyid: hero } = known[0]!;
  GlobalRef.MgrHeroLay?.OpenCardTabByOid(hero, 0);
  // These frames are thrown away: they let the opened screen settle, so that the later ones
  // measure the tap on the button.
  frames();
  const { btnEquip } = GlobalRef.HeroBase!.ui;
  const finger = new Finger(stage);
  finger.down(...btnEquip.toStage(btnEquip.width / 2, btnEquip.height / 2));
  finger.up();
  const slowest = frames();
  // Without this check a tap that does nothing would pass as a very fast one.
  if (!GlobalRef.s_CEquipMgr?.GetHeroEquips(hero)?.length) throw new Error('he has put on nothing');
  yield [`gear for one of ${HEROES} heroes, slowest frame`, slowest, 150];
  stage.removeAll();
  net.receive = receive;
}
