import { ScrollView, type ScrollViewProps, type ViewInstance } from 'react-native';
import { FormSight } from './formSight';

const scrollTo = (view: ViewInstance) => (view as unknown as HTMLElement).scrollIntoView({ block: 'nearest' });

/** A browser brings the focused field into sight by itself. */
export function KeyboardScroll(props: ScrollViewProps) {
  return (
    <FormSight scrollTo={scrollTo}>
      <ScrollView keyboardShouldPersistTaps="handled" {...props} />
    </FormSight>
  );
}
