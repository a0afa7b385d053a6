#include "base/name.h"

#include <atomic>
#include <deque>
#include <mutex>
#include <stdexcept>

namespace base {
namespace {

// Names are only ever added, and lie in blocks that never move: finding one and reading its text takes no lock, so
// that searches on several cores do not wait for each other.
class Table {
 public:
  Table() { Add({}, 0); }

  std::uint32_t Find(std::string_view text) const { return Find(text, std::hash<std::string_view>()(text)); }

  std::uint32_t FindOrAdd(std::string_view text) {
    if (text.empty()) return 0;
    std::size_t hash = std::hash<std::string_view>()(text);
    if (std::uint32_t index = Find(text, hash)) return index;
    std::scoped_lock lock(_mutex);
    std::uint32_t index = Find(text, hash);  // another thread may have been faster
    return index ? index : Add(text, hash);
  }

  std::string_view Text(std::uint32_t index) const { return At(index).text; }

 private:
  static constexpr std::uint32_t blockSize = 4096, blockCount = 4096, bucketCount = 1 << 16;
  struct Entry {
    std::string_view text;
    std::uint32_t next;  // in the same bucket
  };

  Entry& At(std::uint32_t index) const {
    return _blocks[index / blockSize].load(std::memory_order_acquire)[index % blockSize];
  }

  std::uint32_t Find(std::string_view text, std::size_t hash) const {
    std::uint32_t index = _buckets[hash % bucketCount].load(std::memory_order_acquire);
    while (index && At(index).text != text) index = At(index).next;
    return index;
  }

  std::uint32_t Add(std::string_view text, std::size_t hash) {
    std::uint32_t index = _count++;
    if (index >= blockSize * blockCount) throw std::length_error("too many names");
    auto& block = _blocks[index / blockSize];
    if (!block) block.store(new Entry[blockSize], std::memory_order_release);
    auto& bucket = _buckets[hash % bucketCount];
    At(index) = {_texts.emplace_back(text), bucket.load()};
    if (index) bucket.store(index, std::memory_order_release);
    return index;
  }

  std::mutex _mutex;
  std::deque<std::string> _texts;
  std::atomic<Entry*> _blocks[blockCount] = {};
  std::atomic<std::uint32_t> _buckets[bucketCount] = {};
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

std::string_view Name::Text() const { return _index ? Names().Text(_index) : std::string_view{}; }

}  // namespace base
