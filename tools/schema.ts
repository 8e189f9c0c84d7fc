/** Prints what the service has to offer, as the stand-in has it: `npm run schema`. */
import { printSchema } from 'graphql';
import { runnerImport } from 'vite';

const { module } = await runnerImport<typeof import('../service/schemas.ts')>('./service/schemas.ts');
console.log(printSchema(module.schema));
