import { Loader } from "./loader";
import { page } from "./page";

page.BVUI = Object.assign(page.BVUI ?? {}, { Loader });
Loader.getCurrentLoader().installModuleFunctions();
