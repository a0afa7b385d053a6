/*
 * Reads an XML file whole, notes the offset at which each line begins, and parses it, so that byte
 * offsets can be told as line numbers in messages.
 */
#include "engine/assets/xml_file.h"

#include <algorithm>

#include "base/files.h"

namespace engine {

std::shared_ptr<const XmlFile> XmlFile::Read(const std::string& file, Problems& problems) {
  auto xml = std::make_shared<XmlFile>();
  xml->name = file;
  std::string error;
  auto text = base::ReadFile(file, &error);
  if (!text) {
    problems.push_back({file, 0, error});
    return nullptr;
  }
  xml->_lineStarts.push_back(0);
  for (std::size_t i = 0; i < text->size(); ++i)
    if ((*text)[i] == '\n') xml->_lineStarts.push_back(static_cast<std::ptrdiff_t>(i) + 1);
  auto result = xml->document.load_buffer(text->data(), text->size(), pugi::parse_default | pugi::parse_trim_pcdata);
  if (result) return xml;
  problems.push_back({file, xml->LineAt(result.offset), result.description()});
  return nullptr;
}

int XmlFile::LineAt(std::ptrdiff_t offset) const {
  return static_cast<int>(std::ranges::upper_bound(_lineStarts, offset) - _lineStarts.begin());
}

}  // namespace engine
