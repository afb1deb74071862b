/*
 * Encrypts, hashes, signs and encodes byte strings with OpenSSL. Encipher and Decipher share Run
 * and differ only in its direction flag, while Sha256 and Md5 share Digest. Run, Digest and the
 * Base64 functions give OpenSSL a buffer with room for the longest possible result, then cut it to
 * the size that was reported.
 */
#include "engine/files/Cipher.h"

#include "engine/core/Error.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

namespace engine {
namespace {

const unsigned char* Raw(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Raw(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// The algorithms are looked up only once: for a short text, the lookup takes longer than the encryption.
const EVP_CIPHER* AesOf(size_t keySize) {
    static const EVP_CIPHER* const aes128 = EVP_CIPHER_fetch(nullptr, "AES-128-CBC", nullptr);
    static const EVP_CIPHER* const aes256 = EVP_CIPHER_fetch(nullptr, "AES-256-CBC", nullptr);
    return keySize == 16 ? aes128 : keySize == 32 ? aes256 : nullptr;
}

const EVP_MD* Sha256Kind() {
    static const EVP_MD* const kind = EVP_MD_fetch(nullptr, "SHA256", nullptr);
    return kind;
}

const EVP_MD* Md5Kind() {
    static const EVP_MD* const kind = EVP_MD_fetch(nullptr, "MD5", nullptr);
    return kind;
}

Bytes Run(std::string_view input, std::string_view key, std::string_view vector, bool encipher) {
    const EVP_CIPHER* cipher = AesOf(key.size());
    // OpenSSL gets bare pointers to the key and the vector without their lengths, so both sizes
    // must be checked before the call.
    if (!cipher || vector.size() != 16)
        throw Error("AES takes a key of 16 or 32 bytes and a vector of 16, not {} and {}", key.size(),
                    vector.size());
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                            &EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes, so one more block is enough room: 16 plain bytes become 32, and
    // 17 become 32 too.
    Bytes output(input.size() + 16, '\0');
    int size = 0, rest = 0;
    // The steps must run in this order. The final call handles the last block and its padding, and
    // writes behind the `size` bytes that the update has produced.
    bool done = EVP_CipherInit_ex(context.get(), cipher, nullptr, Raw(key), Raw(vector), encipher) == 1 &&
                EVP_CipherUpdate(context.get(), Raw(output), &size, Raw(input), int(input.size())) == 1 &&
                EVP_CipherFinal_ex(context.get(), Raw(output) + size, &rest) == 1;
    if (!done)
        throw Error("{} bytes can't be {} with this key", input.size(),
                    encipher ? "enciphered" : "deciphered");
    output.resize(size_t(size + rest));
    return output;
}

Bytes Digest(std::string_view text, const EVP_MD* kind) {
    // This is room for the longest digest; `size` then cuts it to 32 bytes for SHA-256 or 16 for
    // MD5.
    Bytes digest(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    if (EVP_Digest(text.data(), text.size(), Raw(digest), &size, kind, nullptr) != 1)
        throw Error("the digest can't be computed");
    digest.resize(size);
    return digest;
}

}

Bytes Encipher(std::string_view plain, std::string_view key, std::string_view vector) {
    return Run(plain, key, vector, true);
}

Bytes Decipher(std::string_view enciphered, std::string_view key, std::string_view vector) {
    return Run(enciphered, key, vector, false);
}

Bytes HmacSha256(std::string_view text, std::string_view key) {
    Bytes digest(32, '\0');
    unsigned size = 0;
    std::unique_ptr<HMAC_CTX, decltype(&HMAC_CTX_free)> context(HMAC_CTX_new(), &HMAC_CTX_free);
    bool done = HMAC_Init_ex(context.get(), key.data(), int(key.size()), Sha256Kind(), nullptr) == 1 &&
                HMAC_Update(context.get(), Raw(text), text.size()) == 1 &&
                HMAC_Final(context.get(), Raw(digest), &size) == 1;
    if (!done) throw Error("the signature can't be computed");
    return digest;
}

Bytes Sha256(std::string_view text) { return Digest(text, Sha256Kind()); }
Bytes Md5(std::string_view text) { return Digest(text, Md5Kind()); }

Bytes RandomBytes(size_t count) {
    // Fetch random bytes in advance: 4096 bytes take hardly longer than a single byte.
    static constexpr size_t page = 4096;
    // Each thread has its own store, so no lock is needed.
    thread_local Bytes store;
    if (store.size() < count) {
        store.resize(std::max(page, count));
        if (RAND_bytes(Raw(store), int(store.size())) != 1) throw Error("no random bytes could be generated");
    }
    // Taking bytes from the end lets the store shrink without moving the rest: after a first
    // request for 16 bytes, 4080 are left.
    Bytes bytes = store.substr(store.size() - count);
    store.resize(store.size() - count);
    return bytes;
}

bool SameSecret(std::string_view a, std::string_view b) {
    // The sizes must be compared first, because CRYPTO_memcmp reads a.size() bytes from both
    // texts.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

std::string ToHex(std::string_view bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(2 * bytes.size());
    // The byte must be unsigned: as a negative char, 0xAF would give a negative index instead of
    // 10 and 15.
    for (unsigned char byte : bytes)
        text += {digits[byte >> 4], digits[byte & 15]};
    return text;
}

std::string ToBase64(std::string_view bytes) {
    // Every 3 bytes, or the rest of them, become 4 characters, and the library appends a null
    // character: 4 bytes need 8 + 1. The resize drops the null.
    std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0');
    text.resize(size_t(EVP_EncodeBlock(Raw(text), Raw(bytes), int(bytes.size()))));
    return text;
}

Bytes FromBase64(std::string_view text) {
    Bytes bytes(3 * (text.size() / 4) + 3, '\0');
    // Base64 comes in groups of 4 characters, so other lengths are refused without decoding.
    // "TQ==" decodes to 3 bytes, of which the two for the padding are subtracted below, leaving 1.
    int size = text.size() % 4 ? -1 : EVP_DecodeBlock(Raw(bytes), Raw(text), int(text.size()));
    if (size < 0) throw Error("the text is no Base64");
    // The library counts the padding as bytes.
    size -= int(text.ends_with('=')) + int(text.ends_with("=="));
    bytes.resize(size_t(size));
    return bytes;
}

}
