/** Amounts have whole kuruş, and so has their sum: adding fractions would leave a trace. */
export const sumMoney = (amounts: readonly number[]): number =>
  Math.round(amounts.reduce((sum, amount) => sum + amount, 0) * 100) / 100;
