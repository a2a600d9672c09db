/** What can be done about one order. */
export interface TakeoutCardEmits {
  pay: [method: 'cash' | 'card']
  print: []
  handOver: []
  toCourier: []
  scanCourier: []
  check: []
  cancel: []
}
