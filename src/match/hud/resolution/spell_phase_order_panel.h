#pragma once
// The window that tells in which order a turn resolves: its nine phases, and in three of them the spells of this match.
// It shows the match as it was when it opened.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/hud/game_hud.h"
#include "match/hud/resolution/spell_order.h"
#include "ui/escape/escape_router.h"

namespace match {

struct SpellRowEntry;

// One spell in the window of their order: its rank, who has it, and whether they can cast it.
struct SpellOrderRow : Component {
  Ref<Object> spell, locked, deadBlue, deadRed, ownerBlue, ownerRed, highlight, impactMark;
  Ref<engine::Text> rank;
  FIELDS(SpellOrderRow, spell, locked, deadBlue, deadRed, ownerBlue, ownerRed, highlight, impactMark, rank)

  Name spellId;
  void Show(const SpellRowEntry& entry, int rankInSection);
};

class SpellPhaseOrderPanel : public HudPanel, public ui::Closable {
 public:
  Ref<Object> panelRoot, window, phases;  // all that opens; the frame in it; the column that scrolls in that
  Ref<engine::Button> buttonShowOrder, buttonClose;
  Ref<Object> contentPreDuel, contentPostDuel, contentAura;
  Ref<SpellOrderRow> spellTemplate;
  float kept = 0;  // of the screen above it, for the players' bar and the clock
  static std::span<const base::Field> DescribedFields();

  void Show();
  void StandAside();  // to the left edge, with room for words beside it
  void Hide();  // also while the player may not
  bool IsOpen() const { return engine::IsActive(panelRoot); }
  bool CloseLocked() const { return _closeLocked; }
  void SetCloseLocked(bool isLocked);

  // For lessons to point at.
  Object* OpenButtonRect() const { return engine::Part(buttonShowOrder).Get(); }
  Object* CloseButtonRect() const { return engine::Part(buttonClose).Get(); }
  Object* PhaseRowRect(std::string_view phase) const;

  std::optional<Color> TryGetPhaseColor(std::string_view phase) const;

  void Created() override;
  void Resized() override;
  bool CanCloseOnEscape() const override { return IsOpen() && !_closeLocked; }
  void CloseOnEscape() override { Hide(); }
  engine::Part EscapeWindow() const override { return panelRoot; }

 private:
  void Toggle();
  void Refresh();
  void SpawnRow(const SpellRowEntry& entry, Object& container);
  void Highlight(Name spellId, const std::vector<Name>& ownerIds);
  void FitWindowToRows();

  std::vector<Ref<SpellOrderRow>> _spawnedRows;
  bool _closeLocked = false, _isAside = false;
  float _windowBaseHeight = -1;
};

}  // namespace match
