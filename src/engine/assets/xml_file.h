#pragma once
// An authored XML file that knows its lines. Only the sources of this folder include this.

#include <pugixml.hpp>

#include <memory>
#include <string>
#include <vector>

namespace engine {

// What is wrong with an authored file, in one line: "assets/ui/toast.xml:12: there is no style "headng"".
struct Problem {
  std::string file;
  int line;
  std::string what;
  std::string Text() const { return file + ":" + std::to_string(line) + ": " + what; }
};
using Problems = std::vector<Problem>;

struct XmlFile {
  std::string name;
  pugi::xml_document document;

  // None for a missing or broken file.
  static std::shared_ptr<const XmlFile> Read(const std::string& file, Problems& problems);
  int Line(pugi::xml_node node) const { return LineAt(node.offset_debug()); }

 private:
  int LineAt(std::ptrdiff_t offset) const;
  std::vector<std::ptrdiff_t> _lineStarts;
};

}  // namespace engine
