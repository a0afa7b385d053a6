#include "base/encoding.h"

#include <zlib.h>

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <stdexcept>

namespace base {
namespace {

constexpr int gzipWindow = 15 + 16;  // the largest window, in gzip's frame
constexpr int gzipLevel = 3;         // a third of the usual one's time, and packs nearly as well

std::string ToBase64(std::string_view bytes, std::string_view lastTwo) {
  static constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
  std::string text;
  text.reserve(bytes.size() * 4 / 3 + 4);
  std::uint32_t bits = 0;
  int held = 0;
  auto append = [&](std::uint32_t six) { text += six < 62 ? digits[six] : lastTwo[six - 62]; };
  for (char c : bytes) {
    bits = bits << 8 | static_cast<std::uint8_t>(c);
    for (held += 8; held >= 6;) append(bits >> (held -= 6) & 63);
  }
  if (held) append(bits << (6 - held) & 63);
  return text;
}

int FromDigit(char c) {
  if (c >= 'A' && c <= 'Z') return c - 'A';
  if (c >= 'a' && c <= 'z') return c - 'a' + 26;
  if (c >= '0' && c <= '9') return c - '0' + 52;
  return c == '+' || c == '-' ? 62 : c == '/' || c == '_' ? 63 : -1;
}

Bytef* Input(std::string_view bytes) { return reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data())); }

}  // namespace

std::string Base64(std::string_view bytes) {
  std::string text = ToBase64(bytes, "+/");
  text.resize((text.size() + 3) / 4 * 4, '=');
  return text;
}

std::string Base64Url(std::string_view bytes) { return ToBase64(bytes, "-_"); }

std::optional<std::string> FromBase64(std::string_view text) {
  if (text.ends_with('=')) {
    if (text.size() % 4) return {};
    text.remove_suffix(text.ends_with("==") ? 2 : 1);
  }
  if (text.size() % 4 == 1) return {};
  std::string bytes;
  bytes.reserve(text.size() * 3 / 4);
  std::uint32_t bits = 0;
  int held = 0;
  for (char c : text) {
    int six = FromDigit(c);
    if (six < 0) return {};
    bits = bits << 6 | static_cast<std::uint32_t>(six);
    if ((held += 6) >= 8) bytes += static_cast<char>(bits >> (held -= 8));
  }
  return bytes;
}

std::string PercentEncode(std::string_view text) {
  static constexpr char hex[] = "0123456789ABCDEF";
  std::string encoded;
  for (char c : text) {
    auto byte = static_cast<std::uint8_t>(c);
    bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                 std::string_view("-_.~").find(c) != std::string_view::npos;
    if (plain) encoded += c;
    else encoded.append({'%', hex[byte >> 4], hex[byte & 15]});
  }
  return encoded;
}

std::string PercentDecode(std::string_view text) {
  std::string decoded;
  for (std::size_t i = 0; i < text.size(); ++i) {
    unsigned byte = 0;
    const char* end = text.data() + std::min(i + 3, text.size());
    bool isByte =
        text[i] == '%' && i + 2 < text.size() && std::from_chars(text.data() + i + 1, end, byte, 16).ptr == end;
    decoded += isByte ? static_cast<char>(byte) : text[i];
    if (isByte) i += 2;
  }
  return decoded;
}

std::string Gzip(std::string_view bytes) {
  z_stream stream{};
  if (deflateInit2(&stream, gzipLevel, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK) throw std::bad_alloc();
  std::string data(deflateBound(&stream, bytes.size()), '\0');
  stream.next_in = Input(bytes);
  stream.avail_in = static_cast<uInt>(bytes.size());
  stream.next_out = Input(data);
  stream.avail_out = static_cast<uInt>(data.size());
  deflate(&stream, Z_FINISH);
  data.resize(stream.total_out);
  deflateEnd(&stream);
  return data;
}

std::optional<std::string> Gunzip(std::string_view data, std::size_t limit) {
  z_stream stream{};
  if (inflateInit2(&stream, gzipWindow) != Z_OK) throw std::bad_alloc();
  stream.next_in = Input(data);
  stream.avail_in = static_cast<uInt>(data.size());
  std::string bytes;
  int result = Z_OK;
  while (result == Z_OK && bytes.size() <= limit) {
    std::size_t done = bytes.size();
    bytes.resize(std::min(std::max(data.size() * 4, done * 2), limit + 1));
    stream.next_out = Input(bytes) + done;
    stream.avail_out = static_cast<uInt>(bytes.size() - done);
    result = inflate(&stream, Z_NO_FLUSH);
    bytes.resize(bytes.size() - stream.avail_out);
  }
  inflateEnd(&stream);
  if (result != Z_STREAM_END || bytes.size() > limit) return {};
  return bytes;
}

}  // namespace base
