/*
 * Gives pictures halved a number of times in both directions, each pixel the average of four.
 * ReadShrunk() first tries to read the file as a PNG, where PngRows decodes one row after another
 * and passes it to Shrinking, which holds at most one waiting row for each halving. If that fails,
 * the whole picture is read and halved in memory by Shrunk(). Both ways average colours multiplied
 * by their alpha and divide it out again at the end.
 */
#include "engine/graphics/shrunk_image.h"

#include <png.h>

#include <algorithm>

#include "base/files.h"

namespace engine {
namespace {

constexpr int channels = 4;
using Row = std::vector<std::uint8_t>;

// Takes the rows of a picture, the upper one first. Two become one that is half as long, and so on.
class Shrinking {
 public:
  Shrinking(int width, int height, int halvings) {
    for (int i = 0; i < halvings; ++i) {
      // Each step remembers the size before its halving. Sizes round down but never below 1: 5 by
      // 3 becomes 2 by 1, then 1 by 1.
      _steps.push_back({.width = width, .height = height});
      width = std::max(1, width / 2);
      height = std::max(1, height / 2);
    }
    _image = Image(width, height);
  }

  // y counts from the bottom, so the odd row of a pair comes first and waits in `upper` until the
  // even one below it arrives. With a height of 4, row 3 waits, row 2 completes row 1 of the next
  // step, then rows 1 and 0 make row 0. A row of height 1 is paired with itself.
  void Take(const Row& row, int y, std::size_t step = 0) {
    if (step == _steps.size()) {
      std::ranges::copy(row, _image.At(0, y));
      return;
    }
    auto& [width, height, upper] = _steps[step];
    if (height > 1 && y + 1 == height && height % 2 == 1) return;  // the last one has no neighbour
    if (height > 1 && y % 2 == 1) upper = row;
    else Take(Halved(row, height > 1 ? upper : row, width), y / 2, step + 1);
  }
  Image& Result() { return _image; }

 private:
  struct Step {
    int width, height;
    Row upper = {};
  };

  static Row Halved(const Row& lower, const Row& upper, int width) {
    Row half(static_cast<std::size_t>(std::max(1, width / 2)) * channels);
    // A single column is averaged with itself; otherwise `right` would reach past the row.
    std::size_t right = width > 1 ? channels : 0;
    for (std::size_t to = 0; to < half.size(); ++to) {
      // Byte 5 is channel 1 of pixel 1, so it starts from byte 9, channel 1 of pixel 2. The last
      // column of an odd width is left out.
      std::size_t from = to / channels * 2 * channels + to % channels;
      half[to] =
          static_cast<std::uint8_t>((lower[from] + lower[from + right] + upper[from] + upper[from + right] + 2) / 4);
    }
    return half;
  }

  std::vector<Step> _steps;
  Image _image;
};

// The library leaves by a long jump when something is wrong: so what has to be cleaned up is a member.
class PngRows {
 public:
  explicit PngRows(std::span<const std::uint8_t> file)
      : _rest(file),
        _png(png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, &Leave, &Ignore)),
        _info(png_create_info_struct(_png)) {
    png_set_read_fn(_png, this, &Read);
  }
  // The library keeps a pointer to this object for Read(), and the destructor frees its
  // structures, so there must be just one.
  PngRows(const PngRows&) = delete;
  ~PngRows() { png_destroy_read_struct(&_png, &_info, nullptr); }

  std::optional<Image> Shrunk(int halvings) {
    if (!ReadHead()) return std::nullopt;
    _row = Image(Width(), 1);
    _shrinking.emplace(Width(), Height(), halvings);
    if (!ReadRows()) return std::nullopt;
    Unpremultiply(_shrinking->Result());
    return std::move(_shrinking->Result());
  }

 private:
  int Width() const { return static_cast<int>(png_get_image_width(_png, _info)); }
  int Height() const { return static_cast<int>(png_get_image_height(_png, _info)); }

  bool ReadHead() {
    // ReadHead() and ReadRows() each set their own place to jump to, because one is valid only
    // until the function that set it returns.
    if (setjmp(png_jmpbuf(_png))) return false;
    png_read_info(_png, _info);
    // Interlaced rows come in several passes, not from top to bottom, so Shrinking can't take
    // them.
    if (png_get_interlace_type(_png, _info) != PNG_INTERLACE_NONE) return false;
    png_set_expand(_png);
    png_set_strip_16(_png);
    png_set_gray_to_rgb(_png);
    png_set_add_alpha(_png, 255, PNG_FILLER_AFTER);
    png_read_update_info(_png, _info);
    // These settings turn palettes, greys and 16 bit channels into 8 bit RGBA. The check makes
    // sure that a decoded row fits `_row` exactly.
    return png_get_rowbytes(_png, _info) == static_cast<std::size_t>(Width()) * channels;
  }

  bool ReadRows() {
    if (setjmp(png_jmpbuf(_png))) return false;
    // A PNG starts with its top row, while y counts from the bottom.
    for (_y = Height() - 1; _y >= 0; --_y) {
      png_read_row(_png, _row.pixels.data(), nullptr);
      Premultiply(_row);
      _shrinking->Take(_row.pixels, _y);
    }
    return true;
  }

  static void Read(png_structp png, png_bytep to, std::size_t count) {
    auto& rest = static_cast<PngRows*>(png_get_io_ptr(png))->_rest;
    // png_error() doesn't return, so nothing is copied past the end.
    if (count > rest.size()) png_error(png, "the file ends too early");
    std::copy_n(rest.data(), count, to);
    rest = rest.subspan(count);
  }
  [[noreturn]] static void Leave(png_structp png, png_const_charp) { png_longjmp(png, 1); }
  static void Ignore(png_structp, png_const_charp) {}  // warnings

  std::span<const std::uint8_t> _rest;
  png_structp _png;
  png_infop _info;
  Image _row;
  std::optional<Shrinking> _shrinking;
  int _y = 0;
};

}  // namespace

Image Shrunk(Image image, int halvings) {
  // Returned untouched, since multiplying by alpha and dividing again would lose precision.
  if (halvings == 0) return image;
  // Without this, the hidden colour of transparent pixels would bleed into the edges. Two opaque
  // red and two clear pixels average to (128, 0, 0, 128), which is pure red again at half the
  // alpha.
  Premultiply(image);
  for (int i = 0; i < halvings; ++i) image = Halved(image);
  Unpremultiply(image);
  return image;
}

std::optional<Image> ReadShrunk(const std::string& file, int halvings) {
  if (auto content = halvings > 0 ? base::ReadFile(file) : std::nullopt)
    if (auto small =
            PngRows({reinterpret_cast<const std::uint8_t*>(content->data()), content->size()}).Shrunk(halvings))
      return small;
  std::optional<Image> image = ReadImage(file);  // pictures of other kinds, and broken ones
  if (image) image = Shrunk(std::move(*image), halvings);
  return image;
}

}  // namespace engine
