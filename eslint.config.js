import js from '@eslint/js';
import prettier from 'eslint-config-prettier';
import vue from 'eslint-plugin-vue';
import ts from 'typescript-eslint';

/** Rooms that a room may not import from. Types may cross, so `Global` can name what it holds. */
const closedTo = (room, rooms) => ({
  files: [`src/${room}/**/*.{ts,vue}`],
  ignores: ['**/*.test.ts'],
  rules: {
    '@typescript-eslint/no-restricted-imports': [
      'error',
      {
        patterns: [
          {
            group: rooms.map((name) => `@/${name}/**`),
            allowTypeImports: true,
            message: `${room}/ stands below this room: hand the object over at start-up instead.`,
          },
        ],
      },
    ],
  },
});

const screens = ['login', 'market', 'orders', 'funds', 'alerts', 'backoffice', 'templates'];

export default ts.config(
  { ignores: ['dist/', 'node_modules/', 'test-results/'] },
  js.configs.recommended,
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    rules: {
      'no-undef': 'off',
      'no-console': 'error',
      eqeqeq: ['error', 'always'],
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/attributes-order': 'off',
      // Templates bind their fields to the models that they are given.
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      '@typescript-eslint/consistent-type-imports': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      '@typescript-eslint/no-this-alias': 'off',
    },
  },
  { files: ['practice/**', 'scripts/**', 'bench/**'], rules: { 'no-console': 'off' } },
  closedTo('platform', ['core', 'trading', 'channel', 'app', ...screens]),
  closedTo('core', ['trading', 'channel', 'app', ...screens]),
  closedTo('trading', ['channel', 'app', ...screens]),
  closedTo('channel', ['app', ...screens]),
  prettier,
);
