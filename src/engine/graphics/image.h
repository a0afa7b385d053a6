#pragma once
// Pixels in main memory, decoded from and encoded to picture files.

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine {

// Eight bits a channel. Row 0 is the bottom one. Colours are straight: not multiplied by their alpha.
struct Image {
  int width = 0, height = 0;
  int channels = 4;  // 4: red, green, blue, alpha; 1: a single value, for distance fields
  std::vector<std::uint8_t> pixels;

  Image() = default;
  Image(int width, int height, int channels = 4)
      : width(width), height(height), channels(channels), pixels(static_cast<std::size_t>(width) * height * channels) {}
  std::uint8_t* At(int x, int y) { return &pixels[(static_cast<std::size_t>(y) * width + x) * channels]; }
  const std::uint8_t* At(int x, int y) const { return const_cast<Image*>(this)->At(x, y); }
  std::size_t RowSize() const { return static_cast<std::size_t>(width) * channels; }
};

void Premultiply(Image& image);
void Unpremultiply(Image& image);
Image Halved(const Image& image);  // each pixel the mean of four; colours multiplied by their alpha

// Reads PNG and JPEG. Safe on data from outside; pictures larger than `limit` pixels a side are refused.
std::optional<Image> DecodeImage(std::span<const std::uint8_t> file, std::string* error = nullptr, int limit = 8192);
std::optional<Image> ReadImage(const std::string& file);  // none after a log line
std::vector<std::uint8_t> EncodePng(const Image& image);
bool WritePng(const Image& image, const std::string& file);

}  // namespace engine
