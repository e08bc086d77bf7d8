// Copies the pictures named in art.json, the fonts, our own drawings and sounds into one folder.
// usage: node copy-art.mjs TARGET_FOLDER, which is empty
import { copyFileSync, existsSync, mkdirSync, readFileSync, readdirSync, statSync, writeFileSync } from "node:fs";
import { basename, dirname, extname, join } from "node:path";
import { fileURLToPath } from "node:url";

const here = dirname(fileURLToPath(import.meta.url));
const target = process.argv[2];
const pictures = join(here, "node_modules/@lobehub/fluent-emoji-3d/assets");
const fonts = {
  "LilitaOne.ttf": "lilita-one/400Regular/LilitaOne_400Regular.ttf",
  "Fredoka.ttf": "fredoka/500Medium/Fredoka_500Medium.ttf",
  "FredokaBold.ttf": "fredoka/700Bold/Fredoka_700Bold.ttf",
  // Draws the letters that the others lack: most of Europe's and Vietnam's, Greek, Cyrillic and Japanese ones.
  "Spare.ttf": "m-plus-rounded-1c/900Black/MPLUSRounded1c_900Black.ttf",
};

/**
 * The set names its files by code points; the sign that asks for a coloured picture is sometimes left out. One of our own drawings
 * is called by its name.
 */
function findPicture(sign) {
  const codes = [...sign].map(character => character.codePointAt(0).toString(16).padStart(4, "0"));
  const names = [codes, codes.filter(code => code !== "fe0f"), [...codes, "fe0f"]].map(parts => `${parts.join("-")}.webp`);
  return [...names.map(name => join(pictures, name)), join(here, "drawings", `${sign}.svg`)].find(existsSync);
}

for (const folder of ["pictures", "drawings", "fonts"])
  mkdirSync(join(target, folder), { recursive: true });

/** A file, or a folder with all that is in it. For the Node.js 12 of Ubuntu 22.04, which lacks cpSync. */
function copy(from, to) {
  if (statSync(from).isDirectory()) {
    for (const name of readdirSync(from))
      copy(join(from, name), join(to, name));
    return;
  }
  mkdirSync(dirname(to), { recursive: true });
  copyFileSync(from, to);
}

const embed = (sign, size, x, y) => `<image x="${x}" y="${y}" width="${size}" height="${size}" `
  + `xlink:href="data:image/webp;base64,${readFileSync(findPicture(sign)).toString("base64")}"/>`;

/** One picture of several parts. */
const draw = parts => `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="256" height="256" `
  + `viewBox="0 0 256 256">${parts.join("")}</svg>`;

/** The sizes and places of two or three things in one picture. The last ones stand in front. */
const heaps = { 2: [[160, 0, 24], [160, 96, 72]], 3: [[146, 55, 0], [146, 0, 104], [146, 110, 104]] };

// A feature has a list of its own, such as art/dice.json. "🧺 🧺" is a picture of two baskets.
const lists = ["art.json", ...(existsSync(join(here, "art")) ? readdirSync(join(here, "art")).map(name => `art/${name}`) : [])];
const namedIn = {}, mistakes = [];
for (const list of lists)
  for (const group of Object.values(JSON.parse(readFileSync(join(here, list), "utf8"))))
    for (const [name, sign] of Object.entries(group)) {
      const things = sign.split(" "), file = findPicture(things[0]);
      if (!file) mistakes.push(`${list}: error : no such picture in the set: ${name} (${sign})`);
      else if (namedIn[name]) mistakes.push(`${list}: error : ${namedIn[name]} has a picture "${name}" already`);
      else if (things.length > 1)
        writeFileSync(join(target, "drawings", `${name}.svg`), draw(heaps[things.length].map((place, i) => embed(things[i], ...place))));
      else copy(file, join(target, extname(file) === ".svg" ? "drawings" : "pictures", name + extname(file)));
      namedIn[name] = list;
    }
if (mistakes.length) {
  console.error(mistakes.join("\n"));
  process.exit(1);
}

for (const [name, file] of Object.entries(fonts))
  copy(join(here, "node_modules/@expo-google-fonts", file), join(target, "fonts", name));

for (const folder of ["drawings", "sounds"])
  copy(join(here, folder), join(target, folder));

/** A share of one colour, the rest of another; both as #rrggbb. */
function mix(color, other, share) {
  const parts = [1, 3, 5].map(at => [color, other].map(each => parseInt(each.slice(at, at + 2), 16)));
  return "#" + parts.map(([one, two]) => Math.round(one + (two - one) * share).toString(16).padStart(2, "0")).join("");
}

// Neighbours of one kind are told apart by what they wear: "fox/topHat". Each wears it as far down as their ears need.
const { wearers, clothes } = JSON.parse(readFileSync(join(here, "clothes.json"), "utf8"));
const { faces } = JSON.parse(readFileSync(join(here, "art.json"), "utf8"));
for (const [wearer, down] of Object.entries(wearers)) {
  mkdirSync(join(target, "drawings", wearer));
  for (const [name, { sign, size, x, y }] of Object.entries(clothes))
    writeFileSync(join(target, "drawings", wearer, `${name}.svg`), draw([embed(faces[wearer], 226, 15, 30), embed(sign, size, x, y + down)]));
}

/** Main, light, deep and dark. */
const findShades = main => [main, mix(main, "#ffffff", 0.34), mix(main, "#1c1040", 0.5), mix(main, "#1c1040", 0.18)];

// Each event has the same ribbon, sticker, bar and page in its own colour: "ribbonDice", "stickerDice". The colours of the game itself
// are only for some of them, with shades of their own.
for (const [name, dye] of Object.entries(JSON.parse(readFileSync(join(here, "dyes.json"), "utf8"))))
  for (const file of readdirSync(join(here, "dyed"))) {
    const thing = basename(file, ".svg");
    const shades = typeof dye === "string" ? findShades(dye) : dye[thing];
    if (!shades) continue;

    const [main, light, deep, dark] = shades, dyes = { main, light, deep, dark };
    const drawing = readFileSync(join(here, "dyed", file), "utf8").replace(/\{(\w+)\}/g, (_, shade) => dyes[shade]);
    writeFileSync(join(target, "drawings", `${thing}${name.slice(0, 1).toUpperCase()}${name.slice(1)}.svg`), drawing);
  }
