/*
 * Adds the loader class and a queue of later scripts to the page's `BVUI` object, keeping what
 * that already holds, then installs the page's module functions.
 */
import { LaterScripts } from "./later-scripts";
import { Loader } from "./loader";
import { page } from "./page";

const loader = Loader.getCurrentLoader();
page.BVUI = Object.assign(page.BVUI ?? {}, { Loader, laterScripts: new LaterScripts(loader) });
loader.installModuleFunctions();
