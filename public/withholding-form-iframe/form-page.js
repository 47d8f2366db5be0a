/*
 * The page in the frame: it has the form engine draw a form, and tells the application around it what happens there.
 */
(() => {
  const KEYBOARD_ANIMATION_TIMEOUT = 500;
  const CHANGE_FOCUS_TIMEOUT = 250;
  const COMPONENTS = '.fe-component';
  const FIELDS = '.fe-component input, .fe-component textarea';
  const SELECTS = '.fe-component select';
  const CHOICES = 'input[type="radio"], input[type="checkbox"]';
  const TEXT_INPUTS = ['input[type="text"]', 'input[type="password"]', 'textarea']
    .map((field) => `${field}:not([readonly])`)
    .join();

  const platform = window.formEngineIonicPlatform;
  let activeField = null;
  let touched = null;
  let touchStart = null;

  /** "/" is the page's own origin, which it has from the application: nobody else gets the answers of a tax form. */
  const postMessageToParent = (eventName, fields = {}) => window.parent.postMessage({ eventName, ...fields }, '/');

  const isTextInput = (element) => element.matches(TEXT_INPUTS);
  const isSelect = (element) => element.matches('select');
  const form = () => window.$('.fe-container');

  function saveForm() {
    form().fe('validate', (result) => {
      if (result instanceof Error) postMessageToParent('UnhandledError', { error: result.message });
      else if (result) postMessageToParent('FormValidationFailed', { validationErrors: result });
      else {
        form().fe('getFormData', (formData) =>
          form().fe('getPreviewData', (previewData) =>
            postMessageToParent('FormSaveCompleted', { formData, previewData }),
          ),
        );
      }
    });
  }

  const getBlurMessage = (continueAction) => continueAction || 'IFrameElementBlurred';

  function blurActiveElement(continueAction) {
    if (activeField) {
      activeField.blur();
      if (platform === 'ios') window.focus();
    }
    setTimeout(
      () => postMessageToParent(getBlurMessage(continueAction), { shouldHideKeyboard: true }),
      KEYBOARD_ANIMATION_TIMEOUT,
    );
  }

  function focusOnElement(field) {
    postMessageToParent('IFrameElementFocused', { shouldHideKeyboard: false });
    activeField = field;
  }

  /** The keyboard stays for the next field. */
  function blurElement(field) {
    activeField = null;
    setTimeout(() => {
      const shouldHideKeyboard = !activeField && (isTextInput(field) || isSelect(field)) && platform === 'ios';
      postMessageToParent('IFrameBlurred', { shouldHideKeyboard });
    }, CHANGE_FOCUS_TIMEOUT);
  }

  const resizeIFrame = () => postMessageToParent('FormResized');

  /** On iOS a tap beside a field leaves it focused. */
  function handleTouchEventsToHideKeyboard() {
    document.addEventListener('touchstart', (event) => {
      event.stopImmediatePropagation();
      const { clientX, clientY } = event.touches[0];
      touchStart = { clientX, clientY };
    });
    document.addEventListener('touchend', (event) => {
      event.stopImmediatePropagation();
      const { clientX, clientY } = event.changedTouches[0];
      if (clientX !== touchStart?.clientX || clientY !== touchStart.clientY) return;
      const lastTouched = touched;
      touched = event.target;
      if (activeField && !isTextInput(touched) && !isSelect(touched)) activeField.blur();
      else if (!isTextInput(touched) && !isSelect(touched) && lastTouched && isSelect(lastTouched)) {
        postMessageToParent('IFrameElementBlurred', { shouldHideKeyboard: true });
      }
    });
  }

  const blurSelectOnChange = ({ target }) => {
    if (target.matches(SELECTS)) target.blur();
  };

  /** A link that is followed here would put its page in the place of the half-filled form. Some come with an answer. */
  function keepLinksOutside(event) {
    const link = event.target.closest('a[href^="http"]');
    if (!link) return;
    event.preventDefault();
    postMessageToParent('InstructionUrlClicked', { instructionUrl: link.getAttribute('href') });
  }

  function formIsReady() {
    postMessageToParent('FormLoaded');
    const sizes = new ResizeObserver(resizeIFrame);
    for (const component of document.querySelectorAll(COMPONENTS)) sizes.observe(component);

    if (platform === 'browser') return;
    document.addEventListener('focusin', ({ target }) => {
      if (target.matches(FIELDS)) focusOnElement(target);
    });
    document.addEventListener('focusout', ({ target }) => {
      if (target.matches(FIELDS)) blurElement(target);
    });
    document.addEventListener('click', ({ target }) => {
      if (!target.matches(CHOICES)) return;
      if (platform === 'ios') target.focus();
      resizeIFrame();
    });
    if (platform !== 'ios') return;
    handleTouchEventsToHideKeyboard();
    document.addEventListener('change', blurSelectOnChange);
  }

  document.addEventListener('click', keepLinksOutside, true);
  try {
    const options = {
      baseUrl: window.formEngineBaseUrl,
      formPath: window.formEngineFormPath,
      enableFieldErrors: true,
      enableSummaryErrors: true,
    };
    form().fe('init', options, window.formEnginePrefillData, formIsReady);

    window.addEventListener('message', ({ source, origin, data }) => {
      if (source !== window.parent || origin !== window.origin) return;
      if (data?.eventName === 'FormSaveInitiated') saveForm();
      else if (data?.eventName === 'BlurActiveElement') blurActiveElement(data.continueAction);
    });
  } catch (error) {
    postMessageToParent('FormLoadFailed', { error: error.message });
  }
})();
