#include "engine/files/Compress.h"

#include "engine/core/Error.h"

#include <zlib.h>

namespace engine {

Bytes Deflate(std::string_view plain, Compression kind) {
    z_stream stream = {};
    int window = kind == Compression::Gzip ? 15 + 16 : 15;
    // Higher levels take three times as long and save only a few per cent.
    if (deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, window, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw Error("no memory to compress");
    Bytes packed(deflateBound(&stream, plain.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(plain.data()));
    stream.avail_in = uInt(plain.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    int result = deflate(&stream, Z_FINISH);
    deflateEnd(&stream);
    if (result != Z_STREAM_END) throw Error("{} bytes could not be compressed", plain.size());
    packed.resize(stream.total_out);
    return packed;
}

// Estimates the size of the unpacked data in bytes.
static size_t Expected(std::string_view packed) {
    if (packed.size() < 18 || !packed.starts_with("\x1f\x8b"))
        return std::max<size_t>(4 * packed.size(), 4096);
    // A gzip stream ends with its unpacked length, which is wrong if the stream is damaged. Limit the length
    // to 1032 times the stream's size, because no stream unpacks to more.
    uint32_t length;
    std::memcpy(&length, packed.data() + packed.size() - sizeof length, sizeof length);
    return std::clamp<size_t>(length, 1, 1032 * packed.size());
}

Bytes Inflate(std::string_view packed, size_t most) {
    z_stream stream = {};
    if (inflateInit2(&stream, 15 + 32) != Z_OK) throw Error("no memory to decompress");
    std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, &inflateEnd);
    Bytes plain(std::min(Expected(packed), most), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = uInt(packed.size());
    for (;;) {
        stream.next_out = reinterpret_cast<Bytef*>(plain.data()) + stream.total_out;
        stream.avail_out = uInt(plain.size() - stream.total_out);
        int result = inflate(&stream, Z_FINISH);
        if (result == Z_STREAM_END) break;
        if (stream.avail_out != 0 || (result != Z_OK && result != Z_BUF_ERROR))
            throw Error("compressed data breaks at byte {} of {}", stream.total_in, packed.size());
        if (plain.size() >= most) throw Error("compressed data unpacks to more than {} bytes", most);
        plain.resize(std::min(2 * plain.size(), most));
    }
    plain.resize(stream.total_out);
    return plain;
}

}
