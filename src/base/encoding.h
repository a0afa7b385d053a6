#pragma once
// Bytes as text and back, and compressed.

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace base {

std::string Base64(std::string_view bytes);
std::string Base64Url(std::string_view bytes);  // for addresses and tokens: "-_" and no padding
std::optional<std::string> FromBase64(std::string_view text);  // of either kind

std::string PercentEncode(std::string_view text);  // safe as one value in an address
std::string PercentDecode(std::string_view text);  // a "%" that belongs to nothing stays

std::string Gzip(std::string_view bytes);
// None for broken data and for more than `limit` bytes: a small message can unfold into gigabytes.
std::optional<std::string> Gunzip(std::string_view data, std::size_t limit = 4 << 20);

}  // namespace base
