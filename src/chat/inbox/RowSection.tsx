import { Row, type RowProps, Section } from '@/ui/uiKit';

interface RowSectionProps {
  title?: string;
  /** Empty entries are skipped. */
  rows: readonly (RowProps | false | null | undefined)[];
}

/** A section of rows; draws nothing without rows. */
export function RowSection({ title, rows }: RowSectionProps) {
  const shown = rows.filter((row) => row !== false && row != null);
  if (!shown.length) return null;
  return (
    <Section title={title}>
      {shown.map((row, index) => (
        <Row key={index} {...row} last={index === shown.length - 1} />
      ))}
    </Section>
  );
}
