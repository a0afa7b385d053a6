/*
 * Reads text and JSON records and turns failures into exceptions that name the file.
 */
#pragma once

#include <stdexcept>
#include <string>

#include "base/files.h"
#include "base/json.h"

namespace art {

inline std::string ReadText(const std::string& file) {
  std::string error;
  auto text = base::ReadFile(file, &error);
  if (!text) throw std::runtime_error(file + ": " + error);
  return std::move(*text);
}

template <class T>
T ReadRecord(const std::string& file) {
  T record;
  // A key that the record doesn't have is an error, so misspelt fields get noticed.
  if (auto error = base::ParseJson(ReadText(file), record, {.refuseUnknown = true}))
    throw std::runtime_error(file + ": " + *error);
  return record;
}

}  // namespace art
