export interface PlanningState {
  /** Milliseconds since 1970; none before the first session. */
  day: number | null;
  /** The day ("2024-03-05") on which the worker chose it; when another one begins, the choice is over. */
  chosenOn?: string;
}
