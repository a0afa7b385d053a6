#pragma once
// What one pawn is going to do: where it moves, and its spell, revival or evolution.

#include <span>

#include "base/small_list.h"
#include "core/model/action.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "match/hud/frame/hud_texts.h"
#include "match/hud/game_hud.h"

namespace match {

// A plan as players read it: one row for each pawn that acts. It points into the plan that it was made from.
struct PlannedRow {
  Name pawnId;
  const core::GameAction* move = nullptr;
  const core::GameAction* second = nullptr;  // an evolution, else a revival, else a spell
  Position target = Position::None;          // of the second
};
using PlannedRows = base::SmallList<PlannedRow, 8>;

PlannedRows RowsOf(std::span<const core::GameAction> plan);  // enemies that are sent make none
int CountActingPawns(std::span<const core::GameAction> plan);  // but their sender counts

class ActionRow : public HudPanel {
 public:
  using Parts = std::vector<Ref<Object>>;
  Parts ofChampion, ofKing;      // its frame
  Parts withPawn;
  Parts withMove, withoutMove;
  Parts withPower, withEvolution, withoutSecond;  // a power is a spell or a revival
  Ref<engine::Picture> portrait, iconSpell, iconRevive;
  Ref<Object> powerIcon;
  Ref<engine::Text> moveTile, powerTile;
  Ref<engine::Group> replaced;  // crosses out, for a moment, what the new action took the place of
  Ref<engine::Picture> replacedIcon;
  Ref<engine::Button> cancelButton;
  Ref<engine::Sprite> resurrectIcon;
  FIELDS(ActionRow, ofChampion, ofKing, withPawn, withMove, withoutMove, withPower, withEvolution, withoutSecond,
         portrait, iconSpell, iconRevive, powerIcon, moveTile, powerTile, replaced, replacedIcon, cancelButton,
         resurrectIcon)

  void Fill(const PlannedRow& row, const GameState& state, bool showCancel);  // costs nothing while all stays the same
  Name PawnId() const { return _pawnId; }  // none: it is empty

 private:
  struct Shown {
    Name pawnId, skinId;
    std::optional<EvolutionLevel> level;
    std::optional<Position> move;
    std::optional<core::ActionType> second;
    Position target;
    std::optional<Name> spellId, targetPawnId;
    int boardHeight = 0;
    bool showCancel = false;
    bool operator==(const Shown&) const = default;
  };
  static Shown Describe(const PlannedRow& row, const Pawn* pawn, int boardHeight, bool showCancel);
  void FillPawn(const Pawn* pawn);
  void FillMove(const core::GameAction* move, int boardHeight);
  Ref<engine::Sprite> SecondIcon() const;  // that is shown
  Sequence CrossOut(Ref<engine::Sprite> icon);
  void FillSecond(const Pawn* pawn, const core::GameAction* second, const GameState& state);
  void FillSpell(const Pawn& pawn, const core::GameAction& cast);
  void FillRevival(const Pawn& pawn, const core::GameAction& revival, const GameState& state);
  void ShowIcon(bool isKingsRevival, Ref<engine::Sprite> icon);
  void Tell(std::string title, std::string body);

  struct Second {
    Name pawnId;
    core::ActionType type;
    std::optional<Name> spellId;
    bool operator==(const Second&) const = default;
  };
  Name _pawnId;
  std::optional<Second> _second;
  InLanguage<Shown> _shown;
  engine::SequenceHandle _crossingOut;
};

}  // namespace match
