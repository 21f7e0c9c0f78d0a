export interface PlanningState {
  /** Milliseconds since 1970; none before the first session. */
  day: number | null;
}
