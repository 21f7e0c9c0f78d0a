import { logError } from "./page";

export const JS_TYPE = "js";
export const CSS_TYPE = "css";
export const JS_EXT = `.${JS_TYPE}`;
export const CSS_EXT = `.${CSS_TYPE}`;
export const LANG_EXT = ".props";
export const MIN_EXT = "-min";
export const MIN_EXT1 = ".min";

/** The full name of a module that another module may name relatively ("./svg-icon", "../svg-icon"). */
export function normalizeModuleName(moduleName: string, fromModule?: string): string {
  if (!moduleName.startsWith(".")) return moduleName;
  if (!fromModule) {
    logError(`cannot use leading dot in module name without root: ${moduleName}`);
    return moduleName;
  }
  const parts = fromModule.split("/").slice(0, -1);
  for (const part of moduleName.split("/")) {
    if (part === "..") parts.pop();
    else if (part !== ".") parts.push(part);
  }
  return parts.join("/");
}

export function mergeDependencies(deps1: string[], deps2: string[]): string[] {
  return [...new Set([...deps1, ...deps2])];
}

export function typeOfName(name: string): string {
  return name.endsWith(CSS_EXT) ? CSS_TYPE : JS_TYPE;
}

export function extension(path: string): string {
  return /\.[^./]*$/.exec(path)?.[0] ?? "";
}

export function withoutExtension(path: string): string {
  return path.slice(0, path.length - extension(path).length);
}

export function removeMinExt(path: string): string {
  return path.endsWith(MIN_EXT) || path.endsWith(MIN_EXT1) ? path.slice(0, -MIN_EXT.length) : path;
}

/** The path of a file that belongs to the module file `path` and lies in a folder beside it. */
export function siblingPath(path: string, folder: string, ending: string): string {
  const parent = path.slice(0, path.lastIndexOf("/") + 1);
  return `${parent}${folder}/${removeMinExt(withoutExtension(path.slice(parent.length)))}${ending}`;
}

export function computeModulePath(name: string, type: string): string {
  return name.endsWith(`.${type}`) ? name : `${name}.${type}`;
}

/** "language/text.props" in French is the file "language/text_fr.props", followed by the suffix. */
export function computeLangPath(name: string, lang: string, suffix: string): string {
  return `${name.slice(0, -LANG_EXT.length)}_${lang}${LANG_EXT}${suffix}`;
}

export function getLanguageModule(moduleName: string, lang: string): string {
  return `lang/${moduleName}${lang && `_${lang}`}`;
}
