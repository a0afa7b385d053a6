/*
 * Fills the two lists of the voice window, the champion's slots and the lines to put in them, and
 * moves lines between them by dragging. Both lists read the same VoiceChoices: the column shows
 * what each slot holds, the shelf marks the line in the selected slot. Build creates the slot
 * cells and Draw only refreshes them, so Build has to come first. A drag asks the column which
 * slot is under the pointer and reports the end through Dropped.
 */
#include "features/voices/window/voice_lists.h"

#include "engine/ui/canvas.h"
#include "features/parts.h"
#include "features/voices/voice_director.h"
#include "ui/loc/loc.h"

namespace features {

using content::VoiceSlotGroup, ui::Loc;

// --- slots ------------------------------------------------------------------------------------------------------

void VoiceSlotColumn::Build() {
  // Titles and rows are destroyed, and the cells go with the rows they sit in. The map is cleared
  // as well, so that no lookup finds an old cell.
  for (Ref<Object> built : std::exchange(_slotObjects, {})) Destroy(built);
  _cells.clear();
  if (!_view.slotTemplate || !_view.rowTemplate) return;
  AddGroup(VoiceSlotGroup::Draft, Loc::TOr("voice.group.draft", "DRAFT"));
  AddGroup(VoiceSlotGroup::Game, Loc::TOr("voice.group.game", "EN PARTIE"));
  AddGroup(VoiceSlotGroup::Spell,
           Loc::TOr("voice.group.spells", "SORTS DE {0}", base::Upper(_choices.Champion()->LocalizedName())));
}

void VoiceSlotColumn::AddGroup(VoiceSlotGroup group, std::string_view title) {
  Object* row = nullptr;
  for (const VoiceSlot& slot : _choices.Slots()) {
    if (slot.Group != group) continue;
    // The title is made with the first slot that matches, so a group without slots leaves no
    // heading behind.
    if (!row && _view.groupLabelTemplate) {
      Text& label = *ShowCopy(_view.groupLabelTemplate, _view.slotsContent);
      label.text = title;
      _slotObjects.push_back(&label.object());
    }
    // Two cells fill a row: three slots give one full row and one with a single cell, which gets a
    // pad below. The count includes all children, so the row template must come without any.
    if (!row || row->ChildCount() == 2) {
      row = ShowCopy(_view.rowTemplate, _view.slotsContent);
      _slotObjects.push_back(row);
    }
    VoiceSlotCellView& cell = *ShowCopy(_view.slotTemplate, row);
    cell.object().Rename("Slot_" + slot.Key);
    // The key is copied into the handler and looked up on the click, so the handler holds no
    // reference to a slot.
    WhenClicked(cell.button, cell, [this, key = slot.Key] { Clicked(key); });
    _cells[slot.Key] = &cell;
  }
  if (row && row->ChildCount() == 1) row->AddChild("Pad").Add<engine::LayoutElement>();  // a lone cell keeps its half
}

void VoiceSlotColumn::Draw() const {
  // Comparing addresses works because Slots and Selected both refer to the same stored slots.
  for (const VoiceSlot& slot : _choices.Slots())
    if (VoiceSlotCellView* cell = CellOf(&slot)) cell->Show(slot, _choices.LineIn(&slot), &slot == _choices.Selected());
}

VoiceSlotCellView* VoiceSlotColumn::CellOf(const VoiceSlot* slot) const {
  auto found = slot ? _cells.find(slot->Key) : _cells.end();
  return found == _cells.end() ? nullptr : found->second.Get();
}

const VoiceSlot* VoiceSlotColumn::SlotAt(Vec2 pixel) const {
  // Disabled slots and those without a cell are passed over, so nothing can be dropped on them.
  for (const VoiceSlot& slot : _choices.Slots())
    if (!slot.Disabled && CellOf(&slot) && engine::ContainsPixel(CellOf(&slot), pixel)) return &slot;
  return nullptr;
}

// --- lines ------------------------------------------------------------------------------------------------------

VoiceShelf::VoiceShelf(VoiceWindowView& view, const VoiceChoices& choices) : _view(view), _choices(choices) {
  // The position of a chip is its filter, so the chips must stand in the order all, owned, locked.
  for (std::size_t i = 0; i < view.filters.size(); ++i)
    WhenClicked(view.filters[i]->button, view, [this, i] {
      _filter = i;
      Draw();
    });
}

void VoiceShelf::Draw() {
  content::ChampionVoiceCatalog::Voices lines = _choices.Voices();
  // Counted before the filter is applied: with 3 of 12 lines owned it reads "3 / 12" under each
  // chip.
  SetText(_view.countText,
          base::Format("{0} / {1}", static_cast<int>(std::ranges::count_if(lines, &VoiceChoices::Owns)),
                       static_cast<int>(lines.size())));
  if (_filter != All)
    std::erase_if(lines,
                  [this](const ChampionVoiceSO* line) { return VoiceChoices::Owns(line) != (_filter == Owned); });

  // Tiles are reused and their number only grows, so TileMade runs once for each. Five lines after
  // eight leave three tiles over, which are hidden below.
  while (_view.tileTemplate && _tiles.size() < lines.size()) {
    _tiles.push_back(ShowCopy(_view.tileTemplate, _view.tilesGrid));
    TileMade(*_tiles.back());
  }
  for (std::size_t i = 0; i < _tiles.size(); ++i) {
    SetActive(_tiles[i], i < lines.size());
    // With no slot selected, or an empty one, LineIn gives null and no tile is marked.
    if (i < lines.size()) _tiles[i]->Show(*lines[i], lines[i] == _choices.LineIn(_choices.Selected()));
  }
  DrawChips();
}

void VoiceShelf::DrawChips() const {
  const std::string labels[] = {Loc::TOr("voice.filter.all", "Toutes"), Loc::TOr("wardrobe.filter.owned", "À moi"),
                                Loc::TOr("wardrobe.filter.locked", "À débloquer")};
  for (std::size_t i = 0; i < _view.filters.size(); ++i)
    _view.filters[i]->Show(labels[std::min<std::size_t>(i, Locked)], i == _filter);
}

VoiceTileView* VoiceShelf::TileOf(const ChampionVoiceSO* line) const {
  // A hidden tile still has the line it showed last, so only active ones count.
  auto found = std::ranges::find_if(_tiles, [line](auto tile) { return IsActive(tile) && tile->Voice() == line; });
  return found == _tiles.end() ? nullptr : found->Get();
}

void VoiceDrag::BeginDrag(VoiceTileView& tile, Vec2 pointer) {
  if (!tile.Voice() || _dragged) return;
  // Set before the ghost and the loop, which both read it. The ghost in turn must exist before
  // MoveDrag, which does nothing without one.
  _dragged = tile.Voice();
  MakeGhost(tile);
  GroupOf(tile.object()).alpha = 0.35f;
  _loop.Restart(_view, LoopVoice());
  MoveDrag(pointer);
}

void VoiceDrag::MakeGhost(const VoiceTileView& tile) {
  VoiceTileView& ghost = *ShowCopy(_view.tileTemplate, _view.dragLayer ? _view.dragLayer : _view.window);
  ghost.Show(*_dragged, IsActive(tile.checkMark));
  _ghost = &ghost.object();
  _ghost->Rename("VoiceGhost");
  SetSize(_ghost, tile.transform().Size());
  SetAngle(_ghost, -3);
  Group& group = GroupOf(*_ghost);
  group.alpha = 0.92f;
  group.blocksPointer = false;
}

void VoiceDrag::MoveDrag(Vec2 pointer) {
  if (!_ghost) return;
  if (auto place = engine::ScreenToLocal(_ghost->Parent(), pointer)) _ghost->transform().SetLocalPosition(*place);
  const VoiceSlot* over = _slots.SlotAt(pointer);
  if (over == std::exchange(_over, over)) return;
  // Redraws the cells to remove the target mark from the slot that was left, then marks the new
  // one.
  _slots.Draw();
  if (over) _slots.CellOf(over)->ShowAsTarget();
  // Over a slot used in a match the stage takes over the sound, so the loop stops. Over a draft
  // slot or no slot the loop goes on, or starts again if a stage had replaced it.
  if (over && over->InGame()) {
    _loop.Stop();
    _stage.RunPreview(*over, _dragged);
  } else if (!_loop.IsRunning()) {
    _loop.Restart(_view, LoopVoice());
  }
}

void VoiceDrag::EndDrag(bool cancel) {
  if (!_dragged) return;
  // The loop reads _dragged after each wait, so it has to stop before that is cleared.
  _loop.Stop();
  VoiceDirector::StopPreview();
  Destroy(_ghost);
  const VoiceSlot* over = std::exchange(_over, nullptr);
  // Both fields are already empty when Dropped runs, so its handler sees no drag in progress. A
  // cancelled drag reports no slot, just like a drop beside the slots.
  Dropped(cancel ? nullptr : over, std::exchange(_dragged, nullptr));
}

Sequence VoiceDrag::LoopVoice() {
  for (;;) {
    Audition(_dragged);
    // Leaves a pause of 0.35 s after the line: one of 1 s is repeated every 1.35 s. The floor of
    // 0.4 s spaces out lines that are shorter than 0.05 s.
    co_await engine::RealSeconds(std::max(0.4f, _dragged->Duration() + 0.35f));
  }
}

}  // namespace features
