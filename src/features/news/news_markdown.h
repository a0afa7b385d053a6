#pragma once
// The markdown of the news, as rich text.
//
//   lines:   # ## ### headings   > quote   - bullet   1. numbered   --- rule
//   inside:  [label](https://…)   **bold**   *italic*   ~~struck~~   {c:#RRGGBB}coloured{/c}

#include <string>
#include <string_view>
#include <vector>

namespace features {

struct NewsMarkdown {
  struct Section {
    std::string heading;
    int bullets = 0;
    bool operator==(const Section&) const = default;
  };

  static std::string ToTmp(std::string_view raw, std::string_view accentHex);  // no accent: cream
  static std::string Inline(std::string_view line, std::string_view accent);
  static std::vector<Section> Sections(std::string_view raw);  // those that have a heading and bullets
};

}  // namespace features
