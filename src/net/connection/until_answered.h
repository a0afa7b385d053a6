#pragma once
// Deeds that must reach the server. Each goes out at once, and again with every new connection until its answer is
// there:
//
//   UntilAnswered<Vote> _votes{network.sender, {.send = [this](const Vote& vote) { ... },
//                                               .isSame = [](auto& one, auto& other) { return one.id == other.id; },
//                                               .storedAs = "quenvale.unsent_votes"}};
//
//   _votes.Send({.id = puzzleId, .stars = 3});
//   server.OnVoteCounted.Connect([this](const std::string& id) {
//     _votes.TakeAnswer([&](const Vote& vote) { return vote.id == id; });
//   });
//
// A deed is a record with a `userId`: it waits for its player while others play on this device. The server answers to a
// repeated one as it did the first time.

#include <algorithm>
#include <functional>
#include <optional>

#include "base/clock.h"
#include "base/event.h"
#include "base/stored_list.h"
#include "net/connection/connection.h"
#include "net/hooks.h"

namespace net {

struct Sender {  // what it takes to send, and to send again
  Connection& server;
  const SignIn& signIn;
  base::Storage& settings;
  base::Event<>& frame;
};

template <class Deed>
class UntilAnswered {
 public:
  struct Kind {
    std::function<void(const Deed&)> send;
    std::function<bool(const Deed&, const Deed&)> isSame = {};  // the later one takes the place of the earlier
    std::string_view storedAs = {};  // a key, for what outlives the program
    bool isStoredInRecord = false;  // as some lists have always been
    bool needsPlayer = true;  // else what was done before anybody had signed in belongs to who does so next
    // What happens with a new connection, where the deeds aren't just sent one by one.
    std::function<void(const std::vector<Deed>&)> sendAgain = {};
    // A server may refuse without a word. Where this is given, a second silence on a living connection ends the deed.
    std::function<void(const Deed&)> ignored = {};
  };
  static constexpr double SilenceSeconds = 10;

  UntilAnswered(const Sender& sender, Kind kind) : _sender(sender), _kind(std::move(kind)) {
    _connected = sender.server.OnConnected.Connect([this] { SendAgain(); });
    if (_kind.ignored) _frame = sender.frame.Connect([this] { HearSilence(); });
  }
  UntilAnswered(const UntilAnswered&) = delete;
  ~UntilAnswered() {
    _connected.Disconnect();
    _frame.Disconnect();
  }

  void Send(Deed deed) {
    OwnerOf(deed) = _sender.signIn.UserId();
    if (_kind.needsPlayer && OwnerOf(deed).empty()) return;
    auto isSame = [&](const Waiting& one) { return IsOwn(one) && _kind.isSame && _kind.isSame(one.deed, deed); };
    auto place = std::ranges::find_if(All(), isSame);
    if (place == All().end()) place = All().insert(place, Waiting());
    place->deed = std::move(deed);
    place->silences = 0;
    Store();
    if (_sender.server.IsConnected()) SendNow(*place);
  }

  // The oldest one that is meant and was sent. None comes back while a later version of it waits for its answer.
  template <class Test>
  std::optional<Deed> TakeAnswer(Test isMeant) {
    return Take(isMeant, true);
  }
  std::optional<Deed> TakeAnswer() {
    return TakeAnswer([](const Deed&) { return true; });
  }
  // The server couldn't say yes or no: the deed goes out again with the next connection.
  template <class Test>
  void TakeFailure(Test isMeant) {
    Take(isMeant, false);
  }

  template <class Test>
  void Forget(Test isMeant) {  // it no longer matters
    Remove([&](const Waiting& one) { return isMeant(one.deed); });
  }
  void ForgetAll() {
    Forget([](const Deed&) { return true; });
  }

  std::vector<Deed> Own() const {  // the player's, the oldest first
    std::vector<Deed> own;
    for (const Waiting& one : All())
      if (IsOwn(one)) own.push_back(one.deed);
    return own;
  }
  template <class Test>
  const Deed* Find(Test isMeant) const {
    auto found = std::ranges::find_if(All(), [&](const Waiting& one) { return IsOwn(one) && isMeant(one.deed); });
    return found == All().end() ? nullptr : &found->deed;
  }

