// The bridge to the second bundle, which extends this one and is loaded before it starts.
export const AsFactory: {
  /** Set as the last step of loading. */
  me:
    | {
        /** Puts the second bundle's managers into the places of those that they extend. */
        initSysRef(): void;
      }
    | undefined;
} = { me: undefined };
