#include "base/name.h"

#include <atomic>
#include <deque>
#include <mutex>
#include <shared_mutex>
#include <stdexcept>
#include <unordered_map>

namespace base {
namespace {

// Texts live in blocks that never move, so reading one takes no lock.
class Table {
 public:
  Table() { Add({}); }

  std::uint32_t Find(std::string_view text) {
    std::shared_lock lock(_mutex);
    auto found = _index.find(text);
    return found == _index.end() ? 0 : found->second;
  }

  std::uint32_t FindOrAdd(std::string_view text) {
    if (text.empty()) return 0;
    if (std::uint32_t index = Find(text)) return index;
    std::unique_lock lock(_mutex);
    auto found = _index.find(text);
    return found == _index.end() ? Add(text) : found->second;
  }

  std::string_view Text(std::uint32_t index) const {
    return _blocks[index / blockSize].load(std::memory_order_acquire)[index % blockSize];
  }

 private:
  static constexpr std::uint32_t blockSize = 4096, blockCount = 4096;

  std::uint32_t Add(std::string_view text) {
    std::uint32_t index = _count++;
    if (index >= blockSize * blockCount) throw std::length_error("too many names");
    auto& block = _blocks[index / blockSize];
    if (!block) block.store(new std::string_view[blockSize], std::memory_order_release);
    std::string_view kept = _texts.emplace_back(text);
    block.load()[index % blockSize] = kept;
    _index.emplace(kept, index);
    return index;
  }

  std::shared_mutex _mutex;
  std::deque<std::string> _texts;
  std::unordered_map<std::string_view, std::uint32_t> _index;
  std::atomic<std::string_view*> _blocks[blockCount] = {};
  std::uint32_t _count = 0;
};

// Never destroyed: names may be read while the program ends.
Table& Names() {
  static Table& table = *new Table;
  return table;
}

}  // namespace

Name::Name(std::string_view text) : _index(Names().FindOrAdd(text)) {}

Name Name::Find(std::string_view text) {
  Name name;
  if (!text.empty()) name._index = Names().Find(text);
  return name;
}

std::string_view Name::Text() const {
  return _index ? Names().Text(_index) : std::string_view{};
}

}  // namespace base
