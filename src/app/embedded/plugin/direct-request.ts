import { HttpHeader } from './window-relay';

const DEFAULT_BASE = 'https://demo.meridane.example';

export interface RequestOptions {
  readonly headers?: readonly HttpHeader[];
  readonly body?: string;
}

/** Without a page of the workforce application the server is asked from here. Any refusal rejects with the request. */
export function directRequest(
  endpoint: string,
  method = 'GET',
  { headers = [], body }: RequestOptions = {},
  server = DEFAULT_BASE,
  log: (text: string) => void = () => undefined,
): Promise<XMLHttpRequest> {
  return new Promise((resolve, reject) => {
    const url = `${server}/${endpoint}`;
    const request = new XMLHttpRequest();
    log(`makeRequest URL: ${url}`);
    request.open(method, url);
    for (const { name, value } of headers) request.setRequestHeader(name, value);
    const secureHeader = sessionStorage.getItem('SECURE_APP_HEADER');
    if (secureHeader) request.setRequestHeader('mobileapp', secureHeader);
    request.onloadend = () => {
      log(`makeRequest result URL: ${url} Status: ${request.status}`);
      if (request.status >= 200 && request.status <= 299) resolve(request);
      // eslint-disable-next-line @typescript-eslint/prefer-promise-reject-errors -- the caller reads status and text
      else reject(request);
    };
    request.send(body);
  });
}
