// Makes the programs' icons from the window's: furrowmint.ico for Windows, furrowmint.icns for macOS. Each size is drawn anew, because a
// large picture that is made small loses its lines. Both formats are a list of PNG files.
// usage: node icons.mjs TARGET_FOLDER
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { Resvg, initWasm } from "@resvg/resvg-wasm";

const read = file => readFileSync(new URL(file, import.meta.url));
await initWasm(read("node_modules/@resvg/resvg-wasm/index_bg.wasm"));
const drawing = String(read("../assets/drawings/icon.svg"));

const draw = (size, area) => {
  const svg = drawing.replace(/viewBox="[^"]*"/, `viewBox="${area}"`);
  return Buffer.from(new Resvg(svg, { fitTo: { mode: "width", value: size } }).render().asPng());
};

// On Windows, an icon fills its place.
function makeIco(...sizes) {
  const pictures = sizes.map(size => draw(size, "8 8 240 240"));
  let place = 6 + 16 * sizes.length;
  const entries = pictures.map((picture, i) => {
    const side = sizes[i] % 256; // 256 stands there as 0.
    const entry = Buffer.from([side, side, 0, 0, 1, 0, 32, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
    entry.writeUInt32LE(picture.length, 8);
    entry.writeUInt32LE(place, 12);
    place += picture.length;
    return entry;
  });
  return Buffer.concat([Buffer.from([0, 0, 1, 0, sizes.length, 0]), ...entries, ...pictures]);
}

// On macOS, it keeps a tenth of it free on each side.
function makeIcns(sizes) {
  const part = (name, data) => {
    const head = Buffer.from(`${name}size`);
    head.writeUInt32BE(head.length + data.length, 4);
    return Buffer.concat([head, data]);
  };
  return part("icns", Buffer.concat(Object.entries(sizes).map(([name, size]) => part(name, draw(size, "-21 -21 298 298")))));
}

const [, , target] = process.argv;
mkdirSync(target, { recursive: true });
writeFileSync(join(target, "furrowmint.ico"), makeIco(16, 20, 24, 32, 40, 48, 64, 256));
writeFileSync(join(target, "furrowmint.icns"), makeIcns({ ic11: 32, ic12: 64, ic07: 128, ic13: 256, ic08: 256, ic14: 512, ic09: 512, ic10: 1024 }));
