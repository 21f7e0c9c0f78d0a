import type { ReactNode } from "react";

/** One state of a widget under a line that says which. */
export function Sample({ title, id, children }: { title: string; id?: string; children: ReactNode }) {
  return (
    <section className="gallery-sample" id={id}>
      <h3>{title}</h3>
      {children}
    </section>
  );
}
