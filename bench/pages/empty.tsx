/*
 * Renders a single React input under the id that the opening benchmark waits for.
 */
import { createRoot } from "react-dom/client";

createRoot(document.getElementById("main") as HTMLElement).render(<input id="userLogin" />);
