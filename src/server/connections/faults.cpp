/*
 * Picks the fault that applies to a message, a request or the opening of a connection, and turns a
 * message into the packets that carry it. Each taking uses up one count of the first fault that
 * fits. Carry then shapes the packets by that fault, or sends the message plainly, packed if it is
 * long.
 */
#include "server/connections/faults.h"

#include "base/encoding.h"
#include "base/json.h"

namespace server {
namespace {

// 8192 bytes; a message of 8191 still goes as it is.
constexpr std::size_t longEnoughToPack = 8 << 10;

std::string Pack(std::string_view json) { return "{\"_gz\":\"" + base::Base64(base::Gzip(json)) + "\"}"; }

std::string WithKeys(const std::string& json, std::initializer_list<base::Json::Member> keys) {
  // Text that can't be parsed becomes an empty object, so the given keys are still sent.
  base::Json message = base::Json::Parse(json).value_or(base::Json::Object());
  for (const auto& [key, value] : keys) message.Set(key, value);
  return message.Write();
}

}  // namespace

template <class Test>
std::optional<Fault> Faults::TakeFirst(Test test) {
  auto found = std::ranges::find_if(_faults, test);
  if (found == _faults.end()) return std::nullopt;
  // Copied before the erase, which would leave the iterator invalid. A count of 2 serves twice; a
  // count of 1 or less serves once.
  Fault fault = *found;
  if (--found->count <= 0) _faults.erase(found);
  return fault;
}

std::optional<Fault> Faults::Take(std::string_view userId, std::string_view type) {
  return TakeFirst([&](const Fault& fault) {
    // Faults for opening and for requests are left alone, so that an outgoing message can't use
    // them up.
    return fault.kind != FaultKind::RefuseOpen && !fault.IsOfRequest() && fault.Meets(userId, type);
  });
}

std::optional<FaultKind> Faults::TakeOfRequest(std::string_view userId, std::string_view action) {
  auto fault = TakeFirst([&](const Fault& one) { return one.IsOfRequest() && one.Meets(userId, action); });
  return fault ? std::optional(fault->kind) : std::nullopt;
}

bool Faults::TakeRefuseOpen(std::string_view userId) {
  return TakeFirst([&](const Fault& fault) {
           // A fault without a user applies to everybody.
           return fault.kind == FaultKind::RefuseOpen && (fault.userId.empty() || fault.userId == userId);
         })
      .has_value();
}

std::vector<Packet> Carry(const std::string& json, const std::optional<Fault>& fault) {
  Packet packet{.text = json.size() < longEnoughToPack ? json : Pack(json)};
  if (!fault) return {packet};
  switch (fault->kind) {
    // For this and the next kind, the message itself is lost and only the end of the connection
    // goes out.
    case FaultKind::Reset: return {{.kind = Packet::Kind::BreakOff}};
    case FaultKind::Close: return {{.kind = Packet::Kind::Close, .text = fault->text}};
    case FaultKind::Swallow:
    case FaultKind::Silence: return {};
    case FaultKind::Twice: return {packet, packet};
    // An amount below 1 still gives one frame.
    case FaultKind::Split: packet.frames = std::max(fault->amount, 1); break;
    case FaultKind::Gzip: packet.text = Pack(json); break;
    case FaultKind::NoGzip: packet.text = json; break;
    // Cuts the 8 characters of the wrapper and the first 12 of the data, then puts back the
    // wrapper and 4 characters. The JSON stays readable while 8 characters of the packed data are
    // missing.
    case FaultKind::BrokenGzip: packet.text = "{\"_gz\":\"H4sI" + Pack(json).substr(20); break;
    case FaultKind::Binary: packet.kind = Packet::Kind::Binary; break;
    // Half of the plain text, even for a message long enough to be packed: 101 characters leave
    // the first 50.
    case FaultKind::BrokenJson: packet.text = json.substr(0, json.size() / 2); break;
    case FaultKind::UnknownType: packet.text = WithKeys(json, {{"type", "unheardOf"}}); break;
    case FaultKind::Refuse:
      packet.text = WithKeys(json, {{"success", false}, {"message", fault->text}, {"error", fault->text}});
      break;
    // These leave the packet as it is; Send has already put a held letter off before it could come
    // here.
    case FaultKind::Hold:
    case FaultKind::RefuseOpen:
    case FaultKind::Unread:
    case FaultKind::Unheard: break;  // not the message's affair
  }
  return {packet};
}

}  // namespace server
