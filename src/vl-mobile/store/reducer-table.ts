export interface AnyAction {
  type: string;
  params?: unknown;
  /** Whose waiting lists it changes, where another worker may use the phone by now. */
  worker?: string;
}

/** What each action type does to a slice; a handler gives a new record and never changes the one it gets. */
type ReducerTable<Slice, Action extends AnyAction> = {
  readonly [Type in Action["type"]]?: (slice: Slice, params: ParamsOf<Extract<Action, { type: Type }>>) => Slice;
};

type ParamsOf<Action> = Action extends { params: infer Params } | { payload: infer Params } | { tasks: infer Params }
  ? Params
  : undefined;

/**
 * The reducer of a slice; an action that the table lacks gives back the very same slice. `key` is where the actions
 * carry their value.
 */
export function tableReducer<Slice, Action extends AnyAction>(
  initial: Slice,
  table: ReducerTable<Slice, Action>,
  key: "params" | "payload" | "tasks" = "params",
) {
  const handlers = new Map(Object.entries(table)) as Map<string, (slice: Slice, params: unknown) => Slice>;
  return (slice: Slice = initial, action: AnyAction): Slice =>
    handlers.get(action.type)?.(slice, (action as Partial<Record<typeof key, unknown>>)[key]) ?? slice;
}
