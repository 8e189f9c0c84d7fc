/** The business's address in a social network. */
export type SocialLink = { readonly id: string; readonly platform: string; readonly url: string };
