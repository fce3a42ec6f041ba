import { useRef } from 'react';
import { ScrollView, type ScrollViewInstance, type ScrollViewProps, type ViewInstance } from 'react-native';
import {
  KeyboardAwareScrollView,
  type KeyboardAwareScrollViewRef,
  KeyboardController,
} from 'react-native-keyboard-controller';
import { FormSight } from './formSight';

/** Points between the focused field and the on-screen keyboard: the button that ends most forms stays in sight. */
const ABOVE_KEYBOARD = 96;
/** Points above what is scrolled into sight. */
const ABOVE_SHOWN = 16;

/** A form whose focused field stays visible above the keyboard. */
export function KeyboardScroll(props: ScrollViewProps) {
  const scroll = useRef<KeyboardAwareScrollViewRef>(null);
  return (
    <FormSight scrollTo={(view) => scroll.current && scrollTo(scroll.current, view, KeyboardController.state().height)}>
      <KeyboardAwareScrollView
        ref={scroll}
        bottomOffset={ABOVE_KEYBOARD}
        keyboardShouldPersistTaps="handled"
        {...props}
      />
    </FormSight>
  );
}

/** The same for a panel that makes room for the keyboard itself. */
export function PanelScroll(props: ScrollViewProps) {
  const scroll = useRef<ScrollViewInstance>(null);
  return (
    <FormSight scrollTo={(view) => scroll.current && scrollTo(scroll.current, view)}>
      <ScrollView ref={scroll} keyboardShouldPersistTaps="handled" {...props} />
    </FormSight>
  );
}

/** `covered` is what an open keyboard hides of the form. */
function scrollTo(form: KeyboardAwareScrollViewRef | ScrollViewInstance, view: ViewInstance, covered = 0): void {
  const content = form.getInnerViewRef();
  if (!content) return;
  view.measureInWindow((_x, top, _width, height) => {
    form.measureInWindow((_formX, from, _formWidth, room) => {
      if (top >= from && top + height <= from + room - covered) return;
      view.measureLayout(content, (_left, y) => form.scrollTo({ y: Math.max(0, y - ABOVE_SHOWN) }));
    });
  });
}
