/** Colour tokens that elements look up by name, with the colours of an unbranded app. `orvo.css` sets the same. */
export const paletteTokens: Record<string, string> = {
  '--orvo_sys_color_brand': '#005151',
  '--orvo_sys_color_brand_contrast': '#ffffff',
  '--orvo_sys_color_action_enabled': '#0176b2',
  '--orvo_sys_color_success': '#008060',
  '--orvo_sys_color_success_onDark': '#00ad82',
  '--orvo_sys_color_warning': '#cc7300',
  '--orvo_sys_color_warning_onDark': '#e68200',
  '--orvo_sys_color_info': '#617bff',
  '--orvo_sys_color_info_onDark': '#7a91ff',
  '--orvo_sys_color_important': '#dc0c22',
  '--orvo_sys_color_important_onDark': '#f86876',
  '--orvo_sys_color_cvd_charcoal': '#323232',
  '--orvo_sys_color_cvd_orange': '#e69f00',
  '--orvo_sys_color_cvd_lightBlue': '#56b4e9',
  '--orvo_sys_color_cvd_green': '#009e73',
  '--orvo_sys_color_cvd_yellow': '#f0e442',
  '--orvo_sys_color_cvd_blue': '#0072b2',
  '--orvo_sys_color_cvd_vermillion': '#d55e00',
  '--orvo_sys_color_cvd_pink': '#cc79a7',
};

/** A token's colour as branding has it now. */
export const tokenColor = (token: string, fallback: string): string => `var(${token}, ${fallback})`;

export const highEmphasisOnLight = tokenColor('--orvo_sys_color_text_highEmphasis_onLight', 'rgba(0, 0, 0, 0.87)');

const fixedColors: Record<string, string> = {
  disabled: 'rgba(0,0,0, 0.2)',
  'disabled-on-dark': 'rgba(255,255,255, 0.3)',
  white: '#FFFFFF',
};

const colorVision = ['charcoal', 'orange', 'lightBlue', 'green', 'yellow', 'blue', 'vermillion', 'pink'];

/** Menus name their icons' colour as a style variable: "$orvo-icon-enabled-on-light". */
const tokenOfVariable = (name: string) => {
  const words = name
    .slice('$orvo-'.length)
    .replace(/-(on|high|mid)-(\w)/g, (_, word: string, letter: string) => `_${word}${letter.toUpperCase()}`);
  return `--orvo_sys_color_${words.replace(/-/g, '_')}`;
};

/** A colour name of the library as a CSS colour; any other text passes through, so that CSS colours can be given. */
export function resolvePaletteColor(name: string | null | undefined): string | undefined {
  if (!name) return undefined;
  if (name in fixedColors) return fixedColors[name];
  if (name.startsWith('$orvo-')) return `var(${tokenOfVariable(name)})`;
  const word = name === 'action' ? 'action_enabled' : colorVision.includes(name) ? `cvd_${name}` : name;
  const token = Object.entries(paletteTokens).find(
    ([key]) => key.includes(`_sys_color_${word}`) && !key.includes(`${word}_`), // brand isn't brand_contrast
  );
  return token ? tokenColor(...token) : name;
}
