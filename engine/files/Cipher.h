#pragma once

#include "engine/files/DataFolder.h"

namespace engine {

// AES in CBC mode with PKCS#7 padding; the key's length of 16 or 32 bytes chooses the kind. Both throw when a
// length is off, and Decipher when the text was not made with this key.
Bytes Encipher(std::string_view plain, std::string_view key, std::string_view vector);
Bytes Decipher(std::string_view enciphered, std::string_view key, std::string_view vector);

Bytes HmacSha256(std::string_view text, std::string_view key);
Bytes Sha256(std::string_view text);
Bytes Md5(std::string_view text);
Bytes RandomBytes(size_t count);
// Takes the same time wherever they differ.
bool SameSecret(std::string_view a, std::string_view b);

std::string ToHex(std::string_view bytes);
std::string ToBase64(std::string_view bytes);
Bytes FromBase64(std::string_view text);

}
