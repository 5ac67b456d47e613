// The two great views: heroes before the rising sun, and the light in which prizes and new heroes appear.
import type { Brush } from '../src/engine/picture.ts';
import { C, chance, fade, mix, paint } from './brush.ts';
import { banner, cloud, ridge } from './land.ts';
import { figure } from './limbs.ts';
import type { Subject } from './recipe.ts';

/** Who stands there, from back to front: place and size. */
const HEROES = [
  { id: '赵云', x: -156, y: -6, k: 0.82 },
  { id: '孙尚香', x: 160, y: 0, k: 0.8 },
  { id: '关羽', x: 0, y: 34, k: 1 },
];

export function dawn(g: Brush, w: number, h: number, { id = 'dawn' }: Subject = {}) {
  // One source of numbers serves the ridges and then the cracks in the rock, so a draw added or
  // moved further up changes what comes after it.
  const r = chance(`dawn ${id}`);
  const middle = w / 2;
  // The height at which the rock begins. Ridges, banners, heroes and mist are placed from it, so
  // moving it moves them together.
  const rock = h * 0.62;
  // The clip cuts off what reaches over the sides, such as the rock, which runs from -20 to w +
  // 20. The restore at the end lifts it again for the caller.
  g.save();
  g.beginPath();
  g.rect(0, 0, w, h);
  g.clip();
  const sky = g.createLinearGradient(0, 0, 0, rock + 60);
  sky.addColorStop(0, '#37506a');
  sky.addColorStop(0.32, '#8c8f9a');
  sky.addColorStop(0.62, '#e8b98a');
  sky.addColorStop(1, '#f8e2b4');
  g.fillStyle = sky;
  g.fillRect(0, 0, w, h);
  const sun = h * 0.36;
  const size = w * 0.3;
  // The glow begins inside the sun, at 0.6 of its radius, and ends at 2.1: with w 640 the sun has
  // radius 192 and the glow reaches about 403. The disc is painted over its brightest part.
  const glow = g.createRadialGradient(middle, sun, size * 0.6, middle, sun, size * 2.1);
  glow.addColorStop(0, '#ffd9a0cc');
  glow.addColorStop(1, '#ffd9a000');
  g.fillStyle = glow;
  g.fillRect(0, 0, w, h);
  const disc = g.createLinearGradient(0, sun - size, 0, sun + size);
  disc.addColorStop(0, '#d8452f');
  disc.addColorStop(1, '#f0a060');
  g.beginPath();
  g.arc(middle, sun, size, 0, 7);
  g.fillStyle = disc;
  g.fill();
  // Places are shares of the view, so 0.3 of a width of 640 is 192. The clouds follow the sun in
  // order to pass before it.
  for (const [x, y, k, side] of [
    [0.12, 0.17, 1.3, 1],
    [0.92, 0.24, 1.1, -1],
    [0.3, 0.4, 0.9, 1],
    [0.86, 0.44, 1, -1],
  ] as const)
    cloud(g, w * x, h * y, k, '#fff1d8aa', side);
  // From far to near: each ridge starts lower and is darker and less transparent than the one
  // before, which gives the depth.
  ridge(g, w, rock - h * 0.24, h * 0.17, h * 0.12, '#5f6f84bb', r);
  ridge(g, w, rock - h * 0.14, h * 0.13, h * 0.12, '#4a5a6ccc', r);
  ridge(g, w, rock - h * 0.05, h * 0.09, h * 0.1, '#3c4856dd', r);
  // The banners come before the rock, so that it covers whatever of their poles reaches below its
  // top.
  banner(g, middle - 262, rock + 30, 1.5, '#3f5f86', 1);
  banner(g, middle + 262, rock + 30, 1.5, '#a8382b', -1);
  paint(
    g,
    `M-20 ${h} L-20 ${rock + 84} Q${w * 0.12} ${rock + 36} ${w * 0.24} ${rock + 26} Q${middle} ${rock - 2} ${w * 0.78} ${rock + 24} Q${w * 0.9} ${rock + 34} ${w + 20} ${rock + 92} L${w + 20} ${h}Z`,
    '#3d3531',
    '#251d1a',
    4,
  );
  for (let n = 0; n < 12; n++) {
    const x = r() * w;
    const y = rock + 70 + r() * 90;
    paint(g, `M${x} ${y} L${x + 26} ${y + 40} L${x + 12} ${y + 92}`, null, '#574b45', 3);
  }
  // The order of the list is the order of painting, so the last hero stands in front.
  for (const { id: who, x, y, k } of HEROES) {
    const high = h * 0.3 * k;
    g.save();
    // Moves the origin to the corner of the figure's box: 0.335 is half its width of 0.67, and the
    // box ends at rock + 44 + y. With h 1000, the hero of size 1 is 300 high and ends at 698.
    g.translate(middle + x - high * 0.335, rock + 44 + y - high);
    figure(g, high * 0.67, high, { id: who });
    g.restore();
  }
  // Painted over the feet and the rock, it thickens downwards to solid paper at the foot, so the
  // view passes into a ground of that colour without an edge.
  const mist = g.createLinearGradient(0, rock + 40, 0, h);
  mist.addColorStop(0, fade(C.paper, 0));
  mist.addColorStop(0.28, fade(mix('#f3dcb4', C.paper, 0.5), 0.9));
  mist.addColorStop(1, C.paper);
  g.fillStyle = mist;
  g.fillRect(0, rock + 40, w, h - rock - 40);
  cloud(g, w * 0.16, rock + 168, 1.5, fade(C.earth, 0.4));
  cloud(g, w * 0.9, rock + 140, 1.2, fade(C.earth, 0.35), -1);
  g.restore();
}

