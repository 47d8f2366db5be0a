/*
 * Runs on the page that Android shows in place of the application where its web view is too old to run that at all. It has
 * to understand this file: nothing newer than the language of 2009, and no file beside it.
 */
(function () {
  // Shells also show this page after a navigation that was broken off. Chrome knows these colours from version 111 on.
  if (window.CSS && CSS.supports && CSS.supports('color', 'color-mix(in srgb, red, blue)')) {
    // not before this page has loaded: that would be broken off as well
    window.onload = function () {
      setTimeout(function () {
        location.replace('./');
      }, 0);
    };
    return;
  }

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
