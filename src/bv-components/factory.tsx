import { type ComponentType, PureComponent } from "react";

// biome-ignore lint/suspicious/noExplicitAny: a registered component may take any properties
type AnyComponent = ComponentType<any>;

const components = new Map<string, AnyComponent>();
const wrappers = new Map<string, AnyComponent>();

export function registerComponent(name: string, component: AnyComponent): void {
  components.set(name, component);
}

export function register(componentMap: Record<string, AnyComponent>): void {
  for (const [name, component] of Object.entries(componentMap)) registerComponent(name, component);
}

export function getComponent(name: string): AnyComponent | undefined {
  return components.get(name);
}

/** A component that draws whatever is registered under the name, now or later: always the same one for a name. */
export function FactoryComponent(name: string): AnyComponent {
  const known = wrappers.get(name);
  if (known) return known;
  // biome-ignore lint/correctness/noComponentHookFactories: made once for each name
  class RegisteredComponent extends PureComponent {
    static displayName = `Factory_${name}`;

    override render() {
      const Registered = getComponent(name);
      if (Registered) return <Registered {...this.props} />;
      return <span style={{ color: "red", fontWeight: "bold" }}>{`No such registered component: ${name} !`}</span>;
    }
  }
  wrappers.set(name, RegisteredComponent);
  return RegisteredComponent;
}
