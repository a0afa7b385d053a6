#pragma once
// The controls over the board. This front refreshes the panels in a fixed order and hands the moments of a turn on to
// them; each panel is a component with a template of its own, placed by assets/hud/hud.xml.
//
//   if (GameHUD* hud = GameHUD::Live()) PointAt(hud->SubmitTurnRect());

#include "match/common.h"
#include "match/hud/hud_focus.h"

namespace match {

class ActionArrowRenderer;
class BoardRenderer;
class GameManager;
class KingRevivePanel;
class PawnColumns;
class PawnHover;
class PawnSheets;
class PlayerInputController;

class GameHUD : public Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr int stepOrder = 20;  // behind the input of the same frame
  static GameHUD* Live() { return _live.Get(); }

  // Looked for where the scene does not set them.
  Ref<PlayerInputController> inputController;
  Ref<ActionArrowRenderer> arrowRenderer;
  Ref<BoardRenderer> boardRenderer;
  Ref<PawnColumns> pawnColumns;
  Ref<PawnHover> pawnHover;
  Ref<PawnSheets> pawnSheets;
  Color enemyOutlineColor{1, 0, 0, 1};
  Name lyeGaiaResurrectSpellId = "lyegaia_resurrect";
  static std::span<const base::Field> DescribedFields();

  HudFocus focus;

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
  void Disabled() override;
  void Frame() override;

 private:
  static inline Ref<GameHUD> _live;
};

// What the panels have in common. Any of them may be missing.
class HudPanel : public Component {
 public:
  static constexpr bool needsRectangle = true;

 protected:
  GameHUD* Hud() const;  // the one that it lies in; none where it is shown alone
};

}  // namespace match
