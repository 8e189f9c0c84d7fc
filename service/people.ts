/*
 * Makes the demo's contacts from three lists of names, one for each business, when the module
 * loads. What is said of a contact follows from its name and its position in the joined lists, so
 * the same lists give the same people each time. Remainders of that position decide which fields
 * are filled and which stay null. The result is sorted by business and, within each, by falling
 * id.
 */
import type { Row } from './Collection.ts';
import { demoLocations } from './features/shipping.ts';

export type Contact = Row & {
  campaignId: number;
  /**
   * Null for every sixth contact, for whom whatsAppName has to stand in.
   */
  name?: string | null;
  whatsAppName?: string | null;
  mobile: string;
  profilePictureId?: number;
  salutation?: number | null;
  email?: string | null;
  company?: string | null;
  gender?: string | null;
  city?: string | null;
  address?: string | null;
  note?: string | null;
  funnelId?: number | null;
  /**
   * Empty outside the first business. There, position 0 has two tags, position 1 only the second
   * of its pair, which is 12, position 2 none, and so on in turn.
   */
  tagIds: number[];
};

/** A man, a woman, and so on, for each business. */
const names = [
  `Aarav Mehta|Diya Nair|Kabir Rao|Meera Joshi|Rohan Das|Anaya Iyer|Vikram Shah|Ishita Bose|Arjun Pillai|Sana Khan
  Neel Gupta|Tara Menon|Dev Kulkarni|Riya Kapoor|Omkar Patil|Leela Thomas|Farhan Ali|Nisha Verma|Yash Malhotra
  Pooja Reddy|Samir Sheikh|Kavita Desai|Rahul Bhatt|Asha Fernandes|Ravi Shetty|Ananya Krishnan|Imran Qureshi
  Sunita Bhosale|Joel D'Souza|Lakshmi Narayan|Manish Agarwal|Priya Banerjee|Harpreet Singh|Geeta Gokhale
  Nikhil Limaye|Fatima Contractor|Suresh Gaikwad|Rekha Pawar|Akash Jain|Divya Hegde|Aditya Nene|Maria Pereira
  Gopal Murthy|Tanvi Deshpande|Varun Chopra|Zoya Merchant|Parth Shinde|Shreya Ghosh|Kunal Thakur|Nandini Sen
  Ibrahim Lakdawala|Usha Nambiar|Rohit Mane|Swati Kale|Sameer Kamat|Jaya Chavan|Deepak Yadav|Mitali Roy
  Vivek Ranade|Aparna Sathe|Arnav Phadke|Neha Sabnis|Siddharth Apte|Shalini Vaidya`,
  `Mohan Tiwari|Alka Sinha|Peter Lobo|Vidya Prabhu|Naveen Kohli|Charu Mistry|Tarun Bakshi|Smita Rane`,
  `Girish Karve|Ritu Arora|Amol Jadhav|Pallavi Dixit|Zubin Irani|Maya Kutty`,
].map((list) => list.split(/\s*[|\n]\s*/));

const streets = ['Lake View Road', 'Temple Street', 'Lane 7', 'Garden Avenue', 'Station Road'];
const companies = ['Green Table Cafe', 'Sunrise School', 'Lotus Hotel', 'Studio North', 'Patil Landscapes'];
const remarks = [
  'Prefers calls after six.',
  'Has a cat: no lilies.',
  'Third floor, no lift.',
  'Pays by bank transfer.',
];

/** Where somebody lives: a place that the first store delivers to. */
export const placeOf = ({ id }: Row) => demoLocations[id % demoLocations.length]!;

/** The customers of the demo, the newest first. Some are saved with a name, some known only by their WhatsApp profile. */
export const people = names
  .flatMap((list, index) => list.map((name) => ({ name, campaignId: index + 1 })))
  .map(({ name, campaignId }, index): Contact => {
    // Ids count on across the three lists. A name added in the middle shifts all later ids, and
    // with them places, numbers and tags.
    const id = index + 1;
    const isKnown = index % 6 !== 5;
    // Depends on the id alone, so an order that calls placeOf for this contact gets the same
    // place.
    const place = placeOf({ id }).name!;
    // A near place is named in the address, with Pune as the city. "Mumbai" is a city itself, and
    // "Rest of India" becomes Nashik.
    const isNear = place !== 'Mumbai' && place !== 'Rest of India';
    return {
      id,
      campaignId,
      name: isKnown ? name : null,
      whatsAppName: index % 3 ? name.split(' ')[0] : name,
      mobile: `91${9_812_300_000 + index * 7919}`,
      profilePictureId: index === 1 ? 6 : undefined,
      salutation: isKnown && index % 4 < 2 ? 1 + (index % 2) * 2 : null,
      email: isKnown ? `${name.toLowerCase().replaceAll(/[^a-z]+/g, '.')}@mail.example` : null,
      company: index % 9 === 4 ? companies[Math.floor(index / 9) % companies.length] : null,
      gender: isKnown ? ['male', 'female'][index % 2] : null,
      city: isNear ? 'Pune' : place === 'Mumbai' ? place : 'Nashik',
      address: `${((index * 7) % 60) + 1} ${streets[index % streets.length]}${isNear ? `, ${place}` : ''}`,
      note: index % 5 === 2 ? remarks[Math.floor(index / 5) % remarks.length] : null,
      funnelId: campaignId === 1 && index % 5 !== 3 ? 1 + ((index * 5) % 17) : null,
      tagIds: campaignId === 1 ? [1 + (index % 7), 9 + ((index * 3) % 7)].slice(index % 3) : [],
    };
  })
  .sort((one, other) => one.campaignId - other.campaignId || other.id - one.id);
