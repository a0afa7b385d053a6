#pragma once
// Wins that the server has not confirmed yet, in the stored settings. Each belongs to an account, or to whoever signs in
// next. `Entry` is the record that is stored: it gives its `Id()` and `Value()`, of which the highest counts.

#include <functional>
#include <map>

#include "base/json.h"
#include "base/storage.h"
#include "match/common.h"

namespace net {
class NetworkManager;
}

namespace match {

net::NetworkManager* ConnectedServer();  // none while offline
std::string ProgressOwner();  // the account that plays; empty when signed out
void ListenToProgress(Component& listener);  // keeps what the server says of puzzles and courses

template <class Entry>
class PendingWins {
 public:
  using Progress = std::map<std::string, int>;
  PendingWins(base::Storage& settings, std::string_view key) : _settings(settings), _key(key) {}

  struct List {
    std::vector<Entry> entries;
    FIELDS(List, entries)
  };
  List Load() const {  // what can't be read is empty
    List list;
    return base::ParseJson(_settings.Text(_key, "{}"), list) ? List() : list;
  }
  void Save(const List& list) {
    _settings.SetText(_key, base::WriteJson(list));
    _settings.Flush();
  }

  void Enqueue(const std::string& id, int value) {
    List list = Load();
    std::string owner = ProgressOwner();
    auto same = std::find_if(list.entries.begin(), list.entries.end(),
                             [&](Entry& entry) { return entry.Id() == id && entry.userId == owner; });
    if (same != list.entries.end()) same->Value() = std::max(same->Value(), value);
    else list.entries.push_back({id, value, owner});
    Save(list);
  }

  // Those without an owner become the player's.
  void Claim() {
    List list = Load();
    std::string owner = ProgressOwner();
    bool isChanged = false;
    for (Entry& entry : list.entries)
      if (entry.userId.empty() && !owner.empty()) entry.userId = owner, isChanged = true;
    if (isChanged) Save(list);
  }

  void ForEachOwn(const std::function<void(const std::string& id, int value)>& take) const {
    std::string owner = ProgressOwner();
    for (Entry& entry : Load().entries)
      if (!entry.Id().empty() && (entry.userId.empty() || entry.userId == owner)) take(entry.Id(), entry.Value());
  }

  Progress MergedInto(Progress confirmed) const {
    ForEachOwn([&confirmed](const std::string& id, int value) {
      auto [known, isNew] = confirmed.try_emplace(id, value);
      if (!isNew) known->second = std::max(known->second, value);
    });
    return confirmed;
  }

  void RemoveConfirmed(const Progress& confirmed) {
    List list = Load();
    std::string owner = ProgressOwner();
    std::size_t removed = std::erase_if(list.entries, [&](Entry& entry) {
      auto known = confirmed.find(entry.Id());
      bool isOwn = entry.userId.empty() || entry.userId == owner;
      return isOwn && known != confirmed.end() && entry.Value() <= known->second;
    });
    if (removed > 0) Save(list);
  }

 private:
  base::Storage& _settings;
  std::string _key;
};

}  // namespace match
