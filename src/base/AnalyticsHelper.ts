import type { EventProperties } from '../phone/Phone.ts';
import { eventText, type AnalyticsEvent } from './AnalyticsEventHelper.ts';
import { AppLocalizations } from './AppLocalizations.ts';
import { AppSingleton } from './AppModule.ts';

/** Who uses the application, and for which business. */
type Identity = {
  readonly user: {
    readonly id: string;
    readonly name: string;
    readonly email: string;
    readonly registrationAt: string;
    readonly verifiedAt: string;
  };
  readonly business: {
    readonly id: string;
    readonly name: string;
    readonly details: string;
    readonly address: string;
    readonly subDomain: string;
    readonly credits: number | null;
    readonly country: { readonly name: string };
  };
};

/** Tells the outside services who uses the application and what they do. Nobody waits for it, and it never fails. */
export class AnalyticsHelper extends AppSingleton {
  readonly #phone = this.app.config.phone;
  #identity?: Identity;

  begin() {
    const { eventsUrl, eventsKey, recordingKey, socialUserId } = this.app.config;
    quietly(this.#phone.events.start(eventsUrl, eventsKey));
    quietly(this.#phone.recording.start(recordingKey));
    quietly(this.#phone.social.setUserId(socialUserId));
  }

  /** The identity that later events are sent with, also after a logout. */
  setIdentify(identity: Identity) {
    this.#identity = identity;
    const { user, business } = identity;
    const now = dateText(this.app.config.now());
    const facts = {
      country: business.country.name,
      'Created At': timeStampText(user.registrationAt),
      'Email Verified': timeStampText(user.verifiedAt),
      'Last Active': now,
      'Last Open in Android': now,
      $onesignal_user_id: user.id,
      Credit: business.credits ?? 0,
      'Language Code': this.app.get(AppLocalizations).table.value.language,
    };
    const { id, name, email } = user;
    const { events, push, recording } = this.#phone;
    const identify = async () => {
      await events.reset();
      await events.identify(id, { id, name, email, createdAt: facts['Created At'], ...facts });
      await events.group(business.id, {
        id,
        email,
        name: business.name,
        Address: business.address,
        Country: business.country.name,
        Description: business.details,
        Email: email,
        Name: business.name,
        Subdomain: business.subDomain,
        campaign_id: business.id,
        user_id: id,
      });
    };
    quietly(identify());
    quietly(recording.setUser(name, email));
    if (this.app.config.flavor === 'prod')
      quietly(push.sendTags({ firstName: name, lastName: '', Email: email, email, Name: name, user_id: id, ...facts }));
  }

  /** Later events are sent for this user, who has just logged in. */
  replaceUser(user: Identity['user']) {
    if (this.#identity) this.#identity = { ...this.#identity, user };
  }

  /** Later events are sent for this business, which has just been chosen. */
  replaceBusiness(business: Identity['business']) {
    if (this.#identity) this.#identity = { ...this.#identity, business };
  }

  track(event: AnalyticsEvent, properties: EventProperties = {}) {
    quietly(this.#phone.events.track(eventText(event), { ...properties, Platform: 'android', ...this.#ids() }));
  }

  navigateToScreen(name: string, properties: EventProperties = {}) {
    quietly(this.#phone.events.screen(name, { ...properties, ...this.#ids(), Platform: 'android' }));
  }

  logCompletedRegistration() {
    if (this.app.config.flavor === 'prod') quietly(this.#phone.social.logCompletedRegistration());
  }

  #ids = () => this.#identity && { campaign_id: this.#identity.business.id, user_id: this.#identity.user.id };
}

function quietly(sent: Promise<unknown>) {
  sent.catch(() => {});
}

const dateText = (date: Date) => date.toISOString().replace('T', ' ');

/** A time stamp counts seconds, or milliseconds when it has more than eleven digits. */
function timeStampText(stamp: string) {
  const value = Number(stamp);
  if (!stamp || !Number.isSafeInteger(value)) return '';
  return dateText(new Date(Math.abs(value) < 1e11 ? value * 1000 : value));
}
