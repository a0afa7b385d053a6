#pragma once
// Authored text: headings at the margin, their lines indented below. A word that begins with "#" begins a remark.

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "base/descriptor.h"

namespace sounds {

// A described record that settings go to.
struct Settings {
  const base::Type* type;
  void* record;

  template <class T>
  Settings(T& record) : type(&base::typeOf<T>), record(&record) {}
};

struct Line {
  std::string file;
  int number = 0;
  std::vector<std::string> words;

  [[noreturn]] void Fail(const std::string& what) const;
  float Number(std::string_view word) const;
  std::vector<float> Numbers(const std::string& word) const;  // "800>200", "1:0.5,2:0.25"

  // Fills described records from the words behind `from`: "attack 0.01 wave sine low 800>200". Each value goes to the
  // first record that knows its name.
  void ReadSettings(std::size_t from, std::initializer_list<Settings> records) const;

 private:
  void ReadValue(const std::string& word, const base::Type& type, void* value) const;
};

struct Block {
  Line heading;
  std::vector<Line> lines;
};

std::vector<Block> ReadScript(const std::string& file);

}  // namespace sounds
