/*
 * Offers three health requests without path fields or declared answers, and an upload that sends a
 * form of undeclared shape.
 */
import { ApiOperations, form } from './operation'

export class HealthApi extends ApiOperations {
  getHealthLive = this.operation('GET', '/v1/health/live')
  getHealthReady = this.operation('GET', '/v1/health/ready')
  getHealthCheck = this.operation('GET', '/v1/health')
}

export class UploadsApi extends ApiOperations {
  uploadFile = this.operation('POST', '/v1/uploads', form())
}
