import { PureComponent, type ReactNode } from "react";

/** Pixels; a shorter movement may mean something else. */
const leastTravel = 300;

interface SwipeAreaProps {
  onSwipeLeft(): void;
  onSwipeRight(): void;
  children: ReactNode;
}

/** Reports long sideways movements of a finger or a mouse, and leaves scrolling to the page. */
export class SwipeArea extends PureComponent<SwipeAreaProps> {
  private start = 0;

  private readonly begin = ({ clientX }: { clientX: number }) => {
    this.start = clientX;
  };

  private readonly end = ({ clientX }: { clientX: number }) => {
    const travel = clientX - this.start;
    if (travel < -leastTravel) this.props.onSwipeLeft();
    else if (travel > leastTravel) this.props.onSwipeRight();
  };

  override render() {
    return (
      <div
        onTouchStart={({ touches }) => this.begin(touches[0])}
        onTouchEnd={({ changedTouches }) => this.end(changedTouches[0])}
        onMouseDown={this.begin}
        onMouseUp={this.end}
      >
        {this.props.children}
      </div>
    );
  }
}
