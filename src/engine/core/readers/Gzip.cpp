#include "engine/core/readers/Gzip.h"

#include "engine/core/Errors.h"

#include <memory>
#include <zlib.h>

namespace {

constexpr int kZlib = MAX_WBITS, kGzip = MAX_WBITS + 16; // how zlib is told the frame
constexpr size_t kPart = 1 << 30;                        // it counts in 32 bits

// Feeds the bytes in and collects what comes out; both directions of zlib work alike.
std::string Run(z_stream& stream, int (*step)(z_stream*, int), std::string_view bytes, size_t limit, std::string result)
{
    int state = Z_OK;
    while (state == Z_OK) {
        if (stream.avail_in == 0) {
            const std::string_view part = bytes.substr(0, kPart);
            stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(part.data()));
            stream.avail_in = static_cast<uInt>(part.size());
            bytes.remove_prefix(part.size());
        }
        char buffer[1 << 15];
        stream.next_out = reinterpret_cast<Bytef*>(buffer);
        stream.avail_out = sizeof buffer;
        state = step(&stream, bytes.empty() ? Z_FINISH : Z_NO_FLUSH);
        if (state == Z_BUF_ERROR && stream.avail_out == 0) state = Z_OK; // only the buffer was full
        const size_t count = sizeof buffer - stream.avail_out;
        if (count > limit - result.size()) throw OverflowError("unpacked bytes beyond the limit");
        result.append(buffer, count);
    }
    if (state != Z_STREAM_END) throw FormatError("damaged packed bytes");
    return result;
}

std::string Pack(std::string_view bytes, int frame)
{
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, frame, 8, Z_DEFAULT_STRATEGY) != Z_OK) throw std::bad_alloc();
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, deflateEnd);
    return Run(stream, deflate, bytes, SIZE_MAX, {});
}

std::string Unpack(std::string_view packed, int frame, size_t limit)
{
    z_stream stream{};
    if (inflateInit2(&stream, frame) != Z_OK) throw std::bad_alloc();
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
    std::string result = Run(stream, inflate, packed, limit, {});
    // A gzip file may be several ones in a row.
    while (frame == kGzip && stream.avail_in > 0 && *stream.next_in == 0x1F) {
        const std::string_view rest(reinterpret_cast<const char*>(stream.next_in), stream.avail_in);
        inflateReset(&stream);
        stream.avail_in = 0;
        result = Run(stream, inflate, rest, limit, std::move(result));
    }
    return result;
}

}

std::string PackGzip(std::string_view bytes) { return Pack(bytes, kGzip); }
std::string PackZlib(std::string_view bytes) { return Pack(bytes, kZlib); }
std::string UnpackGzip(std::string_view packed, size_t limit) { return Unpack(packed, kGzip, limit); }
std::string UnpackZlib(std::string_view packed, size_t limit) { return Unpack(packed, kZlib, limit); }
