/*
 * Carries a line from its tile to a slot: BeginDrag makes a ghost and starts the sound, MoveDrag
 * follows the pointer and switches between loop and stage, EndDrag reports the drop. _dragged is
 * set exactly while a drag runs, and the loop depends on it.
 */
#include "features/voices/window/voice_drag.h"

#include "engine/ui/canvas.h"
#include "features/parts.h"
#include "features/voices/voice_director.h"

namespace features {

void VoiceDrag::BeginDrag(VoiceTileView& tile, Vec2 pointer) {
  if (!tile.Voice() || _dragged) return;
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
  // The ghost lies under the pointer and would otherwise catch the events meant for what is below.
  group.blocksPointer = false;
}

void VoiceDrag::MoveDrag(Vec2 pointer) {
  if (!_ghost) return;
  if (auto place = engine::ScreenToLocal(_ghost->Parent(), pointer)) _ghost->transform().SetLocalPosition(*place);
  const VoiceSlot* over = _slots.SlotAt(pointer);
  // Stores the new slot and compares it with the old one in one step, so the rest runs only on a
  // change and doesn't restart the preview at each movement.
  if (over == std::exchange(_over, over)) return;
  _slots.Draw();
  if (over) _slots.CellOf(over)->ShowAsTarget();
  if (over && over->InGame()) {
    _loop.Stop();
    _stage.RunPreview(*over, _dragged);
  } else if (!_loop.IsRunning()) {
    _loop.Restart(_view, LoopVoice());
  }
}

void VoiceDrag::EndDrag(bool cancel) {
  if (!_dragged) return;
  _loop.Stop();
  VoiceDirector::StopPreview();
  Destroy(_ghost);
  const VoiceSlot* over = std::exchange(_over, nullptr);
  Dropped(cancel ? nullptr : over, std::exchange(_dragged, nullptr));
}

Sequence VoiceDrag::LoopVoice() {
  for (;;) {
    Audition(_dragged);
    co_await engine::RealSeconds(std::max(0.4f, _dragged->Duration() + 0.35f));
  }
}

}  // namespace features
