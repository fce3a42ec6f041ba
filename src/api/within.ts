/** Rejects when the promise takes longer than the limit. */
export function within<T>(limitMs: number, promise: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('Beklenen yanıt gelmedi.')), limitMs);
    promise.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
