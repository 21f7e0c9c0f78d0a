interface LayerName {
  url: string;
  layer: string;
  appkey: string;
  apptoken: string;
}

type VersionAnswer = { result?: { version?: unknown } } | null;

/**
 * Asks the maker's map service for a layer's current version; the answer is empty when there is none.
 * The service answers with a script that calls a global function, and in no other way.
 */
export function askLayerVersion({ url, layer, appkey, apptoken }: LayerName, onAnswer: (version: string) => void) {
  const callbacks = globalThis as unknown as Record<string, ((answer: VersionAnswer) => void) | undefined>;
  const name = `callback${Math.round(Math.random() * 1000001)}`;
  const script = document.createElement("script");
  const finish = (version: unknown) => {
    if (!callbacks[name]) return;
    delete callbacks[name];
    script.remove();
    onAnswer(String(version ?? ""));
  };
  callbacks[name] = (answer) => finish(answer?.result?.version);
  // A script that did not call is no answer either.
  script.onload = script.onerror = () => finish("");
  const service = url.replace("/wmts", "/api/lbs/layer/json");
  script.src = `${service}?name=${layer}&appkey=${appkey}&apptoken=${apptoken}&callback=${name}`;
  document.head.append(script);
}
