/*
 * Runs on the page that Android shows in place of the application where its web view is too old to run that at all. It has
 * to understand this file: nothing newer than the language of 2009, and no file beside it.
 */
(function () {
  var LOGGER = 'https://logging.orvo.example';
  var shell = window.Capacitor;
  if (shell && shell.nativePromise) shell.nativePromise('SplashScreen', 'hide', {});

  var record = {
    msg: 'webview-precheck: WebView Version is too old!',
    supportCode: null,
    correlationId: null,
    build: null,
    tenantId: null,
    device: { ua: navigator.userAgent },
    version: '2.52.2-master+24202',
    app: 'pellix-app',
    type: 'msg',
    lvl: 'warn',
    timestamp: new Date().toISOString(),
  };
  var request = new XMLHttpRequest();
  request.open('POST', LOGGER + '/bulk/', true);
  request.send(JSON.stringify(record));
})();
