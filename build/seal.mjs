// Seals an app for macOS, so that its signature covers all files. The compiler signs the program alone, and macOS calls a downloaded
// app with such a signature damaged, and doesn't offer to open it. It isn't a maker's signature: macOS still asks before the first start.
// The format's numbers and places are those of cs_blobs.h and loader.h in Apple's open sources.
// usage: node seal.mjs Furrowmint.app
import { createHash } from "node:crypto";
import { mkdirSync, readFileSync, readdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";

const SEGMENT = 0x19, SIGNATURE = 0x1d, MEMORY_PAGE = 0x4000;
const PARTS = 0xfade0cc0, HASHES = 0, REQUIREMENTS = 2, MAKER = 0x10000;

const contents = join(process.argv[2], "Contents");
const sha256 = data => createHash("sha256").update(data).digest();
const blob = (magic, ...data) => {
  const head = Buffer.alloc(8);
  head.writeUInt32BE(magic);
  head.writeUInt32BE(8 + Buffer.concat(data).length, 4);
  return Buffer.concat([head, ...data]);
};
const numbers = (...values) => Buffer.concat(values.map(value => Buffer.from(value.toString(16).padStart(8, "0"), "hex")));

const about = readFileSync(join(contents, "Info.plist"));
const read = key => String(about).match(new RegExp(`<key>${key}</key><string>([^<]*)<`))[1];
const program = join(contents, "MacOS", read("CFBundleExecutable"));

// All files but the program, which holds the hashes of their list and of Info.plist. The rules are those by which Apple's own signer takes all
// files as they are, also libraries.
const escape = text => text.replace(/&/g, "&amp;").replace(/</g, "&lt;");
const list = folder => readdirSync(join(contents, folder), { withFileTypes: true })
  .flatMap(entry => entry.isDirectory() ? list(join(folder, entry.name)) : [join(folder, entry.name)]);
const files = list("").sort().filter(file => file !== "Info.plist" && join(contents, file) !== program)
  .map(file => `<key>${escape(file)}</key><dict><key>hash2</key><data>${sha256(readFileSync(join(contents, file))).toString("base64")}</data></dict>\n`);
const rules = "<dict><key>^.*</key><true/><key>^Info\\.plist$</key><dict><key>omit</key><true/><key>weight</key><real>10</real></dict></dict>";
const seal = Buffer.from(`<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">
<dict>
<key>files</key><dict/>
<key>files2</key><dict>
${files.join("")}</dict>
<key>rules</key>${rules}
<key>rules2</key>${rules}
</dict>
</plist>
`);
mkdirSync(join(contents, "_CodeSignature"));
writeFileSync(join(contents, "_CodeSignature", "CodeResources"), seal);

// The program's signature takes over what the compiler wrote in its own, and adds the hashes of that list and of what the app says of itself.
const code = readFileSync(program);
const commands = {};
for (let i = 0, at = 32; i < code.readUInt32LE(16); i++, at += code.readUInt32LE(at + 4))
  commands[code.readUInt32LE(at)] = at; // Of the segments, the last one counts: it ends with the signature.

const end = code.readUInt32LE(commands[SIGNATURE] + 8);
const before = code.subarray(end + code.readUInt32BE(end + 16)); // The compiler's own hashes.
const [name, hashes, pageSize] = [before.readUInt32BE(20), before.readUInt32BE(28), 1 << before[39]];
const requirements = blob(0xfade0c01, numbers(0)), maker = blob(0xfade0b01);
const id = Buffer.from(`${read("CFBundleIdentifier")}\0`);
const special = [seal, requirements, about].map(sha256);

// Its new length stands in the program's first page, which is hashed, too.
const hashStart = name + id.length + special.length * 32, firstPart = 12 + 3 * 8;
const size = firstPart + hashStart + hashes * 32 + requirements.length + maker.length;
code.writeUInt32LE(size, commands[SIGNATURE] + 12);
const segment = commands[SEGMENT], segmentSize = BigInt(end + size) - code.readBigUInt64LE(segment + 40);
code.writeBigUInt64LE(segmentSize, segment + 48);
code.writeBigUInt64LE((segmentSize + BigInt(MEMORY_PAGE - 1)) / BigInt(MEMORY_PAGE) * BigInt(MEMORY_PAGE), segment + 32);

const head = Buffer.from(before.subarray(8, name));
head.writeUInt32BE(hashStart, 16 - 8);
head.writeUInt32BE(special.length, 24 - 8);
const pages = Array.from({ length: hashes }, (_, i) => sha256(code.subarray(i * pageSize, Math.min(end, (i + 1) * pageSize))));
const directory = blob(0xfade0c02, head, id, ...special, ...pages);

const places = [firstPart, firstPart + directory.length, firstPart + directory.length + requirements.length];
const index = numbers(3, HASHES, places[0], REQUIREMENTS, places[1], MAKER, places[2]);
writeFileSync(program, Buffer.concat([code.subarray(0, end), blob(PARTS, index, directory, requirements, maker)]));
