const open = ['react-native', '@react-native', 'expo', 'standard-navigation'];

/** @type {import('jest').Config} */
module.exports = {
  preset: 'jest-expo/web',
  testMatch: ['<rootDir>/src/**/*.test.{ts,tsx}', '<rootDir>/test/{server/**/,}*.test.{ts,tsx}'],
  // A module is made ready when a test first uses it, which takes its time on a busy machine.
  testTimeout: 20_000,
  setupFiles: ['<rootDir>/test/jest.setup.ts'],
  moduleNameMapper: {
    '^@/(.*)$': '<rootDir>/src/$1',
    '^@test/(.*)$': '<rootDir>/test/$1',
    // The package hands native builds a module form that the tests cannot load.
    '^lucide-react-native/icons/(.*)$': '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
    '@react-native/assets-registry/registry': '<rootDir>/test/assetsRegistry.ts',
  },
  transformIgnorePatterns: [`node_modules/(?!(${open.join('|')}))`],
};
