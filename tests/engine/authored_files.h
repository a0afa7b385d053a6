#pragma once
// Authored files that exist as long as a test needs them.

#include <filesystem>
#include <map>
#include <string>

#include "base/files.h"
#include "engine/assets/template.h"

struct AuthoredFiles {
  std::string folder = std::filesystem::temp_directory_path() / "quenvale_authored_files";
  std::vector<std::string> before = engine::AssetRoots();

  explicit AuthoredFiles(const std::map<std::string, std::string>& files) {
    std::filesystem::remove_all(folder);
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
