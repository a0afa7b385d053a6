#pragma once
// Makes a mascot or a boat on a canvas arrive, react to the pointer and show its tricks. What it can do is read from
// the names of its animations. The caller starts the idle one.

#include "content/sound_entry.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "features/common.h"

namespace features {

class CosmeticShowcase : public Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  using Exhibit = Ref<engine::SkeletonGraphic>;

  static inline void (*clicked)(const engine::SkeletonGraphic& exhibit, int clicksSoFar) = nullptr;

  static void Play(Exhibit graphic, std::string_view idleAnimation, bool playAppear);
  static void PlayAppear(Exhibit graphic);
  static void SetInteractive(Exhibit graphic, bool on);

  void PointerEnter(engine::PointerEvent&) override { _hovering = _interactive; }
  void PointerExit(engine::PointerEvent&) override { _hovering = false; }
  void PointerClick(engine::PointerEvent&) override;
  void Frame() override;
  void Disabled() override { _hovering = false; }

 private:
  // Empty names: it has no such animation.
  struct Repertoire {
    std::string idle, hover, emotes, appear;
    std::vector<std::string> specials;
    bool appearIsSpecial = false;
    content::SoundEntry clickSound;

    bool AnswersClicks() const { return !specials.empty() || !emotes.empty(); }
    bool AnswersPointer() const { return AnswersClicks() || !hover.empty(); }
  };
  static Repertoire RepertoireOf(engine::SkeletonGraphic& graphic, std::string_view idle);

  void PlayAppear();
  void PlayNextSpecial();
  void PlayOnce(std::string_view animation);
  bool IsPerforming() const;
  void ApplyRaycast();

  Exhibit _graphic;
  Repertoire _can;
  std::size_t _nextSpecial = 0;
  int _clicks = 0;
  bool _emoteNext = false, _hovering = false, _interactive = true, _baseRaycast = false;
};

// How a mascot or a boat stands in a preview box, beyond merely fitting into it.
struct PreviewFraming {
  static constexpr float RidozScale = 0.9f;

  float scale = 1;
  Vec2 offset;  // in parts of the box

  static PreviewFraming For(Ref<engine::SkeletonAsset> skeletonData);
};

}  // namespace features
