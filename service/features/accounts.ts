import { GraphQLError } from 'graphql';
import { newBusiness } from './businesses.ts';
import { Collection, type Row } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { webPage } from '../webPages.ts';

export type User = Row & {
  uuid: string;
  name: string;
  email: string;
  password: string;
  registrationAt: string;
  verifiedAt?: string;
  /** What the link of the last verification mail ends with. */
  verification?: string;
};
export type Credentials = { email: string; password: string };
/** What it brings is a pass code, or the path of a link. */
type Mail = { to: string; subject: string; code: string; expiresAt: number; attempts: number };

export const typeDefs = /* GraphQL */ `
  type User {
    id: ID!
    uuid: String
    name: String
    email: String
    verifiedAt: String
    registrationAt: String
    isKorrin: Boolean
  }
  type Authentication {
    token: String!
    user: User!
  }
  input LoginInput {
    email: String!
    password: String!
    source: String
    appVersion: String
    appOs: String
    deviceId: String
    appDetails: String
    deviceVersion: String
  }
  input SignupInput {
    name: String!
    email: String!
    password: String!
  }
  extend type OpenMutation {
    login(input: LoginInput!): Authentication!
    signup(input: SignupInput!): Authentication!
  }
  extend type Mutation {
    resendVerificationEmail: Boolean
  }
`;

const minute = 60_000;
const day = 24 * 60 * minute;
const secondsAt = (time: number) => String(Math.floor(time / 1000));

const team = `Maya Sam Asha Ben Carla Dev Esther Farid Grace Hugo Ines Jonas Kavya Leo Mina Nils Olga Priya Quentin Rosa
  Sanjay Tara Uma Victor Wanda Xavier Yusuf Zoe Anil Bella Chen Omar New`.split(/\s+/);

export const createData = () => ({
  users: new Collection<User>(
    team.map((name, index) => ({
      id: index + 1,
      uuid: crypto.randomUUID(),
      name,
      email: `${name.toLowerCase()}@castova.example`,
      password: 'castova-demo',
      registrationAt: secondsAt(Date.now() - (400 - index * 10) * day),
      verifiedAt: secondsAt(Date.now() - (399 - index * 10) * day),
    })),
  ),
  /** Who is logged in, by token. */
  sessions: new Map<string, { userId: number; expiresAt: number }>(),
  /** What was sent to the users, the latest last. */
  mails: [] as Mail[],
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const withEmail = ({ users }: Data, email: string) =>
  users.rows.find((user) => user.email === email.trim().toLowerCase());

/** Logs a user in and tells the token. */
export function openSession({ sessions }: Data, userId: number) {
  const token = crypto.randomUUID();
  sessions.set(token, { userId, expiresAt: Date.now() + 90 * day });
  return token;
}

export const send = ({ mails }: Data, to: string, subject: string, code: string) =>
  mails.push({ to, subject, code, expiresAt: Date.now() + 30 * minute, attempts: 0 }) > 0;

function sendVerification(data: Data, user: User) {
  user.verification = crypto.randomUUID();
  return send(data, user.email, 'Confirm your e-mail address', `/verify/${user.verification}`);
}

/** The page with all mails, the latest first. */
export function mailbox({ mails }: Data, origin: string) {
  const lines = mails.map(({ to, subject, code }) => `${to}: ${subject}: ${code.replace(/^\//, `${origin}/`)}`);
  return webPage('Mails', ...lines.toReversed());
}

export const downloads = {
  verify: (code: string, { users }: Data) => {
    const user = users.rows.find(({ verification }) => verification === code);
    if (!user) return webPage('This link is wrong');
    user.verifiedAt = secondsAt(Date.now());
    return webPage('Your e-mail address is verified');
  },
};

export function checkPassword(password: string) {
  if (password.trim().length < 4) throw invalid({ password: 'The password needs at least 4 characters.' });
}

export const operations = {
  login: ({ input }: { input: Credentials }, { data }: Context) => {
    const user = withEmail(data, input.email);
    if (user?.password !== input.password) throw new GraphQLError('The e-mail address or the password is wrong.');
    return { token: openSession(data, user.id), user };
  },
  signup: ({ input }: { input: Credentials & { name: string } }, { data }: Context) => {
    if (!input.name.trim()) throw invalid({ name: 'The name is required.' });
    if (!/^\S+@\S+$/.test(input.email)) throw invalid({ email: 'This is not an e-mail address.' });
    if (withEmail(data, input.email)) throw invalid({ email: 'This e-mail address is already taken.' });
    checkPassword(input.password);
    const user = data.users.save({
      ...input,
      email: input.email.toLowerCase(),
      uuid: crypto.randomUUID(),
      registrationAt: secondsAt(Date.now()),
    });
    const business = data.businesses.save({ ...newBusiness, name: `${user.name}'s shop` });
    data.members.save({ campaignId: business.id, userId: user.id, roles: ['Owner'] });
    sendVerification(data, user);
    return { token: openSession(data, user.id), user };
  },
  resendVerificationEmail: (_: unknown, { data, userId }: Context) =>
    sendVerification(data, data.users.find({ id: userId })),
};

export const rights = { resendVerificationEmail: 'none' };

export const fields = { User: { isKorrin: () => false } };
