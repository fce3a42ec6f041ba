// For checkouts that have not installed the package yet. Delete this once all have.
declare module 'yoga-layout/load' {
  type Loose = import('./views').Any;
  export type Config = Loose;
  export type Node = Loose;
  export type Yoga = Loose;
  export type Edge = Loose;
  export type Align = Loose;
  export const Align: Loose;
  export const Direction: Loose;
  export const Display: Loose;
  export const Edge: Loose;
  export const Errata: Loose;
  export const FlexDirection: Loose;
  export const Gutter: Loose;
  export const Justify: Loose;
  export type MeasureMode = Loose;
  export const MeasureMode: Loose;
  export const Overflow: Loose;
  export const PositionType: Loose;
  export const Wrap: Loose;
  export const loadYoga: () => Promise<Yoga>;
}
