/*
 * Replaces a forgotten password by means of a mailed code. `forgotPassword` sends the code, and
 * `resetPassword` looks for the latest such mail to the user and compares. That mail is the state
 * they share, recognised by its address and `subject`.
 */
import { checkPassword, send, withEmail, type Credentials } from './accounts.ts';
import { invalid, type Context } from '../feature.ts';

export const typeDefs = /* GraphQL */ `
  input ForgotPasswordInput {
    email: String!
  }
  input ResetPasswordInput {
    email: String!
    code: String!
    password: String!
  }
  extend type OpenMutation {
    forgotPassword(input: ForgotPasswordInput!): Boolean
    resetPassword(input: ResetPasswordInput!): Boolean
  }
`;

const subject = 'Your pass code for a new password';

export const operations = {
  /** Doesn't tell whether there is such an account. */
  forgotPassword: ({ input }: { input: { email: string } }, { data }: Context) => {
    const user = withEmail(data, input.email);
    // A remainder below 900000 plus 100000 gives six digits, from 100000 to 999999.
    const code = String(100_000 + (crypto.getRandomValues(new Uint32Array(1))[0]! % 900_000));
    return !user || send(data, user.email, subject, code);
  },
  /** Takes the code of the last mail, once, and not after five wrong ones. */
  resetPassword: ({ input }: { input: Credentials & { code: string } }, { data }: Context) => {
    const user = withEmail(data, input.email);
    const mail = data.mails.findLast((other) => other.to === user?.email && other.subject === subject);
    // The attempt is counted before the code is compared, and not at all once the mail has
    // expired.
    const isOpen = mail && mail.expiresAt > Date.now() && mail.attempts++ < 5;
    if (!user || !isOpen || mail.code !== input.code) throw invalid({ code: 'The pass code is wrong or has expired.' });
    // Comes before the code is used up, so a password refused here leaves the code open.
    checkPassword(input.password);
    user.password = input.password;
    mail.expiresAt = 0;
    return true;
  },
};