/** Golden rays from behind what was won. */
export function glory(g: Brush, w: number, h: number, { id = 'glory' }: Subject = {}) {
  const r = chance(`glory ${id}`);
  const [x, y] = [w / 2, h * 0.42];
  // The diagonal is longer than the way from the centre of the rays to the furthest corner, so no
  // ray ends within the view.
  const far = Math.hypot(w, h);
  g.save();
  g.beginPath();
  g.rect(0, 0, w, h);
  g.clip();
  const night = g.createRadialGradient(x, y, 20, x, y, far * 0.7);
  night.addColorStop(0, '#a8503a');
  night.addColorStop(0.35, '#5f2a26');
  night.addColorStop(1, '#231716');
  g.fillStyle = night;
  g.fillRect(0, 0, w, h);
  const light = g.createRadialGradient(x, y, 0, x, y, far * 0.55);
  light.addColorStop(0, '#ffe2a0aa');
  light.addColorStop(1, '#ffe2a000');
  g.fillStyle = light;
  for (let n = 0; n < 20; n++) {
    const turn = (n / 20) * 2 * Math.PI;
    // Rays are in turn 0.1 and 0.18 radians wide. Their axes lie about 0.31 apart, which leaves
    // dark gaps between them.
    const half = 0.05 + (n % 2) * 0.04;
    g.beginPath();
    g.moveTo(x, y);
    g.lineTo(x + Math.cos(turn - half) * far, y + Math.sin(turn - half) * far);
    g.lineTo(x + Math.cos(turn + half) * far, y + Math.sin(turn + half) * far);
    g.fill();
  }
  for (let n = 0; n < 40; n++) {
    // Half the height of a glint, from 2 up to 7; its half width is 0.3 of that.
    const size = 2 + r() * 5;
    const [sx, sy] = [r() * w, r() * h];
    paint(g, `M${sx} ${sy - size} L${sx + size * 0.3} ${sy} L${sx} ${sy + size} L${sx - size * 0.3} ${sy}Z`, '#ffe9b5bb');
  }
  for (const [cx, cy, k, side] of [
    [0.1, 0.96, 1.5, 1],
    [0.92, 0.93, 1.3, -1],
    [0.5, 0.985, 1.6, 1],
  ] as const)
    cloud(g, w * cx, h * cy, k, '#dba64888', side);
  g.restore();
}
