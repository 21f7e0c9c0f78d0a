/*
 * Builds one complete mobile screen inside a Router, with header, sub-header, content and footer
 * filled with fixed sample data. Its moving parts run through the component state: the header
 * writes searching, search, notice and paint, and the contact icons flip isOffline. Each render
 * reads those values back to choose the header, print the search text, and show or drop the
 * notification and the offline footer. The buttons in the lower content and in the footer are
 * given no handlers here.
 */
import { Component, createRef } from "react";
import { Router } from "router/router";
import {
  ActionButtonsGroup,
  AddButton,
  BackButton,
  Button,
  Content,
  changeAppMainColor,
  DisconnectedFooter,
  FieldDetailsBlock,
  FieldDetailsInfo,
  FieldDetailsInfoAnnounced,
  Footer,
  Header,
  HeaderSubmitIcon,
  IconButton,
  IconButtonMenu,
  IconTextField,
  ListView,
  Notif,
  Page,
  privateModeColor,
  SearchListBar,
  StarGroup,
  SubHeader,
  SVGIconGroup,
  taskTabs,
} from "vl-mobile/components/base-components";

/**
 * Shared by icons in the header and in the footer, so a change of colour or size reaches both.
 * Being a module constant, it also stays the same object from one render to the next.
 */
const white = { color: "#FFFFFF", size: 28 };

/**
 * notice is absent while there is nothing to announce, and holds a text key, not the finished
 * sentence, when there is. paint is null until changeAppMainColor has handed a value to the
 * callback in togglePaint.
 */
type ScreenState = { searching: boolean; search: string; notice?: string; isOffline: boolean; paint: number | null };

/** A whole screen, as the application builds them. */
export class Screen extends Component<object, ScreenState> {
  override state: ScreenState = { searching: false, search: "", isOffline: false, paint: null };
  private readonly menu = createRef<IconButtonMenu>();

  /**
   * Passes the current paint, a callback that stores the next one, and a flag that is true while
   * paint is null or 0. The first tap therefore sends null and true; once a non-zero number has
   * been stored, the next tap sends that number and false. As an arrow function it keeps its this
   * when handed to onClick.
   */
  private readonly togglePaint = () =>
    changeAppMainColor(
      privateModeColor,
      this.state.paint,
      (paint) => this.setState({ paint }),
      !this.state.paint,
      this,
    );

  /**
   * Picks one of two headers by the searching flag. Both report back through setState, so a tap on
   * the magnifier or on the search bar's back button swaps them on the next render.
   */
  private renderHeader() {
    // While searching, the bar replaces the whole header, so the menu and submit icons are
    // unmounted. Going back resets only searching: if onSearch last delivered "boi", search stays
    // "boi" and the content still prints it.
    if (this.state.searching)
      return (
        <SearchListBar
          placeholder="contact.searchPlaceholder"
          onSearch={(search) => this.setState({ search })}
          onBack={() => this.setState({ searching: false })}
        />
      );
    return (
      <Header>
        <BackButton />
        <p className="header-title">Boiler inspection</p>
        <IconButton svgIcon="magnify" svgIconProps={white} onClick={() => this.setState({ searching: true })} />
        <HeaderSubmitIcon icon="send-background" onClick={() => this.setState({ notice: "appli.textOnline" })} />
        <IconButtonMenu ref={this.menu} svgIcon="dots_vertical" svgIconProps={white} onClick={this.togglePaint} />
      </Header>
    );
  }

  /**
   * The function given to Router closes over the values read here, so it shows the state of this
   * render. Closing the notification must set notice to undefined explicitly, because setState
   * merges and would keep the old text if the key were left out. The offline footer stands beside
   * Page, not inside it.
   */
  override render() {
    const { search, notice, isOffline } = this.state;
    return (
      <Router>
        {() => (
          <div className="fade">
            <Page id="sample-page">
              {this.renderHeader()}
              <SubHeader color={taskTabs.actions.color}>Actions</SubHeader>
              <Content>
                {notice && (
                  <Notif
                    type="SUCCESS"
                    icon="checkbox_marked_circle_outline"
                    text={notice}
                    timer={3}
                    onClose={() => this.setState({ notice: undefined })}
                  />
                )}
                <output>{search}</output>
                <ActionButtonsGroup
                  actionButtonArrays={[
                    { icon: "camera", iconLabel: "Photos", hasCounter: true, count: 3 },
                    {
                      icon: "draw",
                      iconLabel: "Signature",
                      hasBadge: true,
                      badgePos: "top",
                      badgeIcon: "exclamation",
                      badgeColor: "#FF0000",
                    },
                    {
                      icon: "file_document_box",
                      iconLabel: "Report",
                      hasBadge: true,
                      badgePos: "bottom",
                      badgeIcon: "check",
                      badgeColor: "#06CE00",
                    },
                    {
                      icon: "email",
                      iconLabel: "Messages",
                      iconColor: "#555454",
                      btnStyleClass: "basic-button-group-icon",
                      hasCounter: true,
                      count: 12,
                    },
                  ]}
                />
                <FieldDetailsBlock title="Customer" titleIcon="account" circularIcon hasBorder>
                  <FieldDetailsInfo label="Name" value="Clara Whitfield" />
                  <FieldDetailsInfo label="Address" value="14 Harbour Lane, Stratford-upon-Avon CV37 6HB" />
                  <FieldDetailsInfoAnnounced
                    label="task.labelArrivaldate"
                    textBetween="appli.textBetween"
                    textAnd="appli.textAnd"
                    value1="10:00"
                    value2="12:00"
                  />
                  <SVGIconGroup
                    buttonArray={(["email", "message_processing", "phone", "video"] as const).map((icon) => ({
                      icon,
                      color: "#3399cc",
                      // The four icons share this behaviour: a tap on any of them shows the
                      // offline footer, and the next tap hides it. isOffline is the value from the
                      // render that created the handler, and every render creates new handlers.
                      onClickFunc: () => this.setState({ isOffline: !isOffline }),
                    }))}
                  />
                </FieldDetailsBlock>
                <FieldDetailsBlock title="Access" content="Ring twice. The dog is friendly." hasBorder />
                <FieldDetailsBlock title="Satisfaction">
                  <StarGroup size={5} selected={3} color="#3399cc" onChange={() => {}} />
                </FieldDetailsBlock>
                <ListView>
                  {["Heat exchanger", "Pressure valve", "Filter set"].map((part) => (
                    <li key={part} style={{ padding: 12 }}>
                      <IconTextField iconProps={{ icon: "package_variant_closed", color: "#55606a" }} text={part} />
                    </li>
                  ))}
                </ListView>
                <Button>A button</Button>
                <br />
                <Button className="primary-button">The main button</Button>
                <AddButton label="lead.popupLabelNew" styleClass="btn-circle-primary float-icon-position-bottom" />
              </Content>
              <Footer>
                <div data-role="navbar">
                  <ul>
                    <li>
                      <Button className="task-navbar-btn" svgIcon="close" svgIconProps={white}>
                        <br />
                        Reject
                      </Button>
                    </li>
                    <li>
                      <Button className="task-navbar-btn" svgIcon="check" svgIconProps={white}>
                        <br />
                        Accept
                      </Button>
                    </li>
                  </ul>
                </div>
              </Footer>
            </Page>
            {isOffline && <DisconnectedFooter />}
          </div>
        )}
      </Router>
    );
  }
}
