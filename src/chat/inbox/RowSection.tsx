import { Row, type RowProps, Section } from '@/ui/uiKit';

interface RowSectionProps {
  title?: string;
  /** Whatever is no row is left out. */
  rows: readonly (RowProps | false | null | undefined)[];
}

/** A section of rows; nothing where none is left. */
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
