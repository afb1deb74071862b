#pragma once

#include "engine/files/DataFolder.h"

namespace engine {

enum class Compression { Zlib, Gzip };

Bytes Deflate(std::string_view plain, Compression kind = Compression::Zlib);
// Reads both kinds. Throws when the stream is damaged, cut, or longer than `most` bytes when unpacked.
Bytes Inflate(std::string_view packed, size_t most = 512 << 20);

}