  // By itself with each new connection; by hand where one may be open before this is there.
  void SendAgain() {
    Adopt();
    for (Waiting& one : All()) one.unanswered = one.silences = 0;
    if (!_sender.server.IsConnected()) return;
    if (std::vector<Deed> own = Own(); !own.empty() && _kind.sendAgain) return _kind.sendAgain(own);
    SendUnsent([](const Deed&) { return true; }, [](const Deed&) { return false; });
  }
  // What has not gone out on this connection does so now. What the server has had all along, unheard, ends here.
  template <class Test, class Known>
  void SendUnsent(Test isMeant, Known isKnown) {
    Remove([&](const Waiting& one) { return one.unanswered == 0 && isMeant(one.deed) && isKnown(one.deed); });
    for (Waiting& one : All())
      if (IsOwn(one) && one.unanswered == 0 && isMeant(one.deed)) SendNow(one);
  }

 private:
  struct Waiting {
    Deed deed;
    int unanswered = 0;  // how often it went out on this connection
    int silences = 0;
    double sentAt = 0;  // in seconds of uptime
  };

  static auto& OwnerOf(auto& deed) {
    if constexpr (requires { deed.userId; }) return deed.userId;
    else return deed.UserId;
  }
  bool IsOwn(const Waiting& one) const { return OwnerOf(one.deed) == _sender.signIn.UserId(); }

  void Adopt() {
    std::string player = _sender.signIn.UserId();
    auto ownerless = [](const Waiting& one) { return OwnerOf(one.deed).empty(); };
    if (player.empty() || std::ranges::none_of(All(), ownerless)) return;
    for (Waiting& one : All())
      if (ownerless(one)) OwnerOf(one.deed) = player;
    Store();
  }

  void SendNow(Waiting& one) {
    ++one.unanswered;
    one.sentAt = base::Uptime();
    _kind.send(one.deed);
  }

  // Somebody who says other things is there.
  void HearSilence() {
    if (!_all || _all->empty() || !_sender.server.IsConnected()) return;
    auto isSilent = [this](const Waiting& one) {
      return one.unanswered > 0 && IsOwn(one) && base::Uptime() - one.sentAt >= SilenceSeconds &&
             _sender.server.LastReceived() > one.sentAt;
    };
    std::vector<Deed> ignored = Remove([&](const Waiting& one) { return isSilent(one) && one.silences > 0; });
    for (Waiting& one : All()) {
      if (!isSilent(one)) continue;
      ++one.silences;
      one.unanswered = 0;
      SendNow(one);
    }
    for (const Deed& deed : ignored) _kind.ignored(deed);
  }

  template <class Test>
  std::optional<Deed> Take(Test isMeant, bool isFinal) {
    auto isAwaited = [&](const Waiting& one) { return one.unanswered > 0 && IsOwn(one) && isMeant(one.deed); };
    auto answered = std::ranges::find_if(All(), isAwaited);
    if (answered == All().end() || --answered->unanswered > 0 || !isFinal) return std::nullopt;
    std::optional<Deed> done = std::move(answered->deed);
    All().erase(answered);
    Store();
    return done;
  }
  template <class Test>
  std::vector<Deed> Remove(Test isMeant) {
    std::vector<Deed> removed;
    std::erase_if(All(), [&](Waiting& one) {
      bool goes = IsOwn(one) && isMeant(one);
      if (goes) removed.push_back(one.deed);
      return goes;
    });
    if (!removed.empty()) Store();
    return removed;
  }

  std::vector<Waiting>& All() const {
    if (_all) return *_all;
    _all.emplace();
    if (!_kind.storedAs.empty())
      for (Deed& deed : base::LoadStoredList<Deed>(_kind.storedAs, _sender.settings))
        _all->push_back({std::move(deed)});
    return *_all;
  }
  void Store() const {
    if (_kind.storedAs.empty()) return;
    std::vector<Deed> deeds;
    for (const Waiting& one : All()) deeds.push_back(one.deed);
    base::StoreList(_kind.storedAs, deeds, _sender.settings, _kind.isStoredInRecord);
  }

  const Sender _sender;
  const Kind _kind;
  mutable std::optional<std::vector<Waiting>> _all;  // read on first use; other players' too, who have signed out since
  base::Connection _connected, _frame;
};

}  // namespace net
