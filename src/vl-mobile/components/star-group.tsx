/*
 * Draws `size` stars, keeps the rating in its own state and reports each new value through
 * `onChange`.
 */
import clsx from "clsx";
import { PureComponent } from "react";

type StarGroupProps = { size?: number; selected?: number; color?: string; onChange: (rating: number) => void };

/** A rating that moves by one step, whichever star is touched. */
export class StarGroup extends PureComponent<StarGroupProps, { rating: number }> {
  /**
   * `selected` is read only on creation; a later change of the prop does not move the stars.
   */
  override state = { rating: this.props.selected || 0 };

  private rate(step: 1 | -1) {
    // The callback runs once the new state is in place, so `onChange` gets the new rating.
    this.setState(
      ({ rating }) => ({ rating: rating + step }),
      () => this.props.onChange(this.state.rating),
    );
  }

  private readonly onClickStar = () => this.rate(1);
  private readonly onLeaveStar = () => this.rate(-1);

  override render() {
    const { size = 0, color } = this.props;
    return (
      <div className="star-group">
        <div data-role="controlgroup" data-type="horizontal">
          <div>
            {Array.from({ length: size }, (_, star) => {
              // With a rating of 2 out of 5, touching any of the first two stars gives 1, any
              // other gives 3. At 0 no star is filled and at `size` none is empty, which keeps the
              // rating in range.
              const filled = star < this.state.rating;
              return (
                <i
                  // biome-ignore lint/suspicious/noArrayIndexKey: a star is its place
                  key={star}
                  className={clsx("material-icons", filled && "star-filled")}
                  style={{ color }}
                  onClick={filled ? this.onLeaveStar : this.onClickStar}
                >
                  {filled ? "star" : "star_border"}
                </i>
              );
            })}
          </div>
        </div>
      </div>
    );
  }
}
