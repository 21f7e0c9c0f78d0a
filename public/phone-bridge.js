// A phone's shell serves its own script in place of this one: it sets the global `phoneBridge` (src/phone/bridge.ts).
