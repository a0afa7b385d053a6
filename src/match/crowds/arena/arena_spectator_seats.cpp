/*
 * Keeps the stands in step with the tournament game on screen. Frame first finds the stands of the
 * scene, then applies the crowd and asks the server for the seats, each once per game, and lets
 * the picker follow the pointer if one may sit. The server's answers come back through the
 * handlers set up in Subscribe. TearDown forgets everything tied to a scene, so that the next one
 * starts afresh.
 */
#include "match/crowds/arena/arena_spectator_seats.h"

#include "base/log.h"
#include "base/text.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/companions/setting.h"
#include "match/crowds/arena/arena_crowd.h"
#include "match/match_scene.h"
#include "match/orchestration/game_manager.h"
#include "match/tournament/tournament_client.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace match {
namespace {

using net::NetworkManager, ui::Loc;

// What an arena may have where spectators sit.
constexpr std::string_view HiddenArenaDecor[] = {"north_face_top",     "north_arms_left_down", "north_arms_right_down",
                                                 "north_toung_down",   "base de cercle",       "base de cercle (1)",
                                                 "base de cercle (2)", "base de cercle (4)"};

bool IsTournamentGameShown() { return GameManager::Instance().IsTournamentGame() && InMatch(); }

}  // namespace

bool ArenaSpectatorSeats::CanSit() { return companions::IsWatching() && !GameManager::Instance().IsReplay; }

void ArenaSpectatorSeats::Created() {
  _picker.onEmoteChosen = [this](const std::string& emoteId) { SendEmote(emoteId); };
  _picker.onSeatChosen = [](int seatIndex) { NetworkManager::Instance().spectating.SendSpectatorSeat(seatIndex); };
}

// --- each frame -------------------------------------------------------------------------------------------------

void ArenaSpectatorSeats::Frame() {
  NetworkManager& network = NetworkManager::Instance();
  // The exchange makes this happen in the first frame only, so no handler is registered twice.
  if (!std::exchange(_subscribed, true)) Subscribe(network);
  bool isActive = IsTournamentGameShown();
  // Tears down only in the frame in which the game stops being shown, not in each one after it.
  if (std::exchange(_wasActive, isActive) && !isActive) TearDown();
  if (!isActive || !FindStands()) return;
  if (!network.CurrentGameId().empty()) {
    ApplyCrowd(network.CurrentGameId());
    RequestSeats(network);
  }
  if (CanSit()) _picker.Follow(*_stands, _ridozManager.Get());
  else _picker.ClearHover();
}

bool ArenaSpectatorSeats::FindStands() {
  if (_stands) return true;
  // Clearing the remembered crowd and request matters here: new stands need both again, even if
  // the game's id has not changed.
  TearDown();  // the next game of a series has a new scene, without a frame outside a game
  _stands = world().Find<RidozSpectateurManager>();
  if (!_stands) return false;
  _ridozManager = world().Find<RidozManager>();
  if (Object* scenery = _stands->object().Parent()) HideDecor(*scenery);
  return true;
}

void ArenaSpectatorSeats::HideDecor(Object& below) {
  for (Object* child : below.Children()) {
    // Only what was active is hidden and noted, so TearDown never switches on decor that was off
    // before.
    if (child->IsActiveSelf() && std::ranges::count(HiddenArenaDecor, child->Name())) {
      child->SetActive(false);
      _hiddenDecor.emplace_back(child);
    }
    // Goes on below hidden objects too, as decor may be nested; each one found is noted on its
    // own.
    HideDecor(*child);
  }
}

