/*
 * Decodes PNG and JPEG files into bottom-up pixels, encodes PNG, and does the sums on pixels for
 * alpha and halving. `ReadImage` loads a file and passes it to `DecodeImage`, which picks a
 * decoder by the first bytes. An image doesn't record whether its colours are multiplied by alpha,
 * so callers must keep track: `Premultiply` run twice darkens twice.
 */
#include "engine/graphics/image.h"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>

#include "base/files.h"
#include "base/log.h"

namespace engine {
namespace {

bool Fits(int width, int height, int limit, std::string& error) {
  bool fits = width > 0 && height > 0 && width <= limit && height <= limit;
  if (!fits) error = "the picture is too large";
  return fits;
}

std::optional<Image> DecodePng(std::span<const std::uint8_t> file, int limit, std::string& error) {
  png_image png{.version = PNG_IMAGE_VERSION};
  std::optional<Image> image;
  // The header alone is read first, so the size is checked before memory is taken for the pixels.
  // At a limit of 8192 that is at most 256 MiB.
  if (png_image_begin_read_from_memory(&png, file.data(), file.size()) &&
      Fits(static_cast<int>(png.width), static_cast<int>(png.height), limit, error)) {
    png.format = PNG_FORMAT_RGBA;
    image.emplace(png.width, png.height);
    // A negative row step makes libpng store the top row last, which puts the bottom one at row 0.
    auto upwards = -static_cast<png_int_32>(image->RowSize());
    if (!png_image_finish_read(&png, nullptr, image->pixels.data(), upwards, nullptr)) image.reset();
  }
  if (error.empty()) error = png.message;
  png_image_free(&png);
  return image;
}

std::optional<Image> DecodeJpeg(std::span<const std::uint8_t> file, int limit, std::string& error) {
  tjhandle decoder = tjInitDecompress();
  int width = 0, height = 0, subsampling = 0, colours = 0;
  std::optional<Image> image;
  if (tjDecompressHeader3(decoder, file.data(), file.size(), &width, &height, &subsampling, &colours) == 0 &&
      Fits(width, height, limit, error)) {
    image.emplace(width, height);
    // Stopping on warnings makes damaged or cut-off data fail instead of giving half a picture.
    int flags = TJFLAG_BOTTOMUP | TJFLAG_STOPONWARNING;
    if (tjDecompress2(decoder, file.data(), file.size(), image->pixels.data(), width, 0, height, TJPF_RGBA, flags) != 0)
      image.reset();
  }
  // The message has to be fetched while the decoder exists. One from `Fits` takes precedence.
  if (!image && error.empty()) error = tjGetErrorStr2(decoder);
  tjDestroy(decoder);
  return image;
}

}  // namespace

// Rounded to whole steps, so the way back isn't exact: 200 at alpha 128 becomes 100, and
// `Unpremultiply` makes that 199.
void Premultiply(Image& image) {
  if (image.channels != 4) return;
  for (std::size_t i = 0; i < image.pixels.size(); i += 4) {
    std::uint8_t* pixel = &image.pixels[i];
    if (pixel[3] == 255) continue;
    for (int c = 0; c < 3; ++c) pixel[c] = static_cast<std::uint8_t>((pixel[c] * pixel[3] + 127) / 255);
  }
}

void Unpremultiply(Image& image) {
  if (image.channels != 4) return;
  for (std::size_t i = 0; i < image.pixels.size(); i += 4) {
    std::uint8_t* pixel = &image.pixels[i];
    int alpha = pixel[3];
    // Alpha 0 would divide by zero, and its colour is lost anyway.
    if (alpha == 0 || alpha == 255) continue;
    for (int c = 0; c < 3; ++c)
      pixel[c] = static_cast<std::uint8_t>(std::min(255, (pixel[c] * 255 + alpha / 2) / alpha));
  }
}

// Colours must be multiplied by alpha first, or those of transparent pixels bleed into the mean.
// An odd last row or column is left out: a width of 5 gives 2, from columns 0 to 3.
Image Halved(const Image& image) {
  Image half(std::max(1, image.width / 2), std::max(1, image.height / 2), image.channels);
  // Byte steps to the neighbours. A side of one pixel has none, so the step is 0 and the pixel
  // counts twice.
  std::size_t right = image.width > 1 ? image.channels : 0, up = image.height > 1 ? image.RowSize() : 0;
  for (int y = 0; y < half.height; ++y) {
    const std::uint8_t* from = image.At(0, 2 * y);
    std::uint8_t* to = half.At(0, y);
    for (int x = 0; x < half.width; ++x, from += 2 * image.channels)
      for (int c = 0; c < image.channels; ++c)
        *to++ = static_cast<std::uint8_t>((from[c] + from[c + right] + from[c + up] + from[c + right + up] + 2) / 4);
  }
  return half;
}

// The length is checked before the bytes are looked at, so short or empty input ends in the last
// branch.
std::optional<Image> DecodeImage(std::span<const std::uint8_t> file, std::string* error, int limit) {
  std::string reason;
  std::optional<Image> image;
  if (file.size() >= 3 && file[0] == 0xFF && file[1] == 0xD8) image = DecodeJpeg(file, limit, reason);
  else if (file.size() >= 8 && png_sig_cmp(file.data(), 0, 8) == 0) image = DecodePng(file, limit, reason);
  else reason = "neither a PNG nor a JPEG picture";
  if (!image && error) *error = reason;
  return image;
}

std::optional<Image> ReadImage(const std::string& file) {
  std::string error;
  auto content = base::ReadFile(file, &error);
  std::optional<Image> image;
  if (content) image = DecodeImage({reinterpret_cast<const std::uint8_t*>(content->data()), content->size()}, &error);
  if (!image) base::LogError(file + ": " + error);
  return image;
}

std::vector<std::uint8_t> EncodePng(const Image& image) {
  png_image png{.version = PNG_IMAGE_VERSION};
  png.width = static_cast<png_uint_32>(image.width);
  png.height = static_cast<png_uint_32>(image.height);
  png.format = image.channels == 4 ? PNG_FORMAT_RGBA : PNG_FORMAT_GRAY;
  png.flags = PNG_IMAGE_FLAG_FAST;
  auto upwards = -static_cast<png_int_32>(image.RowSize());
  // An upper bound that depends on the size and format set above. Writing puts the true length
  // into `size`, and the vector is cut to that; a failure leaves it empty, which `WritePng`
  // reports as false.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::vector<std::uint8_t> file(size);
  if (!png_image_write_to_memory(&png, file.data(), &size, 0, image.pixels.data(), upwards, nullptr)) size = 0;
  file.resize(size);
  return file;
}

bool WritePng(const Image& image, const std::string& file) {
  std::vector<std::uint8_t> png = EncodePng(image);
  return !png.empty() && base::WriteFile(file, {reinterpret_cast<const char*>(png.data()), png.size()});
}

}  // namespace engine
