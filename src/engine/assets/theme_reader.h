/*
 * Gives the loading code its way into the private maps of a Theme.
 */
#pragma once

#include "engine/assets/theme.h"
#include "engine/assets/xml_file.h"

namespace engine {

class ThemeReader {
 public:
  static void Read(Theme& theme, const std::string& file, Problems& problems);
};

void RegisterThemes();

}  // namespace engine
