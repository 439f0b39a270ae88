/*
 * Encrypts and decrypts bytes and texts with AES-128 through OpenSSL. The text methods wrap the
 * byte methods, adding UTF-8 and Base64, and both directions end in crypted().
 */
#include "foundation/io/AES128.h"

#include "foundation/io/Base64.h"
#include "foundation/text/TextEncoding.h"

#include <openssl/evp.h>

#include <limits>
#include <memory>

namespace {

const int s_nBlockSize = 16;

QByteArray crypted(const QString &key, const QByteArray &data, bool encrypts)
{
    // OpenSSL takes lengths as int, and the result may be a block longer than the data.
    if (data.size() > std::numeric_limits<int>::max() - s_nBlockSize)
        return {};
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    // The cut counts bytes, so it may split a character; both directions cut alike.
    const QByteArray keyBlock = key.toUtf8().leftJustified(s_nBlockSize, '\0', true);
    // Padding adds 1 to 16 bytes: 5 bytes become 16, and 16 become 32.
    QByteArray result(data.size() + s_nBlockSize, '\0');
    auto *out = reinterpret_cast<uchar *>(result.data());
    int size = 0;
    int rest = 0;
    if (!context ||
        !EVP_CipherInit_ex(context.get(), EVP_aes_128_ecb(), nullptr, reinterpret_cast<const uchar *>(keyBlock.data()),
                           nullptr, int(encrypts)) ||
        !EVP_CipherUpdate(context.get(), out, &size, reinterpret_cast<const uchar *>(data.data()), int(data.size())) ||
        !EVP_CipherFinal_ex(context.get(), out + size, &rest))
        return {};
    // The last step writes behind the first one's output, so both counts make up the length.
    result.truncate(size + rest);
    return result;
}

} // namespace

QString AES128::AES128EncryptString(const QString &text, const QString &key)
{
    const QByteArray data = AES128EncryptWithKey(key, text.toUtf8());
    return data.isNull() ? QString() : Base64::base64String(data);
}

QString AES128::AES128DecryptString(const QString &text, const QString &key)
{
    const QByteArray data = AES128DecryptWithKey(key, QByteArray::fromBase64(text.toLatin1()));
    // Tests for null, not for empty: an encrypted empty text decrypts to no bytes without having
    // failed.
    return data.isNull() ? QString() : TextEncoding::decode(data, TextEncoding::Utf8);
}

QByteArray AES128::AES128EncryptWithKey(const QString &key, const QByteArray &data)
{
    return crypted(key, data, true);
}

QByteArray AES128::AES128DecryptWithKey(const QString &key, const QByteArray &data)
{
    return crypted(key, data, false);
}
