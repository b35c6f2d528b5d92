/*
 * Fetches the categories through the gRPC client of `CategoryManager`: `getAllCategories` sends an
 * empty request, unwraps the `category` list and rejects if the call fails.
 */
import { Service } from '@angular/core';
import type { Category } from '#generated/category';
import { CategoryManager } from '#generated/services/category_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';

@Service()
export class CategoryService {
  private readonly client = grpcClient(CategoryManager);

  /** Returns the categories of all types. */
  async getAllCategories(): Promise<readonly Category[]> {
    return (await this.client.getAllCategories({})).category;
  }
}
