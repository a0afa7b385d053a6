#pragma once
// Unfolds above the lines and plays a slot's occasion on the little board, over and over, with the line at its moment.

#include "features/voices/window/voice_window_view.h"

namespace features {

class SpellPreviewController;

class VoicePreviewStage {
 public:
  static constexpr float PreviewHeight = 290, TileTall = 178, TileShort = 140;

  VoicePreviewStage(VoiceWindowView& view, const VoiceChoices& choices);
  std::function<bool()> MustKeepQuiet;  // somebody else is speaking

  void RunPreview(const VoiceSlot& slot, const ChampionVoiceSO* tried = nullptr);  // none: the line that it holds
  void ClosePreview(bool instant);
  bool IsOpen() const { return _pvSlot; }
  void DrawWords() const;

 private:
  const ChampionVoiceSO* Line() const { return _pvOverride ? _pvOverride : _choices.LineIn(_pvSlot); }
  std::string VoiceWords() const;
  void PlayScene();
  void OnPreviewCycle();
  void ScheduleVoice(float extra);
  Sequence VoiceRoutine(float extra);
  Sequence AnimatePreview(bool open);
  void SetPreviewT(float e) const;

  VoiceWindowView& _view;
  const VoiceChoices& _choices;
  Ref<SpellPreviewController> _preview;
  const VoiceSlot* _pvSlot = nullptr;
  const ChampionVoiceSO* _pvOverride = nullptr;
  engine::SequenceHandle _pvVoice, _pvAnim, _pop;
};

}  // namespace features