// After a resume or the start of watching, the match's stage is only known a little later.
void ArenaSpectatorSeats::ApplyCrowd(const std::string& gameId) {
  TournamentClient::Lobby lobby = TournamentClient::CurrentGameMatch();
  if (!lobby || lobby->match.stage.empty()) return;
  const TournamentMatchInfo& match = lobby->match;
  const Fill& last = _appliedCrowd;
  // This runs every frame, so the stands are refilled only when the game, the match or the
  // prestige differs from the last fill. The next game of a series has another id and gets a crowd
  // of its own.
  if (last.gameId == gameId && last.matchId == match.matchId && last.prestige == lobby->prestige) return;
  _appliedCrowd = {gameId, match.matchId, lobby->prestige};
  int seats = _stands->SeatCount(), filled = ArenaCrowd::SeatsToFill(&*lobby, gameId, seats);
  // Both the number and the seed come from the game's id, so who sits where doesn't depend on this
  // client.
  _stands->ApplyCrowdFill(filled, ArenaCrowd::Seed(gameId));
  base::LogInfo(base::Format("[Arena] Tribunes : {0}/{1} sieges (prestige {2}, {3} r{4}).", filled, seats,
                             lobby->prestige, match.stage, match.round));
}

void ArenaSpectatorSeats::RequestSeats(NetworkManager& network) {
  // Reached only once the stands are found, so that the answer has something to fill. The id is
  // noted before asking, which keeps the following frames from asking again.
  if (network.CurrentGameId() == _seatsRequestedForGameId) return;
  _seatsRequestedForGameId = network.CurrentGameId();
  network.spectating.RequestSpectatorSeats();
}

void ArenaSpectatorSeats::TearDown() {
  // The list is emptied as it is taken, so a second TearDown restores nothing twice.
  for (Ref<Object> decor : std::exchange(_hiddenDecor, {})) engine::SetActive(decor, true);
  _picker.TearDown();
  _stands = nullptr;
  _ridozManager = nullptr;
  _appliedCrowd = {};
  _seatsRequestedForGameId.clear();
}

// --- with the server --------------------------------------------------------------------------------------------

void ArenaSpectatorSeats::Subscribe(NetworkManager& network) {
  WhileAlive(network.spectating.OnSpectatorSeats, &ArenaSpectatorSeats::HandleSeats);
  WhileAlive(network.spectating.OnSpectatorEmote, [this](int seatIndex, const net::Text& emoteId) {
    // An emote that arrives before the stands are found, or without an id, is dropped.
    if (_stands && emoteId) _stands->emotes().PlaySeatEmote(seatIndex, *emoteId);
  });
  WhileAlive(network.spectating.OnSpectatorSeatRefused,
             [this](const net::Text& reason) { HandleRefused(reason.value_or("")); });
}

void ArenaSpectatorSeats::HandleSeats(const std::vector<ArenaSeatOccupant>& occupants) {
  const std::string& me = NetworkManager::Instance().UserId();
  // Stays NoSeat if the list doesn't name this user, so a seat that was given up is forgotten as
  // well. An empty user id matches nobody, not even an occupant whose id is empty.
  int mySeat = SeatPicker::NoSeat;
  for (const ArenaSeatOccupant& occupant : occupants)
    if (!me.empty() && occupant.UserId == me) mySeat = occupant.SeatIndex;
  if (_stands) {
    _stands->SetSeatOccupants(occupants);
    // Comes after the occupants are set, so that nothing done there can undo it for the own seat.
    _stands->SetSeatInteractable(mySeat, true);
  }
  // The picker learns of the seat even while there are no stands.
  _picker.SetMySeat(mySeat);
}

void ArenaSpectatorSeats::HandleRefused(std::string_view reason) {
  // Whoever sits already needs no message, so this refusal passes silently.
  if (reason == "alreadySeated") return;
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.seat", "Place indisponible"),
                              reason == "seatTaken"
                                  ? Loc::TOr("arena.seat.taken", "Cette place vient d'etre prise.")
                                  : Loc::TOr("arena.seat.refused", "Impossible de prendre cette place."));
  _picker.RefreshPanel();
}

void ArenaSpectatorSeats::SendEmote(const std::string& emoteId) {
  // Attempts that come too early are dropped without extending the wait: after an emote at 10.0
  // seconds, one at 11.0 is lost and one at 12.5 goes out. The starting value of -99 lets the
  // first through at once.
  if (engine::Time().realTime - _lastEmoteSentAt < EmoteCooldown) return;
  _lastEmoteSentAt = engine::Time().realTime;
  NetworkManager::Instance().spectating.SendSpectatorEmote(emoteId);
}

}  // namespace match
