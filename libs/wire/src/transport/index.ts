export { GRPC_TRANSPORT } from './grpc-transport.ts';
