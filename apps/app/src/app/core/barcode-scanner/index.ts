export { BarcodeScanner, type BarcodeScanResult, type BarcodeReader } from './barcode-scanner.ts';
