/*
 * Fills the tower-defence scoreboard with a row per player and makes all rows anew when the versus
 * view, the boards or the viewed board change. The data comes from the boards that the versus flow
 * knows; without them the list is left as it is. Each player has a board of his own, on which the
 * owner is "player1" whatever his id in the match, so energy and champions are read under that
 * name.
 */
#include "match/hud/tower_defence/td_scoreboard_panel.h"

#include "base/text.h"
#include "engine/ui/button.h"
#include "match/hud/pawns/champions.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/tower_defence/versus_flow.h"

namespace match {

void TDScoreboardRow::Show(const core::TDPlayerState& player, const GameState& board) {
  const core::Player* owner = board.GetPlayer("player1");
  SetText(playerName, player.DisplayName);
  SetText(sendEnergy, std::to_string(owner ? owner->Energy : 0));
  SetText(income, base::Format("+{0}", player.IncomePerTurn));
  SetActive(deadPlayer, player.IsEliminated);
  if (!pawnList) return;
  auto next = board.Pawns.begin();
  for (Object* slot : pawnList->Children()) {
    // The search goes on from the last champion found, so the slots take them in board order. With
    // three champions and five slots, three are filled and two hidden; champions beyond the last
    // slot are not shown.
    next = std::find_if(next, board.Pawns.end(), [](const Pawn& pawn) { return IsChampionOf(pawn, "player1"); });
    SetActive(slot, next != board.Pawns.end());
    // Goes on instead of stopping, so that the remaining slots are hidden too.
    if (next == board.Pawns.end()) continue;
    if (Object* icon = slot->FindDeep("iconPawn")) ShowPortrait(icon->Get<engine::Picture>(), *next);
    // A dead champion keeps its slot and gets the death mark.
    SetActive(slot->FindDeep("death"), !next->IsAlive);
    ++next;
  }
}

void TDScoreboardPanel::Started() {
  GameManager& game = GameManager::Instance();
  WhileAlive(game.OnVersusShown, &TDScoreboardPanel::RefreshScoreboard);
  WhileAlive(game.OnBoardsChanged, &TDScoreboardPanel::RefreshScoreboard);
  WhileAlive(game.OnBoardViewed, [this](Name) { RefreshScoreboard(); });
  RefreshScoreboard();
}

void TDScoreboardPanel::RefreshScoreboard() {
  const core::MultiboardGameState* boards = GameManager::Instance().versus().boards().Known();
  if (!boards || !playerListContainer || !rowTemplate) return;
  while (!playerListContainer->Children().empty()) Destroy(playerListContainer->Children().back());
  for (const core::TDPlayerState& player : boards->Players) AddRow(player);
}

void TDScoreboardPanel::AddRow(const core::TDPlayerState& player) {
  GameManager& game = GameManager::Instance();
  Object* made = engine::Spawn(rowTemplate, playerListContainer);
  TDScoreboardRow* row = made->Get<TDScoreboardRow>();
  // Known() was tested by RefreshScoreboard, the only caller. A player without a board keeps a row
  // that is neither filled nor clickable through this method.
  const GameState* board = game.versus().boards().Known()->Boards.Find(player.PlayerId);
  if (!row || !board) return;
  row->Show(player, *board);
  // The local player is never marked as viewed, so his row keeps its own colour while he looks at
  // his own board.
  bool isLocal = player.PlayerId == game.localPlayerId,
       isViewed = !isLocal && player.PlayerId == game.ViewingPlayerId();
  SetColor(row->mark, isLocal ? localColor : isViewed ? viewingColor : enemyColor);
  SetColor(row->playerName, isViewed ? viewingColor : base::Color());
  if (row->playerName) row->playerName->bold = isLocal;
  engine::Button* button = made->Get<engine::Button>();
  if (!button) button = &made->Add<engine::Button>();
  SetInteractable(button, !player.IsEliminated);
  // The id is copied, because the click comes long after this reference to the player has ended.
  WhenClicked(button, *row, [this, playerId = player.PlayerId] { OnPlayerClicked(playerId); });
}

void TDScoreboardPanel::OnPlayerClicked(Name playerId) {
  GameManager& game = GameManager::Instance();
  playerId == game.localPlayerId ? game.versus().ReturnToOwnBoard() : game.versus().ViewBoard(playerId);
}

}  // namespace match
