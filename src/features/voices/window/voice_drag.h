#pragma once
// A line on its way from its tile to a slot. It is heard all the while: by itself, or on the stage of the slot below
// it.

#include "features/voices/window/voice_lists.h"
#include "features/voices/window/voice_preview_stage.h"

namespace features {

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
