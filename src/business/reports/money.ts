/** Adds in whole kuruş: 0.1 + 0.2 would be a trace more than 0.3. */
export const sumMoney = (amounts: readonly number[]): number =>
  Math.round(amounts.reduce((sum, amount) => sum + amount, 0) * 100) / 100;
