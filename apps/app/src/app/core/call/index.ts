export { provideGrpcTransport } from './provide-grpc-transport.ts';
