/*
 * Runs friend requests from asking to answer, and keeps friends informed of who is online and who
 * plays. Requests change the ties in Circles first and then send messages to those of the two who
 * are online. Presence rests on _isPlaying, which holds what friends were last meant to know of
 * each player present. When that differs from the matches, the friends concerned go into _behind,
 * and a timer sends them fresh lists one by one.
 */
#include "server/social/friends_desk.h"

#include "base/date.h"
#include "net/wire/social_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/match/matches.h"
#include "server/players/users.h"

namespace server {
namespace {

struct FriendRequest {
  std::string targetUserId, fromUserId, friendUserId;
  bool accept = false;
  FIELDS(FriendRequest, targetUserId, fromUserId, friendUserId, accept)
};

using Kind = Tie::Kind;

constexpr int mostTies = 500;                            // friends, and requests of the player's own
constexpr int mostOpen = 100, mostRequestsAMinute = 20;  // of these
constexpr int mostReceived = 200;                        // the newest ones
constexpr int betweenLists = 20;                       // milliseconds, in which others are heard

}  // namespace

FriendsDesk::FriendsDesk(const Parts& parts) : _parts(parts) {
  using Ask = const FriendRequest&;
  Actions& actions = _parts.actions;
  actions.On("getFriendsList", [this](const UserId& sender) { TellList(sender); });
  actions.On<FriendRequest>("sendFriendRequest", [this](auto& sender, Ask ask) { Request(sender, ask.targetUserId); });
  actions.On<FriendRequest>("respondFriendRequest",
                            [this](auto& sender, Ask ask) { Respond(sender, ask.fromUserId, ask.accept); });
  actions.On<FriendRequest>("removeFriend", [this](const UserId& sender, Ask ask) {
    // Part removes a tie of any kind, so without this check the action would also wipe out a
    // pending request.
    if (!_parts.circles.Are(Kind::Friend, sender, ask.friendUserId)) throw Ignored("they are no friends");
    _parts.circles.Part(sender, ask.friendUserId);
    TellBoth<net::FriendRemoved>(sender, ask.friendUserId);
  });
}

void FriendsDesk::TellList(const UserId& userId) {
  // A list costs a card for each tie, so none is built for somebody who is away.
  if (!_parts.connections.IsOnline(userId)) return;
  net::FriendsList list;
  for (const Tie& tie : _parts.circles.Of(userId)) {
    const UserId& id = tie.userId;
    PlayerCard other = _parts.users.CardOf(id);
    if (tie.kind == Kind::WasAsked) list.pendingRequests.push_back({id, other.username, other.avatarId, tie.since});
    else if (tie.kind == Kind::Asked) list.sentRequests.push_back({id, other.username, other.avatarId, tie.since});
    else
      list.friends.push_back({id, other.username, other.avatarId, _parts.connections.IsOnline(id),
                              _parts.connections.IsOnline(id) && _parts.matches.IsPlaying(id), tie.since,
                              tie.lastReadAt, tie.hasUnread});
  }
  _parts.connections.Send(userId, list);
}

// --- requests ---------------------------------------------------------------------------------------

void FriendsDesk::Request(const UserId& senderId, const UserId& targetId) {
  User sender = _parts.users.Get(senderId), target = _parts.users.Get(targetId);
  // An empty refusal means that the request may go ahead. The sender hears the outcome before any
  // tie changes.
  std::string refusal = WhyNot(sender, target);
  _parts.connections.Send(senderId, net::FriendRequestSent{.success = refusal.empty(),
                                                           .error = net::UnlessEmpty(refusal),
                                                           .friendUserId = targetId,
                                                           .friendUsername = target.username});
  if (!refusal.empty()) return;
  // Two requests that cross make a friendship at once. This one isn't counted in _sent, as it
  // answers the other.
  if (_parts.circles.Are(Kind::WasAsked, senderId, targetId)) return Befriend(senderId, targetId);

  // Refused requests have returned above, so they don't use up the 20 a minute.
  _sent.Add(senderId, _parts.clock.Now());
  _parts.circles.Ask(senderId, targetId, base::IsoText(_parts.clock.Now()));
  // Comes after Ask, so the new request counts among the 200 and the target's list can't grow past
  // them.
  _parts.circles.KeepNewestRequests(targetId, mostReceived);
  _parts.connections.Send(targetId, net::FriendRequestReceived{senderId, sender.username});
}

// Clients show these words as they are.
std::string FriendsDesk::WhyNot(const User& sender, const User& target) {
  // The checks below run in order and the first that fits gives the words. Texts are looked up by
  // reason, then by language. Each reason needs a "fr" text, because at() throws if the fallback
  // is missing.
  const auto& refusals = _parts.data.friendRefusals;
  auto say = [&](const std::string& why) {
    const auto& byLanguage = refusals.at(why);
    return byLanguage.at(byLanguage.contains(sender.language) ? sender.language : "fr");
  };
  if (!sender.Exists() || !target.Exists()) return say("unknown");
  if (sender.id == target.id) return say("self");
  if (_parts.circles.Are(Kind::Friend, sender.id, target.id)) return say("friend");
  // Stands before the checks on declined requests, pace and numbers, so none of them keeps a
  // player from accepting by asking back.
  if (_parts.circles.Are(Kind::WasAsked, sender.id, target.id)) return "";  // which answers a request
  if (_declined.Count(sender.id + " " + target.id, _parts.clock.Now())) return say("declined");
  if (_parts.circles.Are(Kind::Asked, sender.id, target.id)) return say("asked");
  if (_sent.Count(sender.id, _parts.clock.Now()) >= mostRequestsAMinute) return say("hurry");
  // What others have asked doesn't count: strangers could keep friends out.
  auto isFull = [](const std::vector<Tie>& ties) {
    return std::ranges::count_if(ties, [](const Tie& tie) { return tie.kind != Kind::WasAsked; }) >= mostTies;
  };
  std::vector<Tie> ties = _parts.circles.Of(sender.id);
  // A sender with 100 open requests is refused even with few friends. The target's ties are loaded
  // last, once all other checks have passed.
  if (isFull(ties) || std::ranges::count(ties, Kind::Asked, &Tie::kind) >= mostOpen) return say("many");
  return isFull(_parts.circles.Of(target.id)) ? say("full") : "";
}

// The answer says whether there was a request to respond to. A second response finds none, is told
// so and changes nothing.
void FriendsDesk::Respond(const UserId& sender, const UserId& asker, bool accept) {
  bool wasAsked = _parts.circles.Are(Kind::WasAsked, sender, asker);
  _parts.connections.Send(sender, net::FriendRequestResponded{wasAsked});
  if (!wasAsked) return;
  if (accept) return Befriend(sender, asker);
  // The asker comes first, as the sender does in WhyNot. If A declines B, the key is "B A": B
  // can't ask A again for a day, but A may still ask B.
  _declined.Add(asker + " " + sender, _parts.clock.Now());
  _parts.circles.Part(sender, asker);
  TellBoth<net::FriendRequestDeclined>(sender, asker);
}

void FriendsDesk::Befriend(const UserId& one, const UserId& other) {
  _parts.circles.Befriend(one, other, base::IsoText(_parts.clock.Now()));
  TellBoth<net::FriendRequestAccepted>(one, other);
}

// Each of the two gets the message with the id and name of the other.
template <class Message>
void FriendsDesk::TellBoth(const UserId& one, const UserId& other) {
  Tell<Message>(one, other);
  Tell<Message>(other, one);
}

template <class Message>
void FriendsDesk::Tell(const UserId& userId, const UserId& ofWhom) {
  if (_parts.connections.IsOnline(userId))
    _parts.connections.Send(userId, Message{{ofWhom, _parts.users.CardOf(ofWhom).username}});
}

// --- presence ---------------------------------------------------------------------------------------

void FriendsDesk::Arrived(const UserId& userId) {
  // Entered as not playing, since that is what friends assume of somebody who has just come
  // online. If a match is already running, the look asked for below finds the difference and sends
  // them lists.
  if (!_isPlaying.emplace(userId, false).second) return;  // a newer connection of somebody who was there
  for (const UserId& other : _parts.circles.FriendsOf(userId)) Tell<net::FriendOnline>(other, userId);
  if (_parts.matches.IsPlaying(userId)) MatchesChanged();
}

void FriendsDesk::Lost(const UserId& userId) {
  // Without this the next Arrived would take the player for one who was there all along, and
  // friends wouldn't hear of the return.
  _isPlaying.erase(userId);
  for (const UserId& other : _parts.circles.FriendsOf(userId)) Tell<net::FriendOffline>(other, userId);
}

void FriendsDesk::MatchesChanged() {
  // The look goes through everybody in _isPlaying, so callers needn't say whose match has changed.
  _looking = _parts.clock.In(0, [this] { TellWhoPlays(); });  // once all are seated, or gone
}

// No message says "in a game" but the list.
void FriendsDesk::TellWhoPlays() {
  for (auto& [userId, wasPlaying] : _isPlaying) {
    bool isPlaying = _parts.matches.IsPlaying(userId);
    // Stores the new state and compares it with the old in one step, so a change is passed on
    // once. As _behind is a set, a friend of several players in the same match waits for one list,
    // not several.
    if (std::exchange(wasPlaying, isPlaying) == isPlaying) continue;
    for (const UserId& other : _parts.circles.FriendsOf(userId)) _behind.insert(other);
  }
  TellNext();
}

// One after another: a match of somebody with many friends keeps nobody waiting.
void FriendsDesk::TellNext() {
  // Those who have left meanwhile are dropped, so they take up no turn.
  std::erase_if(_behind, [this](const UserId& userId) { return !_parts.connections.IsOnline(userId); });
  if (_behind.empty()) return;
  // Goes round by id from the last one told. With a, c and e waiting and c told last, e is next,
  // then a. Starting from the front each time could leave late ids waiting while early ones keep
  // coming back.
  auto next = _behind.upper_bound(_lastTold);
  _lastTold = next == _behind.end() ? *_behind.begin() : *next;
  _behind.erase(_lastTold);
  // Set before the list is built, so the round goes on even if TellList throws. At 20 milliseconds
  // a turn, 100 friends take about two seconds.
  _telling = _parts.clock.In(betweenLists, [this] { TellNext(); });
  TellList(_lastTold);
}

}  // namespace server
