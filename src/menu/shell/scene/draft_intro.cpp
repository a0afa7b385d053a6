/*
 * Brings a draft onto the screen as one coroutine. Play gathers what is known of both players,
 * presents them unless the draft is watched or resumed, tells the server that this player is
 * ready, fills the draft screen and fades it in over the versus screen. Names and skins come from
 * the connection first and from the game manager where that has none. Freshest decides between the
 * draft in the game state and the one last cached from the server.
 */
#include "menu/shell/scene/draft_intro.h"

#include "content/catalogues.h"
#include "match/orchestration/game_manager.h"
#include "menu/shell/scene/game_scene.h"
#include "net/lobby/draft_channel.h"
#include "net/match/match_channel.h"
#include "net/match/participants.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"

namespace menu {
namespace {

using net::NetworkManager;
using Side = match::GoingToGamePanel::Side;

struct Versus {
  Side local, opponent;
  std::string opponentUserId;
};

Side SideOf(const net::Participant& told, const std::string& knownName, const std::string& knownSkinId,
            const std::string& userId) {
  const content::PawnSO* king = content::Get().pawns.kingPawn;
  // An empty value from the connection counts as unknown and falls back to the known one. Without
  // stats for the user, the side keeps its default ones.
  std::string skinId = net::UnlessEmpty(told.KingSkinId).value_or(knownSkinId);
  Side side{.name = net::UnlessEmpty(told.Username).value_or(knownName),
            .king = KingSplash(skinId),
            .kingSkin = king ? king->GetSkin(skinId) : nullptr};
  if (const auto* stats = NetworkManager::Instance().stats.GetPlayerStats(userId)) side.stats = *stats;
  return side;
}

std::string ModeOf(const core::GameState& state, const NetworkManager& network) {
  using ui::Loc;
  // The first match wins, so a tournament is named as such even if its match type is friendly, and
  // a bot match comes before both remaining titles.
  if (state.TournamentId.value_or(base::Name())) return base::Upper(Loc::TOr("matchend.type.tournament", "Tournoi"));
  if (network.match.VsBotOnDemand()) return Loc::TOr("lobby.mode.bot", "ROI VS IA");
  if (state.MatchType == core::MatchType::Friendly) return Loc::TOr("lobby.mode.friend", "DUEL PRIVÉ");
  return Loc::TOr("versus.mode_ranked", "DUEL ROYAL");
}

// What the connection doesn't know, the orchestrator may.
Versus VersusOf(const core::GameState& state, const NetworkManager& network) {
  const match::GameManager& game = match::GameManager::Instance();
  match::MatchParticipants known;
  known = game;
  Versus versus;
  // The first player whose id isn't the signed-in user's; the id stays empty if there is none.
  for (const core::Player& player : state.Players)
    if (versus.opponentUserId.empty() && player.Id.String() != network.UserId())
      versus.opponentUserId = player.Id.String();
  const net::Participants& told = network.participants;
  versus.local = SideOf(told.Local, known.LocalUsername, known.LocalKingSkinId, network.UserId());
  versus.opponent = SideOf(told.Opponent, known.OpponentUsername, known.OpponentKingSkinId, versus.opponentUserId);
  // Last resort for the local player, when neither source has a name.
  if (versus.local.name.empty()) versus.local.name = SignedInName(ui::Loc::T("code.mainmenucontroller.joueur"));
  return versus;
}

Ref<Group> GroupOfScreen(Part screen) { return screen ? &GroupOf(*screen.Get()) : nullptr; }

void Bind(const DraftIntro& intro, const Versus& versus, const NetworkManager& network) {
  bool isWatching = intro.watchedFrom.has_value();
  DraftScreen::Draft draft = intro.state->Draft, told = network.draft.GetCachedDraftPhaseResult(intro.gameId);
  // Freshest gives a tie to its second argument: a watcher gets the server's cached draft, a
  // resuming player the one in the state. A newly started draft is taken from the state alone.
  if (isWatching) draft = DraftIntro::Freshest(draft, told);
  else if (intro.isResume) draft = DraftIntro::Freshest(told, draft);  // of one phase, it knows what he has chosen
  intro.draftScreen->SetReadOnly(isWatching, isWatching ? network.spectating.Clock().ServerClockOffsetMs : 0,
                                 isWatching ? intro.quitWatching : nullptr);
  intro.draftScreen->Init(draft, intro.watchedFrom.value_or(network.UserId()), intro.gameId, versus.local.name,
                          versus.opponent.name);
}

}  // namespace

// The intro is taken by value, so the coroutine holds its own copy across the waits below.
Sequence DraftIntro::Play(DraftIntro intro) {
  NetworkManager& network = NetworkManager::Instance();
  bool presentsPlayers = !intro.watchedFrom && !intro.isResume;
  Ref<Group> versusGroup = intro.versusScreen ? intro.versusScreen->CanvasGroup() : nullptr;
  Ref<Group> draftGroup = GroupOfScreen(intro.draftScreen);
  SetActive(versusGroup, presentsPlayers);
  ui::SetShown(versusGroup, presentsPlayers);
  // The draft's object is active but invisible from the start, ready to be filled before it fades
  // in.
  SetActive(draftGroup, true);
  ui::SetShown(draftGroup, false);

  Versus versus = VersusOf(*intro.state, network);
  if (presentsPlayers && intro.versusScreen)
    co_await intro.versusScreen->Play(versus.local, versus.opponent, false, versus.opponentUserId,
                                      ModeOf(*intro.state, network));
  else if (presentsPlayers) co_await engine::RealSeconds(SecondsWithoutVersus);

  // A resumed draft with a phase deadline is already running and needs no ready message. A missing
  // draft reads as deadline 0, so the message is sent; a watcher doesn't send it at all.
  bool isUnderWay = intro.isResume && net::OrEmpty(intro.state->Draft).PhaseDeadlineUtc > 0;
  if (!intro.watchedFrom && !isUnderWay) network.draft.SendDraftReady(intro.gameId);
  if (intro.draftScreen) Bind(intro, versus, network);

  // Started on the side and not awaited, so both fades run together. They last equally long, and
  // the versus screen is switched off only after the awaited one ends.
  if (IsActive(versusGroup)) versusGroup->Start(ui::CanvasGroupFader::Fade(versusGroup, 1, 0, intro.crossFadeDuration));
  co_await ui::CanvasGroupFader::Fade(draftGroup, 0, 1, intro.crossFadeDuration);
  SetActive(versusGroup, false);
}

DraftScreen::Draft DraftIntro::Freshest(const DraftScreen::Draft& snapshot, const DraftScreen::Draft& cached) {
  // With one of them missing the other is returned, and with both missing the result is empty.
  if (!snapshot || !cached) return snapshot ? snapshot : cached;
  auto progress = [](const core::DraftState& draft) {
    // Compared in this order: a complete draft beats an incomplete one, then the later phase wins,
    // then the later deadline. Phase 3 with deadline 100 is ahead of phase 2 with deadline 900.
    return std::tuple(draft.IsComplete, draft.CurrentPhase, draft.PhaseDeadlineUtc);
  };
  return progress(*cached) >= progress(*snapshot) ? cached : snapshot;
}

}  // namespace menu
