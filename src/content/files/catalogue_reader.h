#pragma once
// Reads records from the files of a folder, and then connects those that refer to each other.

#include <deque>
#include <memory>

#include "base/name.h"
#include "content/files/faults.h"

namespace content {

class CatalogueReader {
 public:
  explicit CatalogueReader(std::string folder) : faults(folder), _folder(std::move(folder)) {}

  // Records stay where they are from here on.
  template <class T>
  bool Read(const std::string& file, T& record) {
    return Read(file, base::typeOf<T>, &record);
  }
  template <class List>
  void ReadAll(const std::string& subfolder, List& records) {
    for (const std::string& file : FilesOf(subfolder))
      if (!Read(file, records.emplace_back())) records.pop_back();
  }
  // Each file holds a list. The records are copies, so they can have no links.
  template <class List>
  void ReadLists(const std::string& subfolder, List& records) {
    auto files = std::make_shared<std::deque<std::vector<typename List::value_type>>>();
    ReadAll(subfolder, *files);
    for (const auto& file : *files) records.insert(records.end(), file.begin(), file.end());
    _originals.push_back(files);
  }
  std::string ReadText(const std::string& file);

  // Links with this id lead here.
  template <class T>
  void AddTarget(base::Name id, const T& record) {
    _targets[{&base::typeOf<T>, id.Text()}] = &record;
  }
  void Connect();

  Faults faults;
  std::vector<std::string> unreadable;  // those of files that gave no record

 private:
  bool Read(const std::string& file, const base::Type& type, void* record);
  std::vector<std::string> FilesOf(const std::string& subfolder) const;

  std::string _folder;
  std::vector<std::shared_ptr<void>> _originals;  // which `faults` points at
  std::map<std::pair<const base::Type*, std::string_view>, const void*> _targets;
};

}  // namespace content
