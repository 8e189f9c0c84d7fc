import { useTranslate } from '../../base/useTranslate.ts';

/** Whether everybody can see the votes of a poll. */
export function PrivacyMark({ privacy }: { privacy: string }) {
  const translate = useTranslate();
  const isPublic = privacy === 'public';
  return (
    <span role="img" aria-label={translate(isPublic ? 'public' : 'private')}>
      {isPublic ? '🌏' : '🔒'}
    </span>
  );
}
