/*
 * Writes files into a new temporary folder and makes it the only asset root; the destructor
 * restores the former roots and deletes the folder.
 */
#pragma once
// Authored files that exist as long as a test needs them.

#include <cstdlib>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <string>

#include "base/files.h"
#include "engine/assets/template.h"

struct AuthoredFiles {
  std::string folder = std::filesystem::temp_directory_path() / "quenvale_XXXXXX";
  std::vector<std::string> before = engine::AssetRoots();

  explicit AuthoredFiles(const std::map<std::string, std::string>& files) {
    // mkdtemp replaces the six X in folder itself, so the path is final only from here on.
    if (!mkdtemp(folder.data())) throw std::runtime_error("no folder for authored files");
    for (const auto& [name, text] : files) base::WriteFile(folder + "/" + name, text);
    engine::SetAssetRoots({folder});
    engine::RegisterTemplates();
  }
  AuthoredFiles(const AuthoredFiles&) = delete;
  ~AuthoredFiles() {
    engine::SetAssetRoots(before);
    std::filesystem::remove_all(folder);
  }
};
