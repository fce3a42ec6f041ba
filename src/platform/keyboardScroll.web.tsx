import { ScrollView, type ScrollViewProps, type ViewInstance } from 'react-native';
import { FormSight } from './formSight';

const scrollTo = (view: ViewInstance) => (view as unknown as HTMLElement).scrollIntoView({ block: 'nearest' });

/** Browsers scroll to the focused field by themselves. */
export function KeyboardScroll(props: ScrollViewProps) {
  return (
    <FormSight scrollTo={scrollTo}>
      <ScrollView keyboardShouldPersistTaps="handled" {...props} />
    </FormSight>
  );
}

export const PanelScroll = KeyboardScroll;
