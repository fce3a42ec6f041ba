import '@expo/metro-runtime';
// What the platform lacks has to be there before the app's own modules run.
import 'expo';
// Asks for the first screens before the rest is made ready.
import '@/shell/firstScreens';
// Every start needs these two layouts. As files of their own they would come one after the other, and late.
import '@/app/_layout';
import '@/app/(tabs)/_layout';
import 'expo-router/entry';
