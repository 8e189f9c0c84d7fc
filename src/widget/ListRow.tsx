import type { ReactNode } from 'react';
import { useTranslate } from '../base/useTranslate.ts';
import './ListRow.css';

type Props = {
  title: ReactNode;
  subtitle?: ReactNode;
  /** A picture or mark in front of the texts. */
  leading?: ReactNode;
  /** Stands beside the texts, such as a price. */
  detail?: ReactNode;
  /** Stands at the end of the row and is no part of what a tap on it opens. */
  trailing?: ReactNode;
  onTap?: () => void;
  onEdit?: () => void;
};

/** The usual row of a list. It is plain HTML with a style sheet, since rows are made while the list is scrolled. */
export function ListRow({ title, subtitle, leading, detail, trailing, onTap, onEdit }: Props) {
  const translate = useTranslate();
  const content = (
    <>
      {leading}
      <div className="list-row-texts">
        <div className="list-row-title">{title}</div>
        {subtitle && <div className="list-row-subtitle">{subtitle}</div>}
      </div>
      {detail && <div className="list-row-detail">{detail}</div>}
    </>
  );
  return (
    <div className="list-row">
      {onTap ? (
        <button className="list-row-main" onClick={onTap}>
          {content}
        </button>
      ) : (
        <div className="list-row-main">{content}</div>
      )}
      {trailing}
      {onEdit && (
        <RowButton
          label={typeof title === 'string' ? `${translate('edit')} ${title}` : translate('edit')}
          onTap={onEdit}
        >
          <svg viewBox="0 0 24 24" aria-hidden>
            <path d="M3 17.25V21h3.75L17.8 9.94l-3.75-3.75zM20.7 7a1 1 0 0 0 0-1.4l-2.3-2.3a1 1 0 0 0-1.4 0l-1.8 1.8 3.7 3.8z" />
          </svg>
        </RowButton>
      )}
    </div>
  );
}

/** Does something with the item of a row; its content is an icon. */
export const RowButton = ({ label, isDisabled, onTap, children }: ButtonProps) => (
  <button className="list-row-button" aria-label={label} disabled={isDisabled} onClick={onTap}>
    {children}
  </button>
);

type ButtonProps = { label: string; onTap: () => void; isDisabled?: boolean; children: ReactNode };

/** The place of a row among the others, where their order matters. */
export const RowNumber = ({ children }: { children: number }) => <span className="list-row-number">{children}</span>;
