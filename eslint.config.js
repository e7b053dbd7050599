import js from '@eslint/js';
import prettier from 'eslint-config-prettier';
import vue from 'eslint-plugin-vue';
import ts from 'typescript-eslint';
import { missingGlobals, missingProperties } from './scripts/missingFeatures.js';

/** The rooms of `src`, the lowest first. Each knows those before it, and none that stands beside it. */
const levels = [
  ['platform'],
  ['core'],
  ['trading'],
  ['channel'],
  ['alerts'],
  ['login'],
  ['market'],
  ['orders', 'funds', 'backoffice'],
  ['app'],
  ['templates'],
];

/** One of them in a script keeps older iPhones from reading any of it. */
const lookBehind = {
  selector: String.raw`Literal[regex.pattern=/\(\?<[=!]/]`,
  message: 'Not every engine knows what stands before a match.',
};

/** Where an element has one, Safari 16 leaves parts of the next screen blank. */
const noContainerType = {
  create: (context) => ({
    Program() {
      const place = context.sourceCode.text.indexOf('container-type');
      if (place < 0) return;
      const loc = context.sourceCode.getLocFromIndex(place);
      context.report({ loc, message: 'Safari 16 draws the next screen in part only. Take `useOwnWidth`.' });
    },
  }),
};

/** Keeps files from importing what has such a path, be it at once or later. */
function closedTo(path, { files, ignores = [], allowTypeImports = false, message }) {
  return {
    files,
    ignores: ['**/*.test.ts', ...ignores],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        { patterns: [{ regex: path.source, allowTypeImports, message }] },
      ],
      'no-restricted-syntax': [
        'error',
        lookBehind,
        { selector: `ImportExpression[source.value=${path}]`, message },
      ],
    },
  };
}

const rooms = levels.flatMap((beside, level) => beside.map((room) => ({ room, level })));

const towardsBelow = rooms.map(({ room, level }) => {
  const above = levels.slice(level).flat();
  const closed = [...above.filter((other) => other !== room), 'testing', 'practice'];
  return closedTo(new RegExp(`^(@|.*\\.\\.)/(${closed.join('|')})/`), {
    files: [`src/${room}/**/*.{ts,vue}`],
    // The host of the screens also shows what stands in for one that is not there.
    ignores: ['src/app/screenHost.ts'],
    // `Global` and `ViewGlobal` name what start-up puts into them.
    allowTypeImports: room === 'core',
    message: `${room}/ does not know this room: hand the object over at start-up instead.`,
  });
});

export default ts.config(
  { ignores: ['dist/', 'node_modules/', 'test-results/', 'android/', 'ios/'] },
  js.configs.recommended,
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
    plugins: { styles: { rules: { 'no-container-type': noContainerType } } },
    rules: { 'styles/no-container-type': 'error' },
  },
  {
    rules: {
      'no-undef': 'off',
      'no-console': 'error',
      eqeqeq: ['error', 'always'],
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/attributes-order': 'off',
      // The controls' library has slots of the browser's own kind.
      'vue/no-deprecated-slot-attribute': 'off',
      // Templates bind their fields to the models that they are given.
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      '@typescript-eslint/consistent-type-imports': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      '@typescript-eslint/no-this-alias': 'off',
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'with-single-extends' }],
    },
  },
  { files: ['practice/**', 'scripts/**', 'bench/**'], rules: { 'no-console': 'off' } },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts', 'src/testing/**'],
    rules: {
      'no-restricted-globals': ['error', ...missingGlobals],
      'no-restricted-properties': ['error', ...missingProperties],
    },
  },
  ...towardsBelow,
  closedTo(/^@\/(?!core\/)/, {
    files: ['practice/**/*.ts'],
    allowTypeImports: true,
    message: 'The practice broker knows the words of the app, none of its rules.',
  }),
  prettier,
);
