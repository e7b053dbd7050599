import forge from 'node-forge/lib/forge';
import 'node-forge/lib/des';
import 'node-forge/lib/md5';
import 'node-forge/lib/rsa';
import { Global } from './Global';
import { settings } from './settings';

function serverKey(): forge.pki.rsa.PublicKey {
  const xml = settings().rsaPublicKey;
  const number = (element: string) => {
    const base64 = new RegExp(`<${element}>\\s*(.+?)\\s*</${element}>`, 's').exec(xml)![1]!;
    return new forge.jsbn.BigInteger(forge.util.bytesToHex(forge.util.decode64(base64)), 16);
  };
  return forge.pki.rsa.setPublicKey(number('Modulus'), number('Exponent'));
}

/** For passwords and other secrets that a person types; at most 86 bytes under a key of 1024 bits. */
export function EncryptPwd(text: string): string {
  return forge.util.encode64(serverKey().encrypt(forge.util.encodeUtf8(text), 'RSA-OAEP'));
}

/** For the session token; at most 117 bytes under a key of 1024 bits. */
export function EncryptQCToken(text: string): string {
  return forge.util.encode64(serverKey().encrypt(forge.util.encodeUtf8(text), 'RSAES-PKCS1-V1_5'));
}

/** Triple-DES under a key from the server's configuration; nothing when the server gave none. */
export function TripleDESEncryptQCToken(text: string): string | undefined {
  const keyText = Global.dConfigMaster.KOVA_API_KEY;
  if (!keyText) {
    Global.LogManager.WriteLog('KOVA_API_KEY is missing', 'TripleDESEncryptQCToken', 'CommonMethods', '');
    return undefined;
  }
  const digest = forge.md.md5.create().update(forge.util.encodeUtf8(keyText)).digest().getBytes();
  const cipher = forge.cipher.createCipher('3DES-ECB', forge.util.createBuffer(digest + digest.slice(0, 8)));
  cipher.start({});
  cipher.update(forge.util.createBuffer(forge.util.encodeUtf8(text)));
  cipher.finish();
  return forge.util.encode64(cipher.output.getBytes());
}

/** The session token as the server wants it; nothing when it asks for a key that it did not give. */
export const encryptToken = (token: string): string | undefined =>
  usesTripleDES() ? TripleDESEncryptQCToken(token) : EncryptQCToken(token);

/** The server chooses the family through its configuration: RSA unless the switch says otherwise. */
function usesTripleDES(): boolean {
  return (Global.dConfigMaster.KOVA_TDES_MODE ?? 'OFF') !== 'OFF';
}

/** A password as the server wants it. Throws when the server asks for a key that it did not give. */
export function encryptPassword(text: string): string {
  const encrypted = usesTripleDES() ? TripleDESEncryptQCToken(text) : EncryptPwd(text);
  if (encrypted === undefined) throw new Error('A password could not be encrypted');
  return encrypted;
}
