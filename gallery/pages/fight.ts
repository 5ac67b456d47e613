// A fight between two line-ups, another one for each number: `?fight=7&speed=2`. With `film`, it moves only when `film(100)` is called.
import { clock, combatTimer } from '../../src/engine/clock.ts';
import { stage } from '../../src/render/windows/MgrStage.ts';
import { battlefield } from '../fights.ts';
import { loadLayouts, openScreen } from '../start.ts';

export default async function showFight(_: string, at: URLSearchParams) {
  await loadLayouts();
  const { field, begin } = await battlefield();
  const screen = await openScreen(stage);
  const film = (ms: number) => {
    clock.paused = false;
    for (let t = 0; t < ms; t += 20) clock.step(20);
    clock.paused = true;
    screen.draw();
  };
  combatTimer.scale = Number(at.get('speed')) || 1;
  begin(Number(at.get('fight')) || 1);
  if (at.has('film'))
    screen.frame = () => {
      if (!field.m_Ready2Play || 'film' in window) return;
      clock.paused = true;
      Object.assign(window, { film });
    };
  return screen;
}
