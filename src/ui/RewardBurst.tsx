export function RewardBurst(): React.ReactNode {
  return null;
}
