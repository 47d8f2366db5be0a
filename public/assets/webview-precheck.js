/*
 * Runs on Android before the application, for web views that are too old to run that at all. They have to understand
 * this file: nothing newer than the language of 2009, and no file beside it.
 */
(function () {
  var MINIMUM = 44;
  var LOGGER = 'https://logging.orvo.example';
  var CAPTION =
    'Your version of WebView isn’t supported. You’ll need to update it from the Play Store. ' +
    'After the update, quit the Pellix App and open it again.';

  function ask(action, answered, failed) {
    window.cordova.exec(answered, failed, 'WebViewChecker', action, []);
  }

  function report(level, text, details) {
    var record = {
      msg: 'webview-precheck: ' + text,
      supportCode: null,
      correlationId: null,
      build: null,
      tenantId: null,
      device: null,
      version: '2.52.2-master+24202',
      app: 'pellix-app',
      type: 'msg',
      lvl: level,
      timestamp: new Date().toISOString(),
    };
    if (details) record.log_context = details;
    var request = new XMLHttpRequest();
    request.open('POST', LOGGER + '/bulk/', true);
    request.send(JSON.stringify(record));
  }

  function reportError(error) {
    var failure = error instanceof Error ? { message: error.message } : error;
    report('error', 'error caught!', { error: JSON.stringify(failure, null, 2) });
  }

  function add(parent, tag, id, text) {
    var element = document.createElement(tag);
    if (id) element.id = id;
    element.textContent = text;
    parent.appendChild(element);
    return element;
  }

  function askForUpdate() {
    var shell = window.Capacitor;
    if (shell && shell.nativePromise) shell.nativePromise('SplashScreen', 'hide', {});
    report('warn', 'WebView Version is less than 44!');

    var style = document.createElement('link');
    style.rel = 'stylesheet';
    style.href = 'assets/webview-precheck.css';
    document.head.appendChild(style);

    document.body.innerHTML = '';
    add(document.body, 'h1', '', 'Update Required');
    add(document.body, 'p', 'caption', CAPTION);
    add(document.body, 'button', 'update-btn', 'View Update').onclick = function () {
      ask('openGooglePlayPage', null, reportError);
    };
  }

  function check(packageInfo) {
    try {
      if (!packageInfo || !packageInfo.versionName) return;
      var major = parseInt(packageInfo.versionName.split('.')[0], 10);
      if (major && major < MINIMUM) askForUpdate();
    } catch (error) {
      reportError(error);
    }
  }

  document.addEventListener('deviceready', function () {
    if (window.cordova && window.cordova.exec) ask('getCurrentWebViewPackageInfo', check, reportError);
  });
})();
