import { Collection, pageOf, type PageArguments, type Row } from '../Collection.ts';
import type { Context } from '../feature.ts';
import { mediaOf } from './media.ts';
import { phoneNumber } from './places.ts';

export type Contact = Row & {
  campaignId: number;
  name: string | null;
  whatsAppName: string | null;
  mobile: string;
  profilePictureId?: number;
};

export const typeDefs = /* GraphQL */ `
  type WhatsAppProfile {
    id: ID!
    name: String
  }
  type Contact {
    id: ID!
    name: String
    mobileNumber: PhoneNumber
    profilePicture: Media
    whatsapp: WhatsAppProfile
  }
  ${pageOf('Contact')}
  extend type Query {
    contacts(campaignId: Int!, page: Int, perPage: Int, search: String): ContactPage!
  }
`;

const people = `Aarav Mehta|Diya Nair|Kabir Rao|Meera Joshi|Rohan Das|Anaya Iyer|Vikram Shah|Ishita Bose|Arjun Pillai
  Sana Khan|Neel Gupta|Tara Menon|Dev Kulkarni|Riya Kapoor|Omkar Patil|Leela Thomas|Farhan Ali|Nisha Verma
  Yash Malhotra|Pooja Reddy|Samir Sheikh|Kavita Desai|Rahul Bhatt|Asha Fernandes`.split(/\s*[|\n]\s*/);

/** Customers of the first business. Some are saved with a name, some are known only by their WhatsApp profile. */
export const createData = () => ({
  contacts: new Collection<Contact>(
    people.map((name, index) => ({
      id: index + 1,
      campaignId: 1,
      name: index % 6 === 5 ? null : name,
      whatsAppName: index % 3 ? name.split(' ')[0]! : name,
      mobile: `91${9_812_300_000 + index * 7919}`,
      profilePictureId: index === 1 ? 6 : undefined,
    })),
    'name',
    'whatsAppName',
    'mobile',
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = {
  contacts: (page: PageArguments, { data }: Context) => data.contacts.page(page),
};

export const fields = {
  Contact: {
    mobileNumber: ({ mobile }: Contact) => phoneNumber(mobile),
    profilePicture: ({ campaignId, profilePictureId }: Contact, _: unknown, { data }: Context) =>
      mediaOf(data, campaignId, profilePictureId),
    whatsapp: ({ id, whatsAppName }: Contact) => ({ id, name: whatsAppName }),
  },
};
