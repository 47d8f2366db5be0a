// The development server takes the run-time configuration from the stand-in, so that a sign-in works there too.
const port = Number(process.env.STAND_IN_PORT ?? 4300);

export default { '/assets/config': { target: `http://127.0.0.1:${port + 1}` } };
