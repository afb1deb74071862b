#pragma once

#include "engine/files/DataFolder.h"

namespace engine {

// AES in CBC mode with PKCS#7 padding. The key must have 16 or 32 bytes, and the initialisation vector 16.
// Both functions throw on other lengths.
Bytes Encipher(std::string_view plain, std::string_view key, std::string_view vector);
// Throws if the length or the padding of `enciphered` is invalid. A wrong key almost always makes the padding
// invalid. Damage that leaves the padding valid isn't noticed.
Bytes Decipher(std::string_view enciphered, std::string_view key, std::string_view vector);

Bytes HmacSha256(std::string_view text, std::string_view key);
Bytes Sha256(std::string_view text);
Bytes Md5(std::string_view text);
Bytes RandomBytes(size_t count);
// Compares in constant time, so that the duration doesn't reveal at which byte the texts differ.
bool SameSecret(std::string_view a, std::string_view b);

std::string ToHex(std::string_view bytes);
std::string ToBase64(std::string_view bytes);
Bytes FromBase64(std::string_view text);

}
