// Gathers under which terms the libraries stand that come with the game, and the texts that they bring.
// usage: node licences.mjs PROJECT_ASSETS_JSON TARGET_FOLDER
import { copyFileSync, readFileSync, readdirSync, writeFileSync } from "node:fs";
import { extname, join } from "node:path";

const [assets, target] = process.argv.slice(2);
const { libraries, packageFolders } = JSON.parse(readFileSync(assets, "utf8"));
const [packages] = Object.keys(packageFolders);

const lines = Object.entries(libraries).filter(([, library]) => library.type === "package").map(([name, library]) => {
  const folder = join(packages, library.path);
  for (const text of library.files.filter(file => /^(licen[sc]e|third-?party-?notices)(\.\w+)?$/i.test(file)))
    copyFileSync(join(folder, text), join(target, `${name.split("/")[0]}-${text.slice(0, text.length - extname(text).length).toLowerCase()}.txt`));

  const about = readFileSync(join(folder, readdirSync(folder).find(file => file.endsWith(".nuspec"))), "utf8");
  const read = tag => about.match(new RegExp(`<${tag}[^>]*>([^<]*)<`))?.[1].trim() ?? "";
  return [name.replace("/", " "), read("license"), read("copyright") || read("authors"), read("licenseUrl") || read("projectUrl")].join("; ");
});
writeFileSync(join(target, "libraries.txt"), `${lines.join("\n")}\n`);
