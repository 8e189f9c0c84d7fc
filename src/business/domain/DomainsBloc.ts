import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { DomainRepo, type BusinessDomain, type DomainData } from './DomainRepo.ts';

/** Until the owner has chosen, the address is a name on the service's host. Each kind keeps what was typed for it. */
const domainValues = (data?: DomainData) => {
  const owner = data?.owner || 'dravik';
  const isOwn = owner === 'user';
  return {
    owner,
    name: data?.name ?? '',
    userSubdomain: (isOwn && data?.subdomain) || '',
    dravikSubdomain: (!isOwn && data?.subdomain) || '',
  };
};
type DomainValues = ReturnType<typeof domainValues>;

/** What is wrong with an own domain, if anything. */
function checkDomain(text: string) {
  const name = text.trim();
  if (!name) return 'domain_validation_on_empty';
  if (!name.includes('.')) return 'domain_validation_on_missing_dot';
  return name.endsWith('.') ? 'domain_validation_with_no_dot' : undefined;
}

/** Chooses the address of the store. */
export class DomainsBloc extends EditorBloc<DomainData, DomainValues, BusinessDomain> {
  constructor(login: LoginModule) {
    const { getDomainsData, updateDomainData } = login.get(DomainRepo);
    super(login, {
      load: getDomainsData,
      values: domainValues,
      together: [['owner', 'name', 'userSubdomain', 'dravikSubdomain']],
      checks: {
        name: (name, { owner }) => (owner === 'user' ? checkDomain(name) : undefined),
        dravikSubdomain: (name, { owner }) =>
          owner === 'user' || name.trim() ? undefined : 'domain_validation_subdomain',
      },
      save: ({ owner, name, userSubdomain, dravikSubdomain }) =>
        updateDomainData({
          input:
            owner === 'user'
              ? { owner, name, subdomain: userSubdomain || null }
              : { owner, name: null, subdomain: dravikSubdomain },
        }),
      kind: 'DOMAIN',
      properties: ({ owner, name, url, subdomain }) => ({
        'Domain Name': name,
        'Domain Type': owner,
        'Domain URL': url,
        Subdomain: subdomain,
      }),
    });
  }

  /** What was typed stays as it is, for both kinds. */
  override goOn() {
    this.reset(this.values.value);
  }

  /** To the service, the names of both kinds are the subdomain. */
  override refuse({ subdomain, ...others }: Readonly<Record<string, string>>) {
    const name = this.values.value.owner === 'user' ? 'userSubdomain' : 'dravikSubdomain';
    return super.refuse(subdomain ? { ...others, [name]: subdomain } : others);
  }

  /** The service knows only the kind that is in force. */
  override fill({ dravikSubdomain, ...loaded }: Partial<DomainValues>) {
    super.fill(loaded.owner === 'user' ? loaded : { owner: loaded.owner, dravikSubdomain });
  }
}
