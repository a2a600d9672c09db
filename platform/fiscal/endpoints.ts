/*
 * Joins the endpoint lists of the fiscal modules into one flat array. Paths and rights stay with
 * each module, and a new module's endpoints join this list only once they are spread in here.
 */
import type { Endpoint } from '../server/endpoint.ts'
import { cashReportEndpoints } from './cashReport.ts'
import { correctionEndpoints } from './corrections.ts'
import { drawerEndpoints } from './drawer.ts'
import { emergencyEndpoints } from './emergency.ts'
import { intentEndpoints } from './intent.ts'
import { invoiceEndpoints } from './invoices/endpoints.ts'
import { memoryEndpoints } from './memory.ts'
import { receiptEndpoints } from './receipts.ts'
import { reportEndpoints } from './reports.ts'
import { printerSetupEndpoints } from './setup.ts'

export const fiscalEndpoints: Endpoint[] = [
  ...emergencyEndpoints,
  ...receiptEndpoints,
  ...correctionEndpoints,
  ...reportEndpoints,
  ...drawerEndpoints,
  ...memoryEndpoints,
  ...cashReportEndpoints,
  ...printerSetupEndpoints,
  ...invoiceEndpoints,
  ...intentEndpoints,
]
