#pragma once

#include "engine/files/DataFolder.h"

namespace engine {

enum class Compression { Zlib, Gzip };

Bytes Deflate(std::string_view plain, Compression kind = Compression::Zlib);
// Unpacks data in the Zlib or Gzip format. Throws if the data is damaged or unpacks to more than `most`
// bytes.
Bytes Inflate(std::string_view packed, size_t most = 512 << 20);

}
