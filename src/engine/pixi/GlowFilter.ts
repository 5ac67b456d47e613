// Light round a picture.
import { Color, defaultFilterVert, Filter, GlProgram, UniformGroup } from 'pixi.js';
import type { Glow } from '../filters.ts';
import { set } from '../set.ts';

/**
 * Sums the alpha of 48 points on four rings, the outermost at the full blur, each ring turned by
 * half a step against the last. Each point counts 1/24, so light is full once half of them are
 * covered. The offset is subtracted because looking back by it moves the light forward. Light is
 * weighted by 1 - own.a, so it shows only where the picture lets it through.
 */
const FRAGMENT = `
in vec2 vTextureCoord;
out vec4 finalColor;
uniform sampler2D uTexture;
uniform highp vec4 uInputSize;
uniform vec4 uInputClamp;
uniform vec3 uColor;
uniform float uBlur;
uniform vec2 uOffset;

void main() {
  vec4 own = texture(uTexture, vTextureCoord);
  float light = 0.0;
  for (int ring = 1; ring <= 4; ring++)
    for (int n = 0; n < 12; n++) {
      float turn = (float(n) + 0.5 * float(ring)) * 0.5236;
      vec2 at = vTextureCoord + (vec2(cos(turn), sin(turn)) * uBlur * float(ring) / 4.0 - uOffset) * uInputSize.zw;
      light += texture(uTexture, clamp(at, uInputClamp.xy, uInputClamp.zw)).a / 24.0;
    }
  finalColor = own + vec4(uColor, 1.0) * min(light, 1.0) * (1.0 - own.a);
}`;

export class GlowFilter extends Filter {
  readonly #uniforms: UniformGroup;
  constructor() {
    const glow = new UniformGroup({
      uColor: { value: new Float32Array(3), type: 'vec3<f32>' },
      uBlur: { value: 0, type: 'f32' },
      uOffset: { value: new Float32Array(2), type: 'vec2<f32>' },
    });
    super({ glProgram: GlProgram.from({ vertex: defaultFilterVert, fragment: FRAGMENT, name: 'glow' }), resources: { glow } });
    this.#uniforms = glow;
  }
  /** `scale` is the size of a stage pixel on the screen. */
  tune({ color, blur, x = 0, y = 0 }: Glow, scale: number) {
    set(this.#uniforms.uniforms, {
      uColor: new Color(color).toRgbArray(),
      uBlur: blur * scale,
      uOffset: [x * scale, y * scale],
    });
    // Room for the light outside the picture, which would otherwise be cut off. It is equal on all
    // sides, so the larger offset counts, whatever its sign: blur 4 and y -3 at scale 2 give 14.
    this.padding = Math.ceil((blur + Math.max(Math.abs(x), Math.abs(y))) * scale);
  }
}
