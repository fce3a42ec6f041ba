/** The screens that show a conversation right now. The last to come decides, in whatever order they go. */
export class ActiveClaims {
  private seq = 0;
  private claims: { token: number; id: number }[] = [];

  /** Gives the token that releases the claim. */
  claim(id: number): number {
    this.seq += 1;
    this.claims.push({ token: this.seq, id });
    return this.seq;
  }

  release(token: number): void {
    this.claims = this.claims.filter((one) => one.token !== token);
  }

  get top(): number | null {
    return this.claims.at(-1)?.id ?? null;
  }

  holds(id: number): boolean {
    return this.claims.some((one) => one.id === id);
  }

  clear(): void {
    this.claims = [];
  }
}
