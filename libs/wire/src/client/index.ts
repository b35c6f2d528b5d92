export { GRPC_TRANSPORT } from '../transport/index.ts';
export {
  type MessageStream,
  type PendingCall,
  type GrpcClient,
  grpcClient,
} from './grpc-client.ts';
export { GrpcError } from './grpc-error.ts';
export { grpcWebTransport } from './grpc-web-transport.ts';
