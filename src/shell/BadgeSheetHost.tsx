export const MY_BADGES_KEY = ['my-badges'] as const;

export function BadgeSheet(): React.ReactNode {
  return null;
}
