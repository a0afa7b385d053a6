#pragma once
// The banner that says which phase of a turn begins. Playback waits while it can be read.

#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "match/common.h"

namespace match {

struct TurnAnnouncementController : Component {
  static constexpr bool needsRectangle = true;
  Ref<engine::Group> backgroundCanvasGroup, textCanvasGroup;
  Ref<engine::Text> phaseText;
  std::string rigAnimationName = "animation";
  float animTimeScale = 0.75f;
  float fadeInStart = 0.5f, fadeInEnd = 1, fadeOutStart = 2, totalDuration = 2.667f;  // seconds of game time
  std::string preparationText = "PHASE DE PRÉPARATION", resolutionText = "PHASE DE RÉSOLUTION";  // without a catalogue
  FIELDS(TurnAnnouncementController, backgroundCanvasGroup, textCanvasGroup, phaseText, rigAnimationName, animTimeScale,
         fadeInStart, fadeInEnd, fadeOutStart, totalDuration, preparationText, resolutionText)

  void ShowPreparation();
  void ShowResolution();
  static bool IsHolding();
  static bool IsShowing();  // also while it fades
  static Sequence WhileHolding();  // four real seconds at most
  static constexpr bool BlocksInput() { return false; }

  void Disabled() override { _elapsed = totalDuration; }

 private:
  void Announce(std::string_view key, const std::string& french);
  Sequence Show();
  void Place();

  static inline Ref<TurnAnnouncementController> _instance;
  engine::SequenceHandle _showing;
  float _elapsed = 0;
  double _startedAt = 0;  // real time
};

}  // namespace match
