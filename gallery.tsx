import { registerRootComponent } from 'expo';
import { ExpoRoot } from 'expo-router';
import { Gallery } from '@/gallery/Gallery';

/** The gallery is the only route, so that its parts find what they ask the router for. */
const routes = Object.assign(() => ({ default: Gallery }), {
  keys: () => ['./index.tsx'],
  resolve: String,
  id: 'gallery',
});

// The developers' picture book of the app's look. No part of the app that ships: `npm run gallery`.
registerRootComponent(() => <ExpoRoot context={routes} />);
