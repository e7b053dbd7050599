export { amountOf } from '@/core/numbers';
