#pragma once
// Bad luck on demand: what may happen to a message on its way to a client or from one.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/descriptor.h"
#include "server/connections/packet.h"

namespace server {

enum class FaultKind {
  Reset,       // the connection breaks off in place of the message
  Close,       // it is closed in order
  RefuseOpen,  // the client isn't let in; the message type doesn't matter
  Silence,     // nothing more is said on this connection
  Hold,        // `amount` milliseconds late; later messages may overtake it
  Swallow,
  Twice,
  Split,       // into `amount` frames
  Gzip,
  NoGzip,
  BrokenGzip,
  Binary,
  BrokenJson,
  UnknownType,
  Refuse,      // an answer becomes a refusal with this text
  Unread,      // of a request, whose action is the type: the connection breaks off before it arrives
  Unheard,     // the same, when the server has done what it asks, and before anybody hears of it
};
ENUM(FaultKind, Reset, Close, RefuseOpen, Silence, Hold, Swallow, Twice, Split, Gzip, NoGzip, BrokenGzip, Binary,
     BrokenJson, UnknownType, Refuse, Unread, Unheard)

struct Fault {
  std::string userId;  // empty: everybody's
  std::string type;    // of messages, or a request's action; empty: all
  FaultKind kind = FaultKind::Swallow;
  int amount = 0;
  std::string text;
  int count = 1;  // how often it happens still

  bool IsOfRequest() const { return kind == FaultKind::Unread || kind == FaultKind::Unheard; }
  bool Meets(std::string_view user, std::string_view message) const {
    return (userId.empty() || userId == user) && (type.empty() || type == message);
  }
};

class Faults {
 public:
  void Add(Fault fault) { _faults.push_back(std::move(fault)); }
  void Clear() { _faults.clear(); }

  // The next one that such a message meets, used up by one.
  std::optional<Fault> Take(std::string_view userId, std::string_view type);
  bool TakeRefuseOpen(std::string_view userId);
  std::optional<FaultKind> TakeOfRequest(std::string_view userId, std::string_view action);

 private:
  template <class Test>
  std::optional<Fault> TakeFirst(Test test);
  std::vector<Fault> _faults;
};

// What goes out in place of the text: packets without an address.
std::vector<Packet> Carry(const std::string& json, const std::optional<Fault>& fault);

}  // namespace server
