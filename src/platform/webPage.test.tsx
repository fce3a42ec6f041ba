import { render, screen } from '@testing-library/react';
import { WebPage } from './webPage.web';

test.each(['https://[', 'https://muzik.example/calar'])(
  'an address that others wrote takes no screen away: %s',
  (uri) => {
    render(<WebPage source={{ uri }} />);
    expect(screen.getByTitle('Sayfa')).toBeTruthy();
  },
);
