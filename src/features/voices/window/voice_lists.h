#pragma once
// The two halves of the voice window: the slots on the left, the lines on the right.

#include "features/voices/window/voice_preview_stage.h"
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

// A line on its way from its tile to a slot. It is heard all the while: by itself, or on the stage of the slot below
// it.
class VoiceDrag {
 public:
  VoiceDrag(VoiceWindowView& view, VoiceSlotColumn& slots, VoicePreviewStage& stage)
      : _view(view), _slots(slots), _stage(stage) {}
  std::function<void(const ChampionVoiceSO*)> Audition;
  std::function<void(const VoiceSlot*, const ChampionVoiceSO*)> Dropped;  // on no slot, too

  void BeginDrag(VoiceTileView& tile, Vec2 pointer);
  void MoveDrag(Vec2 pointer);
  void EndDrag(bool cancel);
  bool IsDragging() const { return _dragged; }
  bool IsOverNothing() const { return _dragged && !_over; }

 private:
  void MakeGhost(const VoiceTileView& tile);
  Sequence LoopVoice();

  VoiceWindowView& _view;
  VoiceSlotColumn& _slots;
  VoicePreviewStage& _stage;
  const ChampionVoiceSO* _dragged = nullptr;
  const VoiceSlot* _over = nullptr;
  Ref<Object> _ghost;
  engine::SequenceHandle _loop;
};

}  // namespace features
