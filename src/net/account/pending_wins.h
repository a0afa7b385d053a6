#pragma once
// Wins that the server has not confirmed yet. Each belongs to an account, or to whoever signs in next. `Win` is the
// record that is stored: it gives its `Id()` and `Value()`, of which the highest counts.

#include "net/connection/until_answered.h"
#include "net/wire/account_records.h"

namespace net {

template <class Win>
class PendingWins {
 public:
  using Entries = std::vector<std::pair<std::string, int>>;

  PendingWins(const Sender& sender, std::string_view storedAs, std::function<void(const Entries&)> send)
      : _wins(sender, {.send = [send](const Win& win) { send(EntriesOf({win})); },
                       .isSame = [](const Win& one, const Win& other) { return one.Id() == other.Id(); },
                       .storedAs = storedAs,
                       .isStoredInRecord = true,
                       .needsPlayer = false,
                       .sendAgain = [send](const std::vector<Win>& wins) { send(EntriesOf(wins)); }}) {}

  void Send(const std::string& id, int value) {
    if (id.empty()) return;
    const Win* before = _wins.Find([&id](const Win& win) { return win.Id() == id; });
    _wins.Send({id, before ? std::max(before->Value(), value) : value});
  }

  void TakeConfirmed(const Progress& confirmed) {
    _wins.Forget([&confirmed](const Win& win) {
      auto known = confirmed.find(win.Id());
      return known != confirmed.end() && win.Value() <= known->second;
    });
  }

  Progress MergedInto(Progress known) const {
    for (const Win& win : _wins.Own()) {
      int& best = known.try_emplace(win.Id(), win.Value()).first->second;
      best = std::max(best, win.Value());
    }
    return known;
  }

 private:
  static Entries EntriesOf(const std::vector<Win>& wins) {
    Entries entries;
    for (const Win& win : wins) entries.emplace_back(win.Id(), win.Value());
    return entries;
  }
  UntilAnswered<Win> _wins;
};

}  // namespace net
