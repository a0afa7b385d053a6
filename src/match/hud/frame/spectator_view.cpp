/*
 * Shows watchers a plate with a sentence and passes on who is ready to ReadyIndicators. Readiness
 * is the pair given to SetCasterReady, or else what the spectating data tells of each player. The
 * sentence names both players, or the one who is away and the time left to return.
 * ShowCasterTurnPanels clones two panels for the plans at first need, and from then on Update
 * lines them up on phones.
 */
#include "match/hud/frame/spectator_view.h"

#include "base/text.h"
#include "engine/objects/world.h"
#include "match/hud/frame/ready_indicators.h"
#include "match/hud/plan/energy_display.h"
#include "match/hud/plan/turn_indicator.h"
#include "match/orchestration/ending/match_exit.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/spectating.h"
#include "match/orchestration/turns/turn_playback.h"
#include "match/tournament/tournament_client.h"
#include "match/tournament/tournament_outcome.h"
#include "net/connection/server_clock.h"
#include "ui/loc/loc.h"
#include "ui/phone/root_space.h"

namespace match {

using ui::Loc;

void SpectatorView::Enabled() {
  engine::WhenClicked(stopWatchingButton, *this, [this] {
    if (auto* exit = world().Find<MatchExit>()) exit->Leave();
  });
}

void SpectatorView::Update(GameManager& game) {
  engine::SetActive(watchingPlate, !game.IsReplay);  // its bar lies there
  engine::SetPosition(watchingPlate, {0, TournamentClient::IsCasterSpectating() ? heightOverToolbar : 16});
  auto [blue, red] = _readyInCast.value_or(WhoIsReady(game));
  if (ReadyIndicators* indicators = Hud()->readyIndicators.Get()) indicators->ShowMarks(blue, red);
  // Comes after SetPosition, which puts the plate back to x 0 at each update.
  if (_casterBluePanel && engine::IsPhone()) LineUp();
  if (std::string sentence = Sentence(game); _shown.Take(sentence)) engine::SetText(watchingText, sentence);
}

// On phones a row from the left: both boats and the player's mascot stay in sight.
void SpectatorView::LineUp() {
  constexpr float gap = 16, scale = 0.85f;
  ui::RootSpace space(*watchingPlate->Parent());
  // Scaled before anything is measured, because the scale moves the edges that the row is built
  // from.
  SetScale(_casterBluePanel, scale);
  SetScale(_casterRedPanel, scale);
  Object* before = &_casterBluePanel->object();
  for (Object* next : {watchingPlate.Get(), &_casterRedPanel->object()}) {
    // Closes up to the piece before: if that ends at 300 and this one lies at 250, it moves by 300
    // + 16 - 250 = 66.
    space.Shift(*next, {space.RightOf(*before) + gap - space.PlaceOf(*next).x, 0});
    before = next;
  }
}

// While a turn is played they are ready for the next one, whose beginning shows it.
SpectatorView::Both SpectatorView::WhoIsReady(GameManager& game) {
  auto isReady = [&](const core::Player* player) {
    const auto* told = player ? game.spectating().Players.Find(player->Id) : nullptr;
    // A player of whom nothing has been told counts as not ready.
    return told && told->isReady && !game.playback().IsPlaybackBusy();
  };
  return {isReady(game.GetLocalPlayer()), isReady(FirstOpponent(game))};
}

std::string SpectatorView::Sentence(GameManager& game) const {
  const core::Player *blue = game.GetLocalPlayer(), *red = FirstOpponent(game);
  if (!blue || !red) return {};
  // Blue is asked first, so if both are away the sentence is about blue.
  for (const core::Player* player : {blue, red})
    if (const auto* told = game.spectating().Players.Find(player->Id); told && told->awayUntilUtc) {
      // Rounds up to whole seconds and stops at 0: 61200 ms left become 62, shown as 1:02.
      auto seconds = std::max<std::int64_t>(0, (told->awayUntilUtc - net::ServerClock::NowUtc() + 999) / 1000);
      return Loc::TOr("spectate.away", "{0} s'est déconnecté. Il a {1} pour revenir.", NameOfSide(game, player->Id),
                      base::Format("{0}:{1:00}", seconds / 60, seconds % 60));
    }
  return Loc::TOr("spectate.watching", "Tu regardes {0} contre {1}", NameOfSide(game, blue->Id),
                  NameOfSide(game, red->Id));
}

void SpectatorView::ShowCasterTurnPanels(bool visible, Actions blue, Actions red) {
  const TurnIndicator* indicator = Hud()->turnIndicator.Get();
  const GameManager& game = GameManager::Instance();
  bool isShown = visible && indicator && game.CurrentState();
  // Both panels are made together, so testing the blue one is enough.
  if (isShown && !_casterBluePanel) {
    _casterBluePanel = indicator->CloneTurnIndicator(false);
    _casterRedPanel = indicator->CloneTurnIndicator(true);
  }
  engine::SetActive(_casterBluePanel, isShown);
  engine::SetActive(_casterRedPanel, isShown);
  // Past this point there is a state, which the rows below dereference.
  if (!isShown) return;
  _casterBluePanel->FillTurnIndicatorRows(blue, *game.CurrentState(), false);
  _casterRedPanel->FillTurnIndicatorRows(red, *game.CurrentState(), false);
}

}  // namespace match
