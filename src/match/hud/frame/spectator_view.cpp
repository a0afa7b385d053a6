#include "match/hud/frame/spectator_view.h"

#include "base/text.h"
#include "engine/objects/world.h"
#include "match/hud/frame/ready_indicators.h"
#include "match/hud/plan/energy_display.h"
#include "match/hud/plan/turn_indicator.h"
#include "match/orchestration/ending/match_exit.h"
#include "match/orchestration/game_manager.h"
#include "match/tournament/tournament_client.h"
#include "match/tournament/tournament_outcome.h"
#include "net/connection/server_clock.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/phone/root_space.h"

namespace match {

using ui::Loc;

void SpectatorView::Enabled() {
  engine::WhenClicked(stopWatchingButton, *this, [this] {
    if (auto* exit = world().Find<MatchExit>()) exit->Leave();
  });
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileEnabled(network.spectating.OnPlayerReady, [this](const std::string& playerId, bool isReady) {
    if (Side* side = SideOf(playerId)) side->isReady = isReady;
    SetReady(_sides[0].isReady, _sides[1].isReady);
  });
  WhileEnabled(network.match.OnTurnResult, [this](const auto&) {
    for (Side& side : _sides) side.isReady = false;
    SetReady(false, false);
  });
  WhileEnabled(network.match.OnOpponentDisconnected,
               [this](const std::string& playerId, std::int64_t deadlineUtc, auto) {
                 if (Side* side = SideOf(playerId)) side->awayUntilUtc = deadlineUtc;
               });
  WhileEnabled(network.match.OnOpponentReconnected, [this](const std::string& playerId) {
    if (Side* side = SideOf(playerId)) side->awayUntilUtc = 0;
  });
}

SpectatorView::Side* SpectatorView::SideOf(std::string_view playerId) {
  const GameManager& game = GameManager::Instance();
  const core::Player* red = game.IsLiveSpectator() ? FirstOpponent(game) : nullptr;
  if (!red) return nullptr;
  return &_sides[red->Id.Text() == playerId ? 1 : 0];
}

void SpectatorView::Update(const GameManager& game) {
  engine::SetActive(watchingPlate, !game.IsReplay);  // its bar lies there
  engine::SetPosition(watchingPlate, {0, TournamentClient::IsCasterSpectating() ? heightOverToolbar : 16});
  if (_casterBluePanel && engine::IsPhone()) LineUp();
  if (std::string sentence = Sentence(game); _shown.Take(sentence)) engine::SetText(watchingText, sentence);
}

// On phones a row from the left: both boats and the player's mascot stay in sight.
void SpectatorView::LineUp() {
  constexpr float gap = 16, scale = 0.85f;
  ui::RootSpace space(*watchingPlate->Parent());
  SetScale(_casterBluePanel, scale);
  SetScale(_casterRedPanel, scale);
  Object* before = &_casterBluePanel->object();
  for (Object* next : {watchingPlate.Get(), &_casterRedPanel->object()}) {
    space.Shift(*next, {space.RightOf(*before) + gap - space.PlaceOf(*next).x, 0});
    before = next;
  }
}

std::string SpectatorView::Sentence(const GameManager& game) const {
  const core::Player *blue = game.GetLocalPlayer(), *red = FirstOpponent(game);
  if (!blue || !red) return {};
  std::string names[] = {NameOfSide(game, blue->Id), NameOfSide(game, red->Id)};
  for (int side : {0, 1})
    if (std::int64_t until = _sides[side].awayUntilUtc) {
      auto seconds = std::max<std::int64_t>(0, (until - net::ServerClock::NowUtc() + 999) / 1000);
      return Loc::TOr("spectate.away", "{0} s'est déconnecté. Il a {1} pour revenir.", names[side],
                      base::Format("{0}:{1:00}", seconds / 60, seconds % 60));
    }
  return Loc::TOr("spectate.watching", "Tu regardes {0} contre {1}", names[0], names[1]);
}

void SpectatorView::SetReady(bool blue, bool red) {
  if (ReadyIndicators* indicators = Hud()->readyIndicators.Get()) indicators->ShowMarks(blue, red);
}

void SpectatorView::ShowCasterTurnPanels(bool visible, Actions blue, Actions red) {
  const TurnIndicator* indicator = Hud()->turnIndicator.Get();
  const GameManager& game = GameManager::Instance();
  bool isShown = visible && indicator && game.CurrentState();
  if (isShown && !_casterBluePanel) {
    _casterBluePanel = indicator->CloneTurnIndicator(false);
    _casterRedPanel = indicator->CloneTurnIndicator(true);
  }
  engine::SetActive(_casterBluePanel, isShown);
  engine::SetActive(_casterRedPanel, isShown);
  if (!isShown) return;
  _casterBluePanel->FillTurnIndicatorRows(blue, *game.CurrentState(), false);
  _casterRedPanel->FillTurnIndicatorRows(red, *game.CurrentState(), false);
}

}  // namespace match
