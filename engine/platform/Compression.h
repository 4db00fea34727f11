#pragma once
// Compresses texts, and encodes bytes as text.

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A raw deflate stream, without any header.
std::string Deflate(std::string_view bytes);
/// Nothing when the bytes are no such stream, or when the result would be larger than `maxBytes`.
std::optional<std::string> Inflate(std::string_view bytes, size_t maxBytes = 16 << 20);

/// Standard alphabet, with padding.
std::string Base64Encode(std::string_view bytes);
/// None when it is not Base64. White space is passed over.
std::optional<std::string> Base64Decode(std::string_view text);

}  // namespace engine
