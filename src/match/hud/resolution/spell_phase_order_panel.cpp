/*
 * Runs the window of the spells' order: opening and closing it, its rows, the highlight on hover,
 * and its size and place. Show activates the window, builds rows from the current state, then fits
 * the height to them; the rows stay as they are until the next Show. The close lock holds back the
 * player's ways to close it, while Hide works regardless. Other code can find a phase's row or its
 * glow colour through the key of the phase.
 */
#include "match/hud/resolution/spell_phase_order_panel.h"

#include "base/maths.h"
#include "engine/ui/layout.h"
#include "match/hud/pawns/champions.h"
#include "match/hud/resolution/framed_picture.h"
#include "match/hud/widgets/spell_row_tooltip_trigger.h"
#include "match/orchestration/game_manager.h"
#include "ui/style/neon_text.h"

namespace match {
namespace {

constexpr float margin = 20;  // between the window and the edge of the screen
// Phase keys and the names of the objects that show them. The lookup is by exact name, accents
// included, so renaming an object in the window means changing it here.
constexpr std::pair<std::string_view, std::string_view> phaseRowNames[] = {
    {"moves", "Phase - Déplacement"},
    {"evolutions", "Phase - Evolution"},
    {"spells_pre", "Phase - Sorts Pré Duel"},
    {"duel1", "Phase - Duel 1"},
    {"spells_post", "Phase - Sorts"},
    {"revive", "Phase - Revive"},
    {"duel2", "Phase - Duel 2"},
    {"auras", "Phase - Aura et effet de fin de tour"},
    {"energy", "Phase - Collect Energy"},
};

void ShowOwner(Ref<Object> part, const Pawn* owner) {
  // The portrait depends on the owner's level as well as on the champion.
  const content::PawnSO* champion = owner ? FindPawnSO(*owner) : nullptr;
  ShowPicture(part, champion ? champion->GetPortrait(owner->Level) : content::SpriteId());
}

}  // namespace

void SpellOrderRow::Show(const SpellRowEntry& entry, int rankInSection) {
  spellId = entry.SpellId;
  SetText(rank, std::to_string(rankInSection));
  ShowPicture(spell, entry.Icon);
  SetActive(locked, entry.IsLocked);
  SetActive(impactMark, entry.IsImpact);
  SetActive(deadBlue, entry.LocalDead);
  SetActive(deadRed, entry.RemoteDead && !entry.LocalDead);
  ShowOwner(ownerBlue, entry.LocalOwner);
  ShowOwner(ownerRed, entry.RemoteOwner);
  SetActive(highlight, false);
}

FIELDS_OF(SpellPhaseOrderPanel, panelRoot, window, phases, (buttonShowOrder, engine::MayMiss), buttonClose,
          contentPreDuel, contentPostDuel, contentAura, spellTemplate, kept)

void SpellPhaseOrderPanel::Created() {
  WhenClicked(buttonShowOrder, *this, &SpellPhaseOrderPanel::Toggle);
  WhenClicked(buttonClose, *this, &SpellPhaseOrderPanel::Hide);
  SetActive(panelRoot, false);
  SetActive(spellTemplate, false);
}

void SpellPhaseOrderPanel::Show() {
  SetActive(panelRoot, true);
  SetCloseLocked(_closeLocked);
  // Each opening starts centred; StandAside has to be called again after it.
  _isAside = false;
  Refresh();
  // Comes after Refresh, because the height depends on the rows.
  FitWindowToRows();
}

void SpellPhaseOrderPanel::Resized() {
  if (!IsOpen()) return;
  FitWindowToRows();
  // Fitting puts the window back in the middle, so the shift to the side has to be repeated after
  // it.
  if (_isAside) StandAside();
}

void SpellPhaseOrderPanel::StandAside() {
  _isAside = true;
  if (!window) return;
  float room = object().transform().Size().x - window->transform().Size().x;
  // Counted from the middle: 1920 wide with a window of 800 leaves 1120, so x is -(560 - 20) =
  // -540 and the window stands 20 from the left edge. It never moves right, even when there is no
  // room.
  SetPosition(window, {-std::max(0.0f, room / 2 - margin), window->transform().AnchoredPosition().y});
}

void SpellPhaseOrderPanel::Toggle() {
  if (!IsOpen()) Show();
  else if (!_closeLocked) Hide();
}

void SpellPhaseOrderPanel::Hide() {
  SetActive(panelRoot, false);
  // Otherwise the mark of a hovered row would stay on in the HUD after closing.
  Highlight({}, {});
}

void SpellPhaseOrderPanel::SetCloseLocked(bool isLocked) {
  _closeLocked = isLocked;
  SetInteractable(buttonClose, !isLocked);
}

Object* SpellPhaseOrderPanel::PhaseRowRect(std::string_view phase) const {
  for (auto [key, name] : phaseRowNames)
    if (key == phase && panelRoot) return panelRoot->FindDeep(name);
  return nullptr;
}

std::optional<Color> SpellPhaseOrderPanel::TryGetPhaseColor(std::string_view phase) const {
  const Object* row = PhaseRowRect(phase);
  // Inactive children are searched too, so the colour doesn't depend on the name being shown.
  const ui::NeonText* name = row ? row->InChildren<ui::NeonText>(engine::Inactive::Include) : nullptr;
  return name ? std::optional(name->glowColor) : std::nullopt;
}

void SpellPhaseOrderPanel::Refresh() {
  // The old rows go first, even when there is no state to build new ones from.
  for (Ref<SpellOrderRow> row : std::exchange(_spawnedRows, {})) engine::Destroy(row);
  const GameManager& game = GameManager::Instance();
  if (!game.CurrentState() || !spellTemplate) return;
  // Indexed by PhaseSection, so the order has to match that enum.
  const Ref<Object> containers[] = {contentPreDuel, contentPostDuel, contentAura};
  for (const SpellRowEntry& entry : BuildSpellOrder(*game.CurrentState(), game.LocalPlayerId()))
    if (Ref<Object> container = containers[static_cast<int>(entry.Section)]) SpawnRow(entry, *container);
}

void SpellPhaseOrderPanel::SpawnRow(const SpellRowEntry& entry, Object& container) {
  Object& row = *Clone(spellTemplate, container, entry.SpellId.Text());
  row.SetActive(true);
  // The copy is already a child when it is counted, so the first row in an empty container gets
  // rank 1.
  _spawnedRows.emplace_back(row.Get<SpellOrderRow>())->Show(entry, static_cast<int>(container.ChildCount()));
  std::vector<Name> ownerIds;
  for (const Pawn* owner : {entry.LocalOwner, entry.RemoteOwner})
    if (owner) ownerIds.push_back(owner->Id);
  auto& tooltip = row.GetOrAdd<SpellRowTooltipTrigger>();
  tooltip.SetupSpell(entry.TooltipTitle, entry.TooltipDescription, entry.SpellId,
                     entry.LocalOwner ? entry.LocalOwner : entry.RemoteOwner);
  // The Ids are captured by value, since the entry is gone by the time the pointer arrives.
  tooltip.onHoverEnter = [this, spellId = entry.SpellId, ownerIds] { Highlight(spellId, ownerIds); };
  tooltip.onHoverExit = [this] { Highlight({}, {}); };
}

void SpellPhaseOrderPanel::Highlight(Name spellId, const std::vector<Name>& ownerIds) {
  // Every row of the spell lights up, so its cast, impact and aura rows are seen together. Empty
  // arguments take the highlight away.
  for (Ref<SpellOrderRow> row : _spawnedRows)
    if (row) SetActive(row->highlight, row->spellId == spellId);
  if (GameHUD* hud = Hud()) hud->SetForcedPastilleSlide(ownerIds);
}

// It grows with its spells as far as the screen allows; beyond that its column scrolls. It leaves what stands above it
// free while there is room below.
void SpellPhaseOrderPanel::FitWindowToRows() {
  if (!window || !phases) return;
  // The sizes read below would otherwise be those from before the rows changed.
  engine::RebuildLayout(window);
  Vec2 size = window->transform().Size();
  // Taken only on the first fit; later the window may have grown, and it could no longer shrink
  // back to this height.
  if (_windowBaseHeight < 0) _windowBaseHeight = size.y;
  // What the window needs around its scrolling area: 600 high with an area of 500 gives 100, so a
  // column of 900 asks for 1000.
  float chrome = size.y - phases->Parent()->transform().Size().y;
  size.y = std::max(phases->transform().Size().y + chrome, _windowBaseHeight);
  engine::Canvas* canvas = engine::CanvasOf(window);
  // Without a canvas this makes the limit equal to the wanted height, so nothing is cut.
  float screen = canvas ? canvas->Root().transform().Size().y : size.y + margin;
  size.y = std::min(size.y, screen - margin);
  SetSize(window, size);
  // Moves down just enough to leave kept free. On a screen of 1080 with a height of 1000 and kept
  // at 100, 60 would be needed but only (1080 - 20 - 1000) / 2 = 30 is allowed, so y is -30.
  SetPosition(window, {0, -base::Clamp(kept - (screen - size.y) / 2, 0.0f, (screen - margin - size.y) / 2)});
}

}  // namespace match
