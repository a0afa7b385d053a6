#pragma once
// The players of tower-defence versus: their orbs, income and champions. A click on one shows his board. It is empty
// in other modes.

#include "engine/assets/template.h"
#include "engine/graphics/graphic.h"
#include "engine/text/text.h"
#include "match/common.h"

namespace core {
struct TDPlayerState;
}

namespace match {

struct TDScoreboardRow : Component {
  static constexpr bool needsRectangle = true;
  Ref<engine::Graphic> mark;  // in the row's colour
  Ref<engine::Text> playerName, sendEnergy, income;
  Ref<Object> pawnList, deadPlayer;
  FIELDS(TDScoreboardRow, mark, playerName, sendEnergy, income, pawnList, deadPlayer)

  void Show(const core::TDPlayerState& player, const GameState& board);
};

class TDScoreboardPanel : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Ref<Object> playerListContainer;
  Ref<engine::Template> rowTemplate;
  base::Color localColor{0, 1, 1}, enemyColor{1, 0, 0}, viewingColor{1, 235 / 255.0f, 4 / 255.0f};
  FIELDS(TDScoreboardPanel, playerListContainer, rowTemplate, localColor, enemyColor, viewingColor)

  void RefreshScoreboard();
  void OnPlayerClicked(Name playerId);

  void Started() override;

 private:
  void AddRow(const core::TDPlayerState& player);
};

}  // namespace match
