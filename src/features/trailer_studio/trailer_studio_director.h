#pragma once
// Stages a match for filming: one person writes the orders of both sides, plays the turn, and rewinds it as often as
// it takes. Whatever is done says how it went in `Status`.

#include "content/pawns/pawn_so.h"
#include "core/model/game_state.h"
#include "features/common.h"
#include "features/trailer_studio/trailer_config.h"

namespace match {
class GameManager;
}

namespace features {

class TrailerStudioDirector : public Component {
 public:
  TrailerConfig Config;
  int ControlledTeam = 0;
  bool MatchBuilt = false;
  std::string Status = "Choisis une carte puis « Construire la scène ».";
  std::vector<TrailerMap> Maps;
  std::vector<const content::PawnSO*> Palette;  // the king first

  static TrailerStudioDirector* Instance() { return _instance.Get(); }
  static match::GameManager* OwnGame();  // none once the studio's match is left: the studio outlives it
  void Created() override;
  void Frame() override;
  void Late() override;

  // --- the scene; edits show with the next build ---
  const content::PawnSO* GetPawnSO(std::string_view pawnId) const;
  const TrailerMap* SelectedMap() const;
  void PlacePawn(int team, std::string pawnId, int x, int y, int level, std::string skinId);
  bool RemovePawnAt(int x, int y);
  const TrailerPawnEntry* EntryAt(int x, int y) const;
  std::optional<core::Position> TryPointerToGrid(Vec2 screenPosition) const;
  void BuildMatch();
  core::GameState BuildState(const content::MapData& map) const;
  void ApplyLiveNamesAndEnergy();

  // --- the turn ---
  base::Name ControlledPlayerId() const;
  void SetControlledTeam(int team);
  std::size_t PlannedActionCount(int team) const { return PlanOf(team).Actions.size(); }
  void ClearPlannedActions();
  void ResolveTurn();
  bool HasSnapshot() const { return _take.has_value(); }
  void ReplayLastTurn();

 private:
  struct Take {
    core::GameState state;
    std::array<core::PlayerActions, 2> plans;
    int controlledTeam;
  };

  void LoadCatalogs();
  void ShowEmptyStage();
  std::optional<core::Pawn> InstantiateEntry(const TrailerPawnEntry& entry, int team, std::size_t index) const;
  void DressSides(match::GameManager& game) const;
  void TakeSnapshot(match::GameManager& game);
  core::PlayerActions PlanOf(int team) const;
  void PushScriptedActions(match::GameManager& game) const;

  static inline Ref<TrailerStudioDirector> _instance;
  std::vector<core::GameAction> _stash;  // the plan of the other side: the orchestrator holds only one
  std::optional<Take> _take;             // the moment before the last turn
  std::optional<content::MapEnvironment> _backdrop;  // in place of the map's own
  bool _isPlayed = false;
};

}  // namespace features
