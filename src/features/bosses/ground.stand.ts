export { wait } from '#stand/ground';
