// The local platform tells the client where its backend is, and stands in for the hosted services.
const target = process.env.LOCAL_PLATFORM ?? 'http://localhost:4300';
export default {
  '/config.json': { target, changeOrigin: true },
  '/local-platform': { target, changeOrigin: true },
};
