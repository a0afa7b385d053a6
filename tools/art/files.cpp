/*
 * Reads and writes whole files in binary mode, so that bytes pass unchanged.
 */
#include "files.h"

#include <iterator>

namespace art {

std::string ReadText(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error("cannot read " + file.string());
  return {std::istreambuf_iterator<char>(in), {}};
}

void WriteText(const std::filesystem::path& file, std::string_view text) {
  std::filesystem::create_directories(file.parent_path());
  std::ofstream out(file, std::ios::binary);
  out << text;
  // Flushing brings out errors that the buffer would hide until the destructor.
  if (!out.flush()) throw std::runtime_error("cannot write " + file.string());
}

}  // namespace art
