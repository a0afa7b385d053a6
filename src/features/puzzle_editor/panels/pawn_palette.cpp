/*
 * Lets the player choose team, level and pawn for the next placement. The choice lives in the
 * shared `tools().placement`, which clicks change and Refresh shows. Refresh also repairs the
 * choice when its pawn isn't offered to the team, and rebuilds the cards only if the offer has
 * changed. The free functions at the top convert levels to dropdown options and find portraits.
 */
#include "features/puzzle_editor/panels/pawn_palette.h"

#include "content/device/art.h"
#include "features/parts.h"
#include "ui/loc/loc.h"
#include "ui/style/rgb.h"

namespace features {

using core::EvolutionLevel;

void ShowEditorLevel(Ref<engine::Dropdown> dropdown, EvolutionLevel level, bool isSummon) {
  if (!dropdown) return;
  std::string word = ui::Loc::T("code.puzzleeditorui.niveau");
  dropdown->options = {word + " 1", word + " 2", word + " 3"};
  // Options count from 0 and levels from 1: level 3 is option 2. Levels outside 1 to 3 are
  // clamped.
  dropdown->value = isSummon ? 0 : std::clamp(static_cast<int>(level) - 1, 0, 2);
  dropdown->isInteractable = !isSummon;
}

// The reverse of the above: option 2 gives level 3, and -1 still gives level 1.
EvolutionLevel EditorLevelOf(int option) { return static_cast<EvolutionLevel>(std::max(1, option + 1)); }

// Null if the id belongs to no known pawn; callers then show a plain colour.
Ref<Sprite> EditorPortrait(const SummonRules& pawns, std::string_view pawnId, EvolutionLevel level) {
  const content::PawnSO* champion = pawns.ResolvePawnSO(pawnId);
  return champion ? content::Load(champion->GetPortrait(level)) : nullptr;
}

void PuzzleEditorPawnCard::SetSelected(bool isSelected) const {
  SetColor(frame, ui::Rgb(isSelected ? 0xF0CF7A : 0x101A3D));
  SetColor(nameLabel, isSelected ? ui::Rgb(0x231806) : Color{0.93f, 0.95f, 0.99f, 1});
}

// --- the palette ------------------------------------------------------------------------------------------------

void PawnPalette::Wire() {
  for (auto [toggle, isPlayer] : {std::pair{teamPlayerToggle, true}, {teamEnemyToggle, false}})
    if (toggle)
      WhileAlive(toggle->changed, [this, isPlayer](bool) {
        // The toggle's own new state is ignored. Either one picks its team, and Refresh sets both
        // marks to match, so exactly one is on.
        tools().placement.isPlayer = isPlayer;
        Refresh();
      });
  if (levelDropdown)
    WhileAlive(levelDropdown->changed, [this](int option) { tools().placement.level = EditorLevelOf(option); });
}

void PawnPalette::Refresh() {
  EditorTools::Placement& placement = tools().placement;
  const SummonRules& pawns = draft().summons;
  std::vector<std::string> offered = pawns.AllAvailablePawnIds(draft().Team(placement.isPlayer));
  // For example after a change of team. With nothing offered the choice becomes empty.
  if (std::ranges::count(offered, placement.pawnId) == 0) placement.pawnId = offered.empty() ? "" : offered.front();

  auto idOf = [](Ref<PuzzleEditorPawnCard> card) { return card ? card->PawnId : ""; };
  // Ids are compared in order. Keeping unchanged cards matters because starting a drag calls
  // Refresh, and a rebuild would clear the very card being dragged.
  if (pawnGridContainer && !std::ranges::equal(_pawnCards, offered, {}, idOf)) {
    pawnGridContainer->ClearChildren();
    _pawnCards.clear();
    for (const std::string& pawnId : offered) AddCard(pawnId);
  }
  for (Ref<PuzzleEditorPawnCard> card : _pawnCards) {
    SetText(card->nameLabel, pawns.PawnDisplayName(card->PawnId));
    card->SetSelected(card->PawnId == placement.pawnId);
  }
  SetChecked(teamPlayerToggle, placement.isPlayer);
  SetChecked(teamEnemyToggle, !placement.isPlayer);
  ShowEditorLevel(levelDropdown, placement.level, pawns.IsSummon(placement.pawnId));
}

void PawnPalette::AddCard(const std::string& pawnId) {
  auto* card = ShowCopy(cardTemplate, pawnGridContainer, "Card_" + pawnId);
  if (!card) return;
  card->PawnId = pawnId;
  Ref<Sprite> portrait = EditorPortrait(draft().summons, pawnId, EvolutionLevel::Bronze);
  SetSprite(card->portrait, portrait);
  if (!portrait) SetColor(card->portrait, {0.3f, 0.35f, 0.45f, 1});
  card->onClick = [this, pawnId] { OnPaletteCardClicked(pawnId); };
  // The pawn becomes the chosen one before the drag starts, just as with a click.
  card->onBeginDrag = [this, pawnId] {
    OnPaletteCardClicked(pawnId);
    tools().OnPaletteDragBegin(pawnId);
  };
  card->onEndDrag = [this] { tools().OnDragEnded(); };
  _pawnCards.push_back(card);
}

void PawnPalette::OnPaletteCardClicked(const std::string& pawnId) {
  tools().placement.pawnId = pawnId;
  Refresh();
  session().Deselect();
}

}  // namespace features
