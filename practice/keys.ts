import { generateKeyPairSync } from 'node:crypto';
import forge from 'node-forge';

/** The broker's own key pair, made at each start; the app gets the public half with its settings. */
export class BrokerKeys {
  readonly publicKey: string;
  private privateKey: forge.pki.rsa.PrivateKey;

  constructor() {
    const pair = generateKeyPairSync('rsa', {
      modulusLength: 1024,
      publicKeyEncoding: { type: 'spki', format: 'pem' },
      privateKeyEncoding: { type: 'pkcs1', format: 'pem' },
    });
    this.privateKey = forge.pki.privateKeyFromPem(pair.privateKey);
    const { n, e } = forge.pki.publicKeyFromPem(pair.publicKey);
    const base64 = (number: forge.jsbn.BigInteger) =>
      Buffer.from(number.toString(16).replace(/^(?=(..)*.$)/, '0'), 'hex').toString('base64');
    this.publicKey = `<RSAKeyValue><Modulus>${base64(n)}</Modulus><Exponent>${base64(e)}</Exponent></RSAKeyValue>`;
  }

  /** A session token, as the gateway sends it. Throws when it was not encrypted with the public key. */
  decryptToken(encrypted: string): string {
    return this.decrypt(encrypted, 'RSAES-PKCS1-V1_5');
  }

  /** A password, as it stands in a request: with its "/" and "=" replaced. */
  decryptPassword(encrypted: string): string {
    return this.decrypt(restoreDelimiters(encrypted), 'RSA-OAEP');
  }

  private decrypt(encrypted: string, scheme: 'RSAES-PKCS1-V1_5' | 'RSA-OAEP'): string {
    return forge.util.decodeUtf8(this.privateKey.decrypt(forge.util.decode64(encrypted), scheme));
  }
}

/** An encrypted text has them replaced where it stands among the fields of a request. */
export const restoreDelimiters = (encrypted: string): string =>
  encrypted.replaceAll('::', '/').replaceAll('**', '=');

/** Decrypts what the app encrypts with Triple-DES under the configured key text. */
export function decryptTripleDES(encrypted: string, keyText: string): string {
  const digest = forge.md.md5.create().update(forge.util.encodeUtf8(keyText)).digest().getBytes();
  const key = forge.util.createBuffer(digest + digest.slice(0, 8));
  const decipher = forge.cipher.createDecipher('3DES-ECB', key);
  decipher.start({});
  decipher.update(forge.util.createBuffer(forge.util.decode64(encrypted)));
  if (!decipher.finish()) throw new Error('Not encrypted with this key');
  return forge.util.decodeUtf8(decipher.output.getBytes());
}
