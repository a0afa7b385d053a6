/*
 * Takes what players ask for during a match and around it, and leads each request to the right
 * match and seat. Requests within a match share one form, MatchRequest: AtSeat checks its bounds,
 * finds the sender's duel or versus match with the given id and calls the answer, if that can take
 * this kind of match. InMatch ignores a request that finds no seat, while Planning replies to it
 * with a refusal. Joining, resuming and emotes look up their matches themselves.
 */
#include "server/match/match_desk.h"

#include "base/json.h"
#include "core/model/bounds.h"
#include "core/rules/reasons.h"
#include "net/connection/correlated_requests.h"
#include "net/wire/match_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/match/replays.h"
#include "server/players/ownership.h"
#include "server/players/users.h"

namespace server {

using base::Name;

// The keys of everything that is asked for in a match.
struct MatchRequest {
  std::string gameId;
  std::string requestId;
  core::GameAction gameAction;
  core::PlayerActions playerActions;
  int turnNumber = -1;
  std::string pawnId;
  int speed = 0;
  std::string emoteId;
  std::string targetPlayerId;
  std::string outcome;
  std::string enemyId;
  FIELDS(MatchRequest, gameId, requestId, gameAction, playerActions, turnNumber, pawnId, speed, emoteId, targetPlayerId,
         outcome, enemyId)
};

namespace {

constexpr double emotesASecond = 4;
constexpr std::size_t mostActions = 32;

// The rules rely on it.
void Check(const MatchRequest& ask) {
  // The count comes first, so the bounds check has at most 32 actions to go through: 32 pass, 33
  // do not. The single gameAction is wrapped in a plan to get the same check.
  if (ask.playerActions.Actions.size() > mostActions) throw Ignored("too many actions");
  if (auto problem = core::CheckBounds(ask.playerActions)) throw Ignored(*problem);
  if (auto problem = core::CheckBounds(core::PlayerActions{{}, {ask.gameAction}})) throw Ignored(*problem);
}

}  // namespace

// The handlers keep this, so the desk has to stay at its address as long as they may be called.
MatchDesk::MatchDesk(const Parts& parts) : _parts(parts) {
  AnswerDraft();
  AnswerPlanning();
  AnswerTurns();
  AnswerAround();
}

// Duels are tried before versus matches. Since the lookup goes through ReturnToMatch, a request
// brings an away player back to his running duel even if its id belongs to an older match. Check
// throws before any of this, so a request out of bounds does not count as coming back.
template <class Answer>
bool MatchDesk::AtSeat(const UserId& sender, const MatchRequest& ask, const Answer& answer) {
  static_assert(std::is_invocable_v<Answer, Match&, Seat&, const MatchRequest&> ||
                    std::is_invocable_v<Answer, Versus&, Seat&, const MatchRequest&>,
                "nobody would hear this answer");
  Check(ask);
  auto isAnswered = [&](auto place) {
    // For a kind of match that the answer cannot take, this branch is not compiled, and the sender
    // counts as not seated there.
    if constexpr (std::is_invocable_v<Answer, decltype(*place.match), Seat&, const MatchRequest&>)
      if (place && place.match->Id() == ask.gameId) return answer(*place.match, *place.seat, ask), true;
    return false;
  };
  return isAnswered(ReturnToMatch(sender)) || isAnswered(_parts.matches.FindVersus(sender));
}

template <class Answer>
void MatchDesk::InMatch(std::string_view action, Answer answer) {
  _parts.actions.On<MatchRequest>(action, [this, answer](const UserId& sender, const MatchRequest& ask) {
    if (!AtSeat(sender, ask, answer)) throw Ignored("the match is over, or somebody else's");
  });
}

template <class Message, class Answer>
void MatchDesk::Planning(std::string_view action, Answer answer) {
  _parts.actions.On<MatchRequest>(action, [this, answer](const UserId& sender, const MatchRequest& ask) {
    // This refusal stands unless an answer overwrites it, so a client whose match is gone still
    // gets a reply with its requestId. A request that fails Check throws instead and gets no reply
    // from here.
    core::ActionResponse response = core::ActionResponse::Fail(core::reasons::MatchOver);
    // The spelled-out return type lets is_invocable see through the wrapper: an answer for Versus
    // only, as for cancelSendEnemy, drops out for a Match instead of failing to compile.
    AtSeat(sender, ask, [&](auto& match, Seat& seat, const MatchRequest&) -> decltype(answer(match, seat, ask)) {
      return response = answer(match, seat, ask);
    });
    Message told{{.requestId = ask.requestId, .success = response.Success, .message = response.ErrorMessage()}};
    if (!response.Success) told.refusal = response.Refusal;
    _parts.connections.Send(sender, told);
  });
}

// These answers take a Match, so a player who is only in a versus match has his request ignored.
void MatchDesk::AnswerDraft() {
  InMatch("draftReady", [](Match& match, Seat& seat, const MatchRequest&) { match.draft().GetReady(seat); });
  InMatch("draftSoftSelect", [](Match& match, Seat& seat, const MatchRequest& ask) {
    match.draft().SoftSelect(seat, Name::Find(ask.pawnId));
  });
  InMatch("draftAction", [](Match& match, Seat& seat, const MatchRequest& ask) {
    if (match.draft().Lock(seat, Name::Find(ask.pawnId))) match.Tell(seat, net::DraftWaiting{});
  });
}

void MatchDesk::AnswerPlanning() {
  Planning<net::ActionResult>("planAction", [](auto& match, Seat& seat, const MatchRequest& ask) {
    return match.Plan(seat, ask.gameAction, ask.turnNumber);
  });
  Planning<net::CancelResult>("cancelPawnActions", [](auto& match, Seat& seat, const MatchRequest& ask) {
    return match.CancelPlan(seat, Name::Find(ask.pawnId));
  });
  Planning<net::CancelResult>("cancelSendEnemy", [](Versus& match, Seat& seat, const MatchRequest& ask) {
    return match.CancelSend(seat, Name::Find(ask.enemyId));
  });
  InMatch("submitAction",
          [](auto& match, Seat& seat, const MatchRequest& ask) { match.Submit(seat, ask.playerActions); });
  InMatch("ready", [](auto& match, Seat& seat, const MatchRequest& ask) { match.GetReady(seat, ask.turnNumber); });
  InMatch("unready", [](auto& match, Seat& seat, const MatchRequest&) { match.TakeReadyBack(seat); });
}

void MatchDesk::AnswerTurns() {
  InMatch("introComplete", [](Match& match, Seat& seat, const MatchRequest&) { match.WatchedIntro(seat); });
  InMatch("animationDone",
          [](auto& match, Seat& seat, const MatchRequest& ask) { match.Watched(seat, ask.turnNumber); });
  InMatch("syncTimer", [](auto& match, Seat& seat, const MatchRequest&) { match.TellTimer(seat); });
  InMatch("setResolutionSpeed",
          [](Match& match, Seat& seat, const MatchRequest& ask) { match.ChooseSpeed(seat, ask.speed); });
  InMatch("requestBoardView", [](Versus& match, Seat& seat, const MatchRequest& ask) {
    match.ShowBoard(seat, Name::Find(ask.targetPlayerId));
  });
  InMatch("forfeitGame", [](auto& match, Seat& seat, const MatchRequest&) { match.Forfeit(seat); });
}

// The result is added only if the last match played is the one asked about. With an empty or
// different id, or without lastPlayed, the message goes out with neither winner nor forfeit filled
// in.
void MatchDesk::TellTooLate(const UserId& userId, const std::string& gameId) const {
  net::GameResume message;
  auto match = gameId.empty() || !lastPlayed ? std::nullopt : lastPlayed(userId);
  if (match && match->GameId == gameId) {
    message.winnerId = match->WinnerId;
    message.forfeitPlayerId = match->ForfeiterId;
  }
  _parts.connections.Send(userId, message);
}

void MatchDesk::AnswerAround() {
  Actions& actions = _parts.actions;
  actions.On<Look>("joinGame", [this](const UserId& sender, const Look& look) { Join(sender, look); });
  // A player has one running match; the id that the client remembers may be older.
  actions.On<MatchRequest>("resumeGame", [this](const UserId& sender, const MatchRequest& ask) {
    if (auto place = ReturnToMatch(sender)) place.match->Resume(*place.seat);
    else if (auto versus = _parts.matches.FindVersus(sender)) versus.match->Resume(*versus.seat);
    else TellTooLate(sender, ask.gameId);
  });
  if (_parts.isDev)
    actions.On<MatchRequest>("debugForceResult", [this](const UserId& sender, const MatchRequest& ask) {
      // FindRunning rather than ReturnToMatch, so that forcing a result does not count as coming
      // back.
      auto place = _parts.matches.FindRunning(sender);
      if (!place) throw Ignored("the player is in no duel");
      place.match->Decide(*place.seat, ask.outcome);
    });
  actions.On<MatchRequest>("emote", [this](const UserId& sender, const MatchRequest& ask) { Emote(sender, ask); });
  actions.On<MatchRequest>("getReplay", [this](const UserId& sender, const MatchRequest& ask) {
    _parts.connections.Send(sender, ReplayMessage(_parts.store, ask.gameId));
  });
}

Matches::Place MatchDesk::ReturnToMatch(const UserId& userId) {
  auto place = _parts.matches.FindRunning(userId);
  if (place) place.match->CameBack(*place.seat);
  return place;
}

void MatchDesk::Join(const UserId& sender, const Look& look) {
  User user = _parts.users.Get(sender);
  if (!user.Exists()) throw Ignored("the player has no name yet");
  // A versus match turns the player away, while a running duel is shown again from its beginning;
  // only who is in neither gets as far as the waiting room.
  if (_parts.matches.FindVersus(sender)) throw Ignored("the player is in a match");
  // Who asks for a match while in one has never heard of it: the connection broke at its beginning.
  if (auto place = ReturnToMatch(sender)) return place.match->TellBeginning(*place.seat);
  // What the wardrobe on the device says counts, if the player owns it.
  if (!look.kingSkinId.empty() && OwnsSkin(user, look.kingSkinId)) user.kingSkinId = look.kingSkinId;
  if (!look.ridozId.empty() && OwnsRidoz(user, look.ridozId)) user.ridozId = look.ridozId;
  if (!look.boatId.empty() && OwnsBoat(user, look.boatId)) user.boatId = look.boatId;
  // Saved before the player enters the waiting room, so that a match made there can already find
  // these looks.
  _parts.users.Save(user);
  _parts.connections.Send(sender, net::Matchmaking{"Recherche d'un adversaire", "searching"});
  _parts.waitingRoom.Enter(sender);
}

// Mascots and boats move by emotes, too.
void MatchDesk::Emote(const UserId& sender, const MatchRequest& ask) {
  auto place = _parts.matches.FindForEmotes(sender, ask.gameId);
  auto versus = _parts.matches.FindVersus(sender);
  if (!place && !(versus && versus.match->Id() == ask.gameId)) throw Ignored("the match is over, or somebody else's");
  // Movements need no ownership, but the limit of 128 bytes holds for them, too.
  bool isMovement = ask.emoteId.starts_with("__ridoz") || ask.emoteId.starts_with("__boat");
  if (ask.emoteId.size() > 128 || (!isMovement && !OwnsEmote(_parts.users.Get(sender), ask.emoteId)))
    throw Ignored("the player has no such emote");
  // try_emplace makes an allowance at the first emote and afterwards finds the same one. Emotes
  // refused above take nothing from it.
  Allowance& emotes = _emotes.try_emplace(sender, emotesASecond, emotesASecond).first->second;
  if (!emotes.Take(_parts.clock.Now())) throw Ignored("too many emotes");

  if (place) EmoteInDuel(*place.match, *place.seat, ask);
  else versus.match->TellOthers(*versus.seat, net::OpponentEmote{ask.emoteId, sender}, ask.targetPlayerId);
}

// Without a target the emote goes to audience and opponent, with the opponent as target to him
// alone; any other target reaches nobody. Once the match is over, an opponent who plays or watches
// elsewhere is left in peace.
void MatchDesk::EmoteInDuel(Match& match, const Seat& sender, const MatchRequest& ask) {
  const UserId& target = ask.targetPlayerId;
  net::Letter emote = net::OpponentEmote{ask.emoteId, sender.userId};
  if (target.empty()) match.audience().Tell(emote);
  const Seat& opponent = match.OpponentOf(sender);
  bool isElsewhere =
      match.IsOver() && (_parts.matches.IsPlaying(opponent.userId) || _parts.matches.IsWatching(opponent.userId));
  if ((target.empty() || target == opponent.userId) && !isElsewhere) match.Tell(opponent, emote);
  // Tell sends nothing to a bot. Its echo goes to the sender instead, after a delay and under the
  // bot's id.
  if (!opponent.bot || !botsEcho) return;
  _parts.connections.SendIn(1000, sender.userId, net::OpponentEmote{ask.emoteId, opponent.userId});
}

}  // namespace server
