// What only a demonstration needs, in one file that nobody else has to fetch.
export { takeDemoHandoff } from './demoHandoff'
export { demoRouterHistory } from './demoHistory'
