/** Stores files with the backend. The app provides it. */
export abstract class FileUploader {
  /** Answers the reference under which the file is stored. */
  abstract uploadFile(file: File): Promise<string>;
}
