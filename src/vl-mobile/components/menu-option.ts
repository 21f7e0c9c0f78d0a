interface MenuOption {
  /** Its text, and what menus know it by. */
  label: string;
  onClick: (event: { preventDefault(): void }) => void;
  isDisabled: boolean;
}

export const createOption = (label: string, action: () => unknown, isDisabled = false): MenuOption => ({
  label,
  // Entries are links.
  onClick: (event) => {
    event.preventDefault();
    action();
  },
  isDisabled,
});
