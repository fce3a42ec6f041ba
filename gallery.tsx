import { registerRootComponent } from 'expo';
import { Gallery } from '@/gallery/Gallery';

// The developers' picture book of the app's look. No part of the app that ships: `npm run gallery`.
registerRootComponent(Gallery);
