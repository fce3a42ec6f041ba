/** Rejects when the promise takes longer than the limit. */
export function within<T>(limitMs: number, promise: Promise<T>, reason = 'Beklenen yanıt gelmedi.'): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(reason)), limitMs);
    promise.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
