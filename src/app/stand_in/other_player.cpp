#include "app/stand_in/other_player.h"

#include "app/stand_in/stand_in.h"
#include "core/ai/simple_ai.h"
#include "core/model/multiboard_state.h"
#include "core/model/turn_result.h"
#include "core/planning/local_action_server.h"
#include "core/td/td_send_ai.h"
#include "net/account/account_channel.h"
#include "net/connection/connection.h"
#include "net/lobby/draft_channel.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "net/wire/match_records.h"

namespace app {

OtherPlayer::OtherPlayer(StandIn& standIn, const std::string& name)
    : network({.serverUrl = standIn.gameUrl, .deviceId = name, .isTheProgramsOwn = false}, _settings,
              {_tokens, *this, _tournaments, _screens}, std::bind_front(&StandIn::Open, &standIn)) {
  StandIn::Account account = standIn.AccountOf(name);
  _tokens.userId = account.userId;
  _tokens.idToken = account.idToken;
  network.connection.OnConnected.Connect([this] { network.account.GetProfile(); });
  FollowMatches();
  FollowDrafts();
  // Comes last, so that the handlers above are in place before anything can arrive.
  network.Connect(account.idToken);
}

OtherPlayer::~OtherPlayer() = default;

void OtherPlayer::FollowMatches() {
  net::MatchChannel& match = network.match;
  match.OnGameStart.Connect([this](const auto&, const auto&, const auto& first) {
    // Turn numbers of the last match mean nothing in this one: left at 1, the new match's turn 1
    // would pass for played.
    _playedTurn = -1;
    Adopt(*first);
  });
  match.OnTurnResult.Connect([this](const auto& result) {
    // A result that comes after the end is dropped, since Adopt would set isPlaying again.
    if (isPlaying) Adopt(result->NewState);
  });
  match.OnTDMultiGameStart.Connect([this](const auto&, const auto&, const auto& first, const auto&) {
    _playedTurn = -1;
    Adopt(*first);
  });
  match.OnMultiboardTurnResult.Connect([this](const auto& result) { Adopt(*result.NewState); });
  match.OnGameEnd.Connect([this](const auto&) { isPlaying = false; });
}

// Without a wish the server chooses.
void OtherPlayer::FollowDrafts() {
  network.lobby.OnMatchFound.Connect([this](const auto&) {
    if (playsByItself) network.lobby.RespondMatchAcceptance(true);
  });
  network.draft.OnDraftPhaseResult.Connect([this](const auto& draft) {
    if (playsByItself && !draft->IsComplete) network.draft.SendDraftAction(network.CurrentGameId(), {});
  });
  network.draft.OnDraftComplete.Connect([this](const auto& first) {
    if (isPlaying) Adopt(*first);
  });
  network.draft.OnDraftForfeit.Connect([this](const auto&) { isPlaying = false; });
}

// Leaves _playedTurn alone, so a turn submitted before the interruption is not played twice.
void OtherPlayer::ResumeOnlineGame(const net::GameResume& match) { Adopt(*match.state); }

void OtherPlayer::Adopt(const core::GameState& received) {
  state = received;
  isPlaying = true;
  if (!watchesTurns) return;
  // At most one report for each state: ready in a draft, otherwise the turn's number once it is
  // above 0, otherwise the intro. Tower defence at turn 0 reports nothing.
  if (state->Phase == core::GamePhase::Draft) network.draft.SendDraftReady(state->GameId.String());
  else if (state->TurnNumber > 0) network.match.SendAnimationDone(state->TurnNumber);
  else if (!state->IsTowerDefense) network.match.SendIntroComplete();
}

void OtherPlayer::Adopt(const core::MultiboardGameState& received) {
  // All boards are kept, because planning the sends looks at them together; `state` gets only the
  // own one.
  _boards = received;
  Adopt(*received.Boards.Find(UserId()));
}

void OtherPlayer::Submit(std::vector<core::GameAction> plan) {
  // Marked as played before the next Update can look, even if the plan is empty. Needs a state, so
  // a match must have begun.
  _playedTurn = state->TurnNumber;
  network.match.SubmitActions({.PlayerId = UserId(), .Actions = std::move(plan)});
  network.match.Ready();
}

void OtherPlayer::PlayTurn() {
  // Seeded with the turn's number, so the same turn draws the same random numbers in each run.
  base::Random random(static_cast<std::uint64_t>(state->TurnNumber));
  if (state->IsTowerDefense) {
    core::Plan sends = core::TDSendAI(random).GenerateSendActions(*_boards, UserId()).Actions;
    // Cuts the plan from its end: of 5 sends with 3 allowed, the first 3 stay.
    sends.resize(std::min<std::size_t>(sends.size(), _boards->MaxSendsPerTurn()));
    return Submit(std::move(sends));
  }
  core::LocalActionServer planner;
  planner.Reset(UserId());
  planner.SetGameState(&*state);
  Submit(core::SimpleAI(random).GenerateActions(*state, UserId(), planner).Actions);
}

void OtherPlayer::Update() {
  network.Update();
  // isPlaying is tested first, because `state` is empty until a first match.
  bool isDue = isPlaying && state->Phase == core::GamePhase::Preparation && state->TurnNumber != _playedTurn;
  if (playsByItself && isDue) PlayTurn();
}

}  // namespace app
