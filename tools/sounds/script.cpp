#include "script.h"

#include <stdexcept>

#include "base/files.h"
#include "base/text.h"

namespace sounds {
namespace {

std::vector<std::string> WordsOf(std::string_view text) {
  std::vector<std::string> words;
  for (std::string_view word : base::Split(text, " ")) {
    if (word.starts_with('#')) break;  // F# is a note
    if (!word.empty()) words.emplace_back(word);
  }
  return words;
}

}  // namespace

void Line::Fail(const std::string& what) const {
  throw std::runtime_error(file + ":" + std::to_string(number) + ": " + what);
}

float Line::Number(std::string_view word) const {
  char* end = nullptr;
  std::string text(word);
  float number = std::strtof(text.c_str(), &end);
  if (text.empty() || *end) Fail("\"" + text + "\" is no number");
  return number;
}

void Line::ReadSettings(std::size_t from, std::initializer_list<Settings> records) const {
  for (std::size_t i = from; i < words.size(); i += 2) {
    const base::Field* field = nullptr;
    void* value = nullptr;
    for (const Settings& settings : records)
      if (!field && (field = settings.type->FindField(words[i]))) value = field->In(settings.record);
    if (!field) Fail("nothing is called \"" + words[i] + "\"");
    if (i + 1 == words.size()) Fail("\"" + words[i] + "\" wants a value");
    ReadValue(words[i + 1], *field->type, value);
  }
}

void Line::ReadValue(const std::string& word, const base::Type& type, void* value) const {
  if (type.kind == base::Kind::Float) {
    *static_cast<float*>(value) = Number(word);
  } else if (type.kind == base::Kind::Int32) {
    *static_cast<int*>(value) = static_cast<int>(Number(word));
  } else if (type.kind == base::Kind::Enum) {
    auto known = base::ValueOf(type, base::UpperFirst(word));
    if (!known) Fail("nothing is called \"" + word + "\"");
    *static_cast<int*>(value) = *known;
  } else {
    *static_cast<std::vector<float>*>(value) = Numbers(word);
  }
}

std::vector<float> Line::Numbers(const std::string& word) const {
  std::vector<float> numbers;
  for (std::size_t at = 0; at <= word.size();) {
    std::size_t end = std::min(word.find_first_of(">:,", at), word.size());
    numbers.push_back(Number(word.substr(at, end - at)));
    at = end + 1;
  }
  return numbers;
}

std::vector<Block> ReadScript(const std::string& file) {
  std::string error;
  auto text = base::ReadFile(file, &error);
  if (!text) throw std::runtime_error(file + ": " + error);
  std::vector<Block> blocks;
  int number = 0;
  for (std::string_view content : base::Split(*text, "\n")) {
    Line line{file, ++number, WordsOf(content)};
    if (line.words.empty()) continue;
    if (content[0] != ' ') blocks.push_back({std::move(line)});
    else if (blocks.empty()) line.Fail("a heading has to come first");
    else blocks.back().lines.push_back(std::move(line));
  }
  return blocks;
}

}  // namespace sounds
