#pragma once
// The controls over the board. This front refreshes the panels in a fixed order and hands the moments of a turn on to
// them; each panel is a component with a template of its own, placed by assets/hud/hud.xml.
//
//   if (GameHUD* hud = GameHUD::Live()) PointAt(hud->SubmitTurnRect());

#include <span>

#include "core/model/action.h"
#include "match/common.h"
#include "match/hud/hud_focus.h"

namespace match {

class ActionArrowRenderer;
class BoardRenderer;
class EndTurnButton;
class EnergyDisplay;
class GameManager;
class GameOver;
class KingRevivePanel;
class PawnColumns;
class PawnHover;
class PawnSheets;
class PlayerInputController;
class ReadyIndicators;
class SpectatorView;
class SpeedButton;
class TowerDefenceControls;
class TurnIndicator;
class TurnInfoBar;
class TurnTimer;
struct TurnAnnouncementController;

class GameHUD : public Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr int stepOrder = 20;  // behind the input of the same frame
  static GameHUD* Live() { return _live.Get(); }

  // Looked for where the scene does not set them.
  Ref<PlayerInputController> inputController;
  Ref<ActionArrowRenderer> arrowRenderer;
  Ref<BoardRenderer> boardRenderer;

  Ref<TurnInfoBar> turnInfoBar;
  Ref<TurnTimer> turnTimer;
  Ref<TurnAnnouncementController> turnAnnouncement;
  Ref<SpeedButton> speedButton;
  Ref<TurnIndicator> turnIndicator;
  Ref<EndTurnButton> endTurnButton;
  Ref<ReadyIndicators> readyIndicators;
  Ref<EnergyDisplay> energyDisplay;
  Ref<TowerDefenceControls> towerDefenceControls;
  Ref<SpectatorView> spectatorView;
  Ref<GameOver> gameOver;
  Ref<PawnColumns> pawnColumns;
  Ref<PawnHover> pawnHover;
  Ref<PawnSheets> pawnSheets;
  Color enemyOutlineColor{1, 0, 0, 1};
  Name lyeGaiaResurrectSpellId = "lyegaia_resurrect";
  static std::span<const base::Field> DescribedFields();

  HudFocus focus;

  // --- where things are, for lessons and layouts; none for what is missing ---
  Object* SubmitTurnRect() const;
  Object* EnergyRect() const;
  Object* TurnIndicatorPanel() const;
  Object* TurnRowsParent() const;
  Object* ActionRowCancelRect(Name pawnId) const;
  Name TurnRowPawnId(int row) const;

  // --- what others ask of it ---
  static bool EndScreenPending();  // the match is over, and its end is about to be shown
  static bool EndScreenShown();
  void UpdateEnergy();
  void BindTurnInfoBar(TurnInfoBar& bar);
  bool ShowsAllArrows() const;
  void ToggleShowAllArrows();
  void SetCasterReady(bool blue, bool red);
  void ShowCasterTurnPanels(bool visible, std::span<const core::GameAction> blue = {},
                            std::span<const core::GameAction> red = {});

  // --- the pawns: pawns/game_hud_pawns.cpp ---
  base::Event<Name /*pawnId, or none*/> OnHoveredPastilleChanged;
  void UpdatePawnOutline();
  void RefreshActionPreviewIcons();
  void SetForcedPastilleSlide(std::span<const Name> pawnIds);  // in the place of those before
  void SetForcedPastilleHover(Name pawnId) { focus.forcedPastillePawnId = pawnId; }
  void SetEnemyPastillesVisible(bool isVisible);
  bool IsPointerOverPastille(Vec2 pixel) const;
  KingRevivePanel* KingRevive() const;
  int SpellSlotCount() const;
  Object* SpellTooltipHost(int index) const;
  // What lessons point at; none where it is missing.
  Object* PastilleRect(Name pawnId) const;
  Object* PastillePanelRect(bool isBlue) const;
  Object* PawnInfoRect() const;
  Object* MobilityRect() const;
  Object* DuelScoreRect() const;
  Object* PawnEffectStripRect() const;
  Object* UpgradeRect(int step) const;
  Object* SpellPanelRect() const;
  Object* SpellButtonRect(int index) const;
  Object* CancelActionRect() const;

  void Created() override;
  void Enabled() override;
  void Started() override;
  void Disabled() override;
  void Frame() override;

 private:
  void BeginMatch(GameManager& game);
  void ApplySpectatorMode();
  void ConfigureTurnIndicator(GameManager& game);
  void UpdateForAll(GameManager& game);
  void UpdateForSpectator(GameManager& game);
  void UpdateForPlayer(GameManager& game);

  void OnPreTurnResolution(const GameState& preState);
  void OnTurnResolved();
  void OnArrowsShown(Name pawnId);
  void OnArrowsCleared();

  static inline Ref<GameHUD> _live;
  std::optional<Name> _gameId;
};

// What the panels have in common. Any of them may be missing.
class HudPanel : public Component {
 public:
  static constexpr bool needsRectangle = true;

 protected:
  GameHUD* Hud() const;  // the one that it lies in; none where it is shown alone
  PlayerInputController* Input() const;
};

}  // namespace match
