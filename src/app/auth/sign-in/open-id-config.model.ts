/** What the identity service says of itself; only these fields are read. */
export interface OpenIdConfiguration {
  readonly issuer?: string;
  readonly authorization_endpoint?: string;
  readonly token_endpoint?: string;
}
