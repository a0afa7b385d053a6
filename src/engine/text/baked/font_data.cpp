/*
 * Stores a baked font in one file and reads it back. WriteFont compresses the pages and notes
 * their sizes in the head; ReadFont parses only that head, and ReadFontPage uses its sizes to
 * unpack a single page.
 */
#include "engine/text/baked/font_data.h"

#include <zlib.h>

#include <fstream>

#include "base/json.h"

namespace engine {

// One line of JSON, then the compressed pages.
bool WriteFont(FontData font, const std::vector<FontPage>& pages, const std::string& file) {
  std::string packed;
  for (const FontPage& page : pages) {
    uLongf size = compressBound(page.size());
    std::vector<Bytef> part(size);
    if (compress2(part.data(), &size, page.data(), page.size(), 9) != Z_OK) return false;
    packed.append(part.begin(), part.begin() + static_cast<std::ptrdiff_t>(size));
    font.pages.push_back(static_cast<int>(size));
  }
  std::ofstream out(file, std::ios::binary);
  // The sizes must be in `font` by now, and the JSON must stay on one line, because ReadFont stops
  // at the first line break.
  out << base::WriteJson(font) << '\n' << packed;
  // Flushing brings out late write errors, such as a full disk.
  return static_cast<bool>(out.flush());
}

std::optional<FontData> ReadFont(const std::string& file, std::string& error) {
  std::ifstream in(file, std::ios::binary);
  std::string head;
  FontData font;
  if (!std::getline(in, head)) error = "can't be read";
  else if (auto wrong = base::ParseJson(head, font)) error = *wrong;
  else if (font.pages.empty() || font.glyphs.empty() || font.glyphs[0].code != 0) error = "is no baked font";
  else return font;
  return std::nullopt;
}

std::optional<FontPage> ReadFontPage(const std::string& file, int page) {
  std::string error;
  auto font = ReadFont(file, error);
  if (!font || page >= static_cast<int>(font->pages.size())) return std::nullopt;
  std::streamoff fromEnd = 0;
  // Counted from the end, so the head's length doesn't matter: with sizes 300 and 200, page 0
  // begins 500 bytes before the end and page 1 200.
  for (int i = page; i < static_cast<int>(font->pages.size()); ++i) fromEnd += font->pages[i];
  std::ifstream in(file, std::ios::binary);
  in.seekg(-fromEnd, std::ios::end);
  std::vector<char> packed(std::max(0, font->pages[page]));
  if (!in.read(packed.data(), static_cast<std::streamsize>(packed.size()))) return std::nullopt;
  FontPage pixels(std::size_t{FontData::pageSize} * FontData::pageSize);
  uLongf size = pixels.size();
  auto* bytes = reinterpret_cast<const Bytef*>(packed.data());
  // A page must unpack to exactly 1024 * 1024 bytes, one per pixel.
  if (uncompress(pixels.data(), &size, bytes, packed.size()) != Z_OK || size != pixels.size()) return std::nullopt;
  return pixels;
}

}  // namespace engine
