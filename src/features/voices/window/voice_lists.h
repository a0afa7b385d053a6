#pragma once
// The two halves of the voice window: the slots on the left, the lines on the right.

#include "features/voices/window/voice_window_view.h"

namespace features {

class VoiceSlotColumn {
 public:
  VoiceSlotColumn(VoiceWindowView& view, const VoiceChoices& choices) : _view(view), _choices(choices) {}
  std::function<void(const std::string& key)> Clicked;

  void Build();
  void Draw() const;
  VoiceSlotCellView* CellOf(const VoiceSlot* slot) const;
  const VoiceSlot* SlotAt(Vec2 pixel) const;  // that can take a line

 private:
  void AddGroup(content::VoiceSlotGroup group, std::string_view title);

  VoiceWindowView& _view;
  const VoiceChoices& _choices;
  std::map<std::string, Ref<VoiceSlotCellView>> _cells;
  std::vector<Ref<Object>> _slotObjects;
};

class VoiceShelf {
 public:
  enum Filter { All, Owned, Locked };
  VoiceShelf(VoiceWindowView& view, const VoiceChoices& choices);
  std::function<void(VoiceTileView&)> TileMade;

  void ResetFilter() { _filter = All; }
  void Draw();
  VoiceTileView* TileOf(const ChampionVoiceSO* line) const;  // if the filter lets it be seen

 private:
  void DrawChips() const;

  VoiceWindowView& _view;
  const VoiceChoices& _choices;
  std::vector<Ref<VoiceTileView>> _tiles;
  std::size_t _filter = All;
};

}  // namespace features
