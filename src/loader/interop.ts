/**
 * Reads a module's exports as a default value or as a namespace, depending on the `__esModule`
 * mark.
 */
interface Exports {
  __esModule?: boolean;
  default?: unknown;
}

export const { assign } = Object;

export function interopDefault(obj: Exports | undefined): unknown {
  return obj?.__esModule ? obj.default : obj;
}

export function interopWildcard(obj: Exports | undefined): unknown {
  return obj?.__esModule ? obj : assign({}, obj, { default: obj });
}
