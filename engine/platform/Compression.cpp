/*
 * Packs bytes into raw deflate streams with zlib, and turns bytes into Base64 text and back. The
 * two pairs are independent and keep no state between calls. Both decoders return nothing on
 * malformed input instead of a partial result.
 */
#include "engine/platform/Compression.h"

#include <zlib.h>

#include <cstdint>

namespace engine {

static constexpr int RAW_STREAM = -15;  // the largest window; negative: no header

std::string Deflate(std::string_view bytes) {
    z_stream stream{};
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, RAW_STREAM, 8, Z_DEFAULT_STRATEGY);
    // deflateBound gives the largest size the result can have, so one call with Z_FINISH is
    // enough; the string is then cut to the bytes really written.
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

std::optional<std::string> Inflate(std::string_view bytes, size_t maxBytes) {
    z_stream stream{};
    inflateInit2(&stream, RAW_STREAM);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());

    std::string unpacked;
    int result = Z_OK;
    // A stream cut short stops making progress, and zlib's error then ends the loop. The size is
    // tested per chunk, so at most 4096 bytes beyond the limit are held.
    while (result == Z_OK && unpacked.size() <= maxBytes) {
        char chunk[4096];
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof chunk;
        result = inflate(&stream, Z_NO_FLUSH);
        unpacked.append(chunk, sizeof chunk - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END || unpacked.size() > maxBytes) return std::nullopt;
    return unpacked;
}

static constexpr char BASE64[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string Base64Encode(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        const size_t count = std::min<size_t>(3, bytes.size() - i);
        uint32_t group = 0;
        // Missing bytes count as zero. For the single byte "M" (77) the group is 0x4D0000, whose
        // first two six-bit values are 19 and 16, and the text is "TQ==".
        for (size_t k = 0; k < 3; ++k) group = group << 8 | (k < count ? uint8_t(bytes[i + k]) : 0);
        for (size_t k = 0; k < 4; ++k) text += k <= count ? BASE64[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::optional<std::string> Base64Decode(std::string_view text) {
    std::string bytes;
    uint32_t group = 0;
    int letters = 0, padding = 0;
    for (const char letter : text) {
        if (letter == ' ' || letter == '\n' || letter == '\r' || letter == '\t') continue;
        const char* found = letter ? std::char_traits<char>::find(BASE64, 64, letter) : nullptr;
        if (letter == '=') {
            ++padding;
        } else if (!found || padding) {
            // A letter after padding is refused too, so padding can stand only at the end.
            return std::nullopt;
        }
        // '=' adds six zero bits, which keeps a padded group aligned: "TQ==" has two, so 3 - 2 = 1
        // byte is taken from the top.
        group = group << 6 | (found ? uint32_t(found - BASE64) : 0);
        if (++letters % 4 == 0) {
            if (padding > 2) return std::nullopt;
            for (int k = 0; k < 3 - padding; ++k) bytes += char(group >> (16 - 8 * k) & 255);
            group = 0;
        }
    }
    if (letters % 4 || padding > 2) return std::nullopt;
    return bytes;
}

}  // namespace engine
