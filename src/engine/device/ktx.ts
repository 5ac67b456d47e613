// Unpacks compressed pictures, which only the graphics card can read.
import { set } from '../set.ts';

const MARK = [0xab, 0x4b, 0x54, 0x58, 0x20, 0x31, 0x31, 0xbb];
const HEAD = 64;
/**
 * Needs no buffer of corners: vertices 0, 1 and 2 land on (-1, -1), (3, -1) and (-1, 3), one
 * triangle that covers the whole canvas. `at.y` is turned round only after the position is set, so
 * the first row of the picture comes out on top.
 */
const CORNERS = `#version 300 es
out vec2 at;
void main() {
  at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
  gl_Position = vec4(at * 2.0 - 1.0, 0, 1);
  at.y = 1.0 - at.y;
}`;
/**
 * A canvas expects colours already multiplied by their alpha; without that, half-clear edges would
 * come out too bright.
 */
const COLOURS = `#version 300 es
precision mediump float;
in vec2 at;
uniform sampler2D picture;
out vec4 colour;
void main() {
  colour = texture(picture, at);
  colour.rgb *= colour.a;
}`;

const isKtx = (file: Uint8Array) => MARK.every((byte, i) => file[i] === byte);

export async function unpack(file: Uint8Array): Promise<ImageBitmap> {
  if (!isKtx(file)) throw new Error('no picture');
  const words = new DataView(file.buffer, file.byteOffset);
  const word = (at: number) => words.getUint32(at, true);
  const [format, width, height, notes] = [word(28), word(36), word(40), word(60)];
  // The length of the data stands in the four bytes before it: with 32 bytes of notes, it is read
  // at 96 and the data starts at 100.
  const start = HEAD + notes;
  const canvas = set(document.createElement('canvas'), { width, height });
  const gl = canvas.getContext('webgl2');
  if (!gl) throw new Error('no graphics card to unpack it');
  for (const kind of ['astc', 'etc']) gl.getExtension(`WEBGL_compressed_texture_${kind}`);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  gl.compressedTexImage2D(gl.TEXTURE_2D, 0, format, width, height, 0, file.subarray(start + 4, start + 4 + word(start)));
  // Only level 0 is filled, and the default filter for shrinking would need the smaller levels too
  // and draw black.
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.NEAREST);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, gl.NEAREST);
  const program = gl.createProgram();
  for (const [kind, source] of [
    [gl.VERTEX_SHADER, CORNERS],
    [gl.FRAGMENT_SHADER, COLOURS],
  ] as const) {
    const shader = gl.createShader(kind)!;
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  gl.useProgram(program);
  gl.drawArrays(gl.TRIANGLES, 0, 3);
  // Asked before the context is given up, since losing it raises an error of its own.
  const fault = gl.getError();
  const picture = await createImageBitmap(canvas);
  gl.getExtension('WEBGL_lose_context')?.loseContext(); // a page may have few of them
  if (fault) throw new Error('compressed in a way that this device does not know');
  return picture;
}
