import { createVuetify, type VuetifyOptions } from 'vuetify'
import { mdi } from 'vuetify/iconsets/mdi-svg'
import { en, pl } from 'vuetify/locale'
import { kitIcons } from './kitIcons'

const dark = {
  background: '#262019',
  surface: '#322a20',
  primary: '#82d4b0',
  secondary: '#f0c098',
  error: '#e89292',
  warning: '#f0c099',
  info: '#9fcfe0',
  success: '#82d4b0',
  mint: '#82d4b0',
  peach: '#f0c098',
  sky: '#9fcfe0',
  grape: '#b79ee6',
  lemon: '#e8c878',
  clay: '#d89678',
  'mint-container': '#2e4034',
  'peach-container': '#443424',
  'sky-container': '#283840',
  'grape-container': '#362e48',
  inputBg: '#1c1812',
  inputBgActive: '#2b241b',
  heart: '#ef8f8f',
}

const light: typeof dark = {
  background: '#e9e0cf',
  surface: '#f4ece0',
  primary: '#2f9e74',
  secondary: '#ec9450',
  error: '#d45446',
  warning: '#e08c38',
  info: '#4aa6c8',
  success: '#2f9e74',
  mint: '#2f9e74',
  peach: '#ec9450',
  sky: '#4aa6c8',
  grape: '#8a6ec4',
  lemon: '#e0b238',
  clay: '#c97a5a',
  'mint-container': '#c5e8d8',
  'peach-container': '#f8dcc0',
  'sky-container': '#c6e4f0',
  'grape-container': '#ddd2f2',
  inputBg: '#efe6d7',
  inputBgActive: '#f6efe4',
  heart: '#e06666',
}

/** Black on every filled area: the white that the kit would choose for some is too pale to read. */
const lettersOnFills = Object.fromEntries(
  ['primary', 'secondary', 'error', 'warning', 'info', 'success']
    .concat(['mint', 'peach', 'sky', 'grape', 'lemon', 'clay', 'heart'])
    .map((name) => [`on-${name}`, '#000000']),
)

/** Hints and second lines, which staff read in passing. */
const variables = { 'medium-emphasis-opacity': 0.76 }

/** People look for dishes and goods here, not for data. */
const polishTexts = { ...pl, noDataText: 'Nic takiego tu nie ma' }

/** The control kit's language, component defaults and colours. */
function uiKitOptions(): VuetifyOptions {
  return {
    // The kit's texts in the other languages come when somebody chooses one.
    locale: { locale: 'pl', fallback: 'en', messages: { pl: polishTexts, en } },
    icons: { defaultSet: 'mdi', aliases: kitIcons, sets: { mdi } },
    defaults: {
      VTextField: { clearable: true },
      VTextarea: { clearable: true },
      VSelect: { clearable: false },
      VAutocomplete: { clearable: false },
      VCombobox: { clearable: false },
      VDialog: { scrollable: true, transition: 'dialog-spring' },
      // Which tab is open is the screen's to say: the kit would choose one itself while they change.
      VTabs: { mandatory: true },
    },
    theme: {
      defaultTheme: 'dark',
      variations: false,
      themes: {
        dark: { dark: true, colors: { ...dark, ...lettersOnFills }, variables },
        light: { dark: false, colors: { ...light, ...lettersOnFills }, variables },
      },
    },
  }
}

export const uiKit = createVuetify(uiKitOptions())
