/*
 * Tracks open connections and queues packets for them; nothing is sent here, the queue is handed
 * over by Take. A letter to a user goes to the newest connection, through any fault set for it,
 * and ends up in Put. Closing also passes through Put, which schedules Leave rather than calling
 * it. Each id in the map of newest connections also has a session: Admit enters both and Leave
 * removes both.
 */
#include "server/connections/connections.h"

#include "net/wire/message.h"

namespace server {
namespace {

constexpr int talksTooMuch = 1008;
constexpr double messagesEachSecond = 30, messagesAtOnce = 60;

}  // namespace

void Connections::Admit(ConnectionId id, const UserId& userId, const std::string& device) {
  _sessions[id] = {.userId = userId, .device = device};
  // The older connection is closed before the entry is overwritten; afterwards the iterator would
  // give the new id, and the newcomer would be closed.
  if (auto older = _newest.find(userId); older != _newest.end())
    Put(older->second, {.kind = Packet::Kind::Close, .text = "signed in elsewhere", .code = net::SignedInElsewhere});
  _newest[userId] = id;
  if (onArrival) onArrival(userId);
}

void Connections::Leave(ConnectionId id) {
  // Asked before the session is taken out, because SpeakerOf looks it up. A connection already
  // replaced by a newer one goes without onLoss, since its user is still there.
  bool wasNewest = SpeakerOf(id);
  auto session = _sessions.extract(id);
  _ending.erase(id);
  std::erase_if(_allowances, [now = _clock.Now()](const auto& one) { return one.second.IsWhole(now); });
  if (!wasNewest) return;
  _newest.erase(session.mapped().userId);
  if (onLoss) onLoss(session.mapped().userId);
}

bool Connections::MaySpeak(ConnectionId id) {
  auto found = _sessions.find(id);
  if (found == _sessions.end()) return false;
  const UserId& userId = found->second.userId;
  // Probes have no user, so each gets an allowance of its own by connection id instead of sharing
  // the one for an empty name.
  std::string speaker = userId.empty() ? "probe " + std::to_string(id) : userId;
  auto allowance = _allowances.try_emplace(speaker, messagesEachSecond, messagesAtOnce).first;
  if (allowance->second.Take(_clock.Now())) return true;
  Put(id, {.kind = Packet::Kind::Close, .text = "too many messages", .code = talksTooMuch});
  return false;
}

const UserId* Connections::SpeakerOf(ConnectionId id) const {
  auto found = _sessions.find(id);
  if (found == _sessions.end()) return nullptr;
  const UserId& userId = found->second.userId;
  auto newest = _newest.find(userId);
  return newest != _newest.end() && newest->second == id ? &userId : nullptr;
}

const std::string* Connections::DeviceOfProbe(ConnectionId id) const {
  auto found = _sessions.find(id);
  return found != _sessions.end() && found->second.userId.empty() ? &found->second.device : nullptr;
}

std::string Connections::DeviceOf(const UserId& userId) const {
  auto newest = _newest.find(userId);
  return newest == _newest.end() ? "" : _sessions.at(newest->second).device;
}

// Somebody absent is left out before the faults are asked, so no fault is used up on a letter that
// goes nowhere.
void Connections::Send(const UserId& to, const net::Letter& letter) {
  auto newest = _newest.find(to);
  if (newest == _newest.end()) return;
  auto fault = faults.Take(to, letter.type);
  if (fault && fault->kind == FaultKind::Hold) SendIn(fault->amount, to, letter);
  else Deliver(newest->second, letter.json, fault);
}

void Connections::SendIn(std::int64_t milliseconds, const UserId& to, net::Letter letter) {
  std::uint64_t number = ++_lastLate;
  // The timer lives in the entry, so removing the entry also cancels the delivery.
  _late[number] = {to, std::move(letter.json), _clock.In(milliseconds, [this, number] { SendLate(number); })};
}

void Connections::SendLate(std::uint64_t number) {
  Late late = std::move(_late.extract(number).mapped());
  // The connection is looked up now, not when the letter was put off, so a user who has
  // reconnected since still gets it.
  if (auto newest = _newest.find(late.to); newest != _newest.end()) Deliver(newest->second, late.json);
}

void Connections::SendLateOnes(const UserId& to) {
  for (auto next = _late.begin(); next != _late.end();) {
    // Steps on first, because SendLate removes the current entry.
    auto late = next++;
    if (late->second.to == to) SendLate(late->first);
  }
}

void Connections::Answer(ConnectionId id, std::string json) { Deliver(id, json); }

void Connections::HangUp(const UserId& userId) {
  if (auto newest = _newest.find(userId); newest != _newest.end())
    Put(newest->second, {.kind = Packet::Kind::BreakOff});
}

void Connections::Deliver(ConnectionId to, const std::string& json, const std::optional<Fault>& fault) {
  Session& session = _sessions.at(to);
  // Silence lasts for the rest of the session: this message and all later ones are dropped.
  if (fault && fault->kind == FaultKind::Silence) session.isSilent = true;
  if (session.isSilent) return;
  for (Packet& packet : Carry(json, fault)) Put(to, std::move(packet));
}

void Connections::Put(ConnectionId to, Packet packet) {
  packet.to = to;
  bool isEnd = packet.kind == Packet::Kind::Close || packet.kind == Packet::Kind::BreakOff;
  // Waits for the clock's next ring, so the session isn't removed while a caller such as Deliver
  // still holds a reference to it.
  _outgoing.push_back(std::move(packet));
  // Whoever is speaking at this moment ends first.
  if (isEnd) _ending[to] = _clock.In(0, [this, to] { Leave(to); });
}

}  // namespace server
