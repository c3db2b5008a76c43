/** Data and correction codewords of the sizes 1 to 5. Larger codes are built of several blocks, which no store's address needs. */
const SIZES = [
  [19, 7],
  [34, 10],
  [55, 15],
  [80, 20],
  [108, 26],
];

// Correction level L and mask 0, in the protected form that the standard lists for them.
const FORMAT = 0b111011111000100;

type Modules = (boolean | undefined)[][];

/** The dark modules of the QR code for a text, row by row; null if the text is too long. */
export function qrModules(text: string): boolean[][] | null {
  const bytes = [...new TextEncoder().encode(text)];
  const size = SIZES.findIndex(([dataLength]) => bytes.length + 2 <= dataLength);
  if (size < 0) {
    return null;
  }
  const [dataLength, correctionLength] = SIZES[size];
  const padding = Array.from({ length: dataLength }, (_, index) => (index % 2 === 0 ? 0xec : 0x11));
  const data = [...withHeader(bytes), ...padding].slice(0, dataLength);
  const modules: Modules = Array.from({ length: 21 + 4 * size }, () => []);
  drawPatterns(modules);
  drawData(modules, [...data, ...correctionOf(data, correctionLength)]);
  return modules as boolean[][];
}

/** Four bits "these are bytes", their number, the bytes, and four bits "that's all". */
function withHeader(bytes: readonly number[]): number[] {
  const shifted = [4, bytes.length, ...bytes, 0];
  return shifted.slice(1).map((byte, index) => ((shifted[index] << 4) | (byte >> 4)) & 0xff);
}

/** From this a reader restores what it can't see. */
export function correctionOf(data: readonly number[], length: number): number[] {
  let divisor = [1];
  for (let i = 0, root = 1; i < length; i++, root = multiply(root, 2)) {
    divisor = [...divisor, 0].map((factor, index) => factor ^ multiply(divisor[index - 1] ?? 0, root));
  }
  return data.reduce((remainder, byte) => {
    const factor = byte ^ remainder[0];
    return [...remainder.slice(1), 0].map((rest, index) => rest ^ multiply(divisor[index + 1], factor));
  }, Array<number>(length).fill(0));
}

/** In the field of 256 elements that QR codes calculate in. */
function multiply(a: number, b: number): number {
  let product = 0;
  for (let bit = 7; bit >= 0; bit--) {
    product = (product << 1) ^ (product >> 7 ? 0x11d : 0) ^ ((b >> bit) & 1 ? a : 0);
  }
  return product;
}

/** What helps a reader to find its way. */
function drawPatterns(modules: Modules): void {
  const last = modules.length - 1;
  for (let i = 0; i <= last; i++) {
    modules[6][i] = modules[i][6] = i % 2 === 0;
  }
  if (last > 20) {
    drawSquares(modules, last - 6, last - 6, [true, false, true]);
  }
  for (const [x, y] of [
    [3, 3],
    [last - 3, 3],
    [3, last - 3],
  ]) {
    drawSquares(modules, x, y, [true, true, false, true, false]);
  }
  for (let i = 0; i < 15; i++) {
    const isDark = ((FORMAT >> i) & 1) === 1;
    // Twice, around the corner at the top left and beside the two others; the timing pattern is left out.
    const near = i < 6 ? i : i < 8 ? i + 1 : i === 8 ? 7 : 14 - i;
    if (i < 8) {
      modules[near][8] = modules[8][last - i] = isDark;
    } else {
      modules[8][near] = modules[last - 14 + i][8] = isDark;
    }
  }
  modules[last - 7][8] = true;
}

/** Squares around a centre, from the inside to the outside. */
function drawSquares(modules: Modules, x: number, y: number, isDark: readonly boolean[]): void {
  const radius = isDark.length - 1;
  for (let dy = -radius; dy <= radius; dy++) {
    for (let dx = -radius; dx <= radius; dx++) {
      if (modules[y + dy] && x + dx >= 0 && x + dx < modules.length) {
        modules[y + dy][x + dx] = isDark[Math.max(Math.abs(dx), Math.abs(dy))];
      }
    }
  }
}

/** Fills the free places in pairs of columns from right to left, up and down in turn. */
function drawData(modules: Modules, codewords: readonly number[]): void {
  const last = modules.length - 1;
  const bits = codewords.flatMap(codeword => [7, 6, 5, 4, 3, 2, 1, 0].map(bit => (codeword >> bit) & 1));
  let isUpward = true;
  for (let right = last; right > 0; right -= 2) {
    // The column of the timing pattern belongs to no pair.
    right -= Number(right === 6);
    for (let step = 0; step <= last; step++) {
      const y = isUpward ? last - step : step;
      for (const x of [right, right - 1]) {
        modules[y][x] ??= ((bits.shift() ?? 0) ^ ((x + y + 1) & 1)) === 1;
      }
    }
    isUpward = !isUpward;
  }
}
