import { Message } from "bv-react-utils/intl";
import type { ComponentType, FunctionComponent, ReactNode } from "react";
import { connect } from "react-redux";
import { withLocation } from "router/router";
import { BackButtonEvent, Header, Page } from "../../components/base-components";
import { type AppointmentProps, mapStateToProps, type RoutedAppointment } from "./appointment-props";

export function AppointmentHeader({ className, children }: { className?: string; children?: ReactNode }) {
  return (
    <Header className={className}>
      <BackButtonEvent href="/planning" />
      <Message id="task.header" as="h1" className="header-title" />
      {children}
    </Header>
  );
}

type BoundProps = RoutedAppointment &
  Omit<AppointmentProps, "event"> &
  Partial<Pick<AppointmentProps, "event">> & { goneAt?: number };

/**
 * Binds a screen to the store and to its address, which names the record. Each address gets a screen of its own, and so
 * does the visit that it leads to when the named one is gone.
 */
export function bindAppointment(Screen: ComponentType<AppointmentProps>) {
  function Appointment({ location, params, event, goneAt, ...props }: BoundProps) {
    // A planning download may have taken the appointment away, and old links name some that are no more.
    if (!event)
      return (
        <Page>
          <AppointmentHeader />
        </Page>
      );
    return <Screen key={`${location.pathname}${location.hash} ${goneAt}`} {...props} event={event} />;
  }
  return withLocation(connect(mapStateToProps)(Appointment)) as FunctionComponent<Pick<RoutedAppointment, "params">>;
}
