#pragma once

#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <string>

#include "base/json.h"

namespace art {

std::string ReadText(const std::filesystem::path& file);
void WriteText(const std::filesystem::path& file, std::string_view text);

template <class T>
T ReadRecord(const std::filesystem::path& file) {
  T record;
  if (auto error = base::ParseJson(ReadText(file), record, {.refuseUnknown = true}))
    throw std::runtime_error(file.string() + ": " + *error);
  return record;
}

}  // namespace art
