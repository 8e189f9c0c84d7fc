import { parseUrl } from './links.ts';

const OCTET = String.raw`(?:25[0-5]|2[0-4]\d|1?\d?\d)`;
const IPV4 = new RegExp(String.raw`^${OCTET}(?:\.${OCTET}){3}$`);
const IPV6 = /^ipv6:([\da-f:.]+)$/i;

const ATOM = String.raw`[\w!#$%&'*+/=?^\`{|}~\u0080-\uffff-]+`;
const LOCAL_PART = String.raw`"(?:[^"\\]|\\.)*"|${ATOM}(?:\.${ATOM})*`;
const LETTER = String.raw`[a-zA-Z\d\u0080-\uffff]`;
const LABEL = String.raw`${LETTER}(?:(?:${LETTER}|-){0,61}${LETTER})?`;
/** The local part, then either a domain of two or more labels, the last of which ends with no digit, or an address. */
const ADDRESS = new RegExp(String.raw`^(${LOCAL_PART})@(?:(?:${LABEL}\.)+${LABEL}(?<!\d)|\[(.+)\])$`);

/** Whether a text is an e-mail address, which may be written in any script. */
export function validate(text: string) {
  const [, localPart, literal] = (text.length < 255 && ADDRESS.exec(text)) || [];
  if (!localPart || localPart.length > 64) return false;
  return !literal || IPV4.test(literal) || !!parseUrl(`http://[${IPV6.exec(literal)?.[1]}]`);
}
