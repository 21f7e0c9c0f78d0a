import "bv-components/css/skin.css";
import "vl-mobile/css/global.css";
import "vl-mobile/css/vlmobile.css";
import "vl-mobile/css/signature-component.css";
import { createRoot } from "react-dom/client";

createRoot(document.getElementById("main") as HTMLElement).render(<div>Velmora Mobile</div>);
