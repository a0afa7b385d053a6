#pragma once
// Some skins have splash art that moves. Screens set the sprite of a picture and call Refresh: where such a skin is
// shown, its skeleton then stands in the picture's place, fades with it, and does something special when it appears or
// is clicked.
//
//   SetSprite(splash, portrait);
//   AnimatedSplash::Refresh(splash);

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/picture.h"
#include "engine/ui/pointer_event.h"

namespace content {
struct SkinSO;
}

namespace ui {

class AnimatedSplash : public engine::Component, public engine::ClickHandler {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr int stepOrder = 100;  // after the screens' own steps
  static constexpr std::string_view Idle = "idle", Special = "idle_special";
  static constexpr float SplashMix = 0.25f;  // seconds

  // With a minimum above 0 it also does its special by itself, every so many seconds.
  static void Refresh(engine::Ref<engine::Picture> image, float ambientMin = 0, float ambientMax = 0,
                      bool playAppear = true);
  static void PlayAppear(engine::Ref<engine::Picture> image);
  static void SetInteractive(engine::Ref<engine::Picture> image, bool on);
  static bool ClickAt(engine::Part root,
                      const engine::PointerEvent& event);  // for screens that take all clicks themselves

  void Show(const content::SkinSO& skin, bool playAppear = true);
  void Hide();
  void PlaySpecial();
  bool SpecialPlaying() const;
  static const engine::Animation* SpecialOf(const engine::SkeletonData& data);

  void PointerClick(engine::PointerEvent& event) override;
  void ClickSkeleton(engine::PointerEvent& event);  // the picture may still want the click
  void Late() override;

 private:
  static const content::SkinSO* SkinOf(const engine::Picture& image);
  void MakeSkeleton();
  void Fit();

  engine::Ref<engine::Picture> _image;
  engine::Ref<engine::SkeletonGraphic> _skeleton;
  const content::SkinSO* _skin = nullptr;  // none: hidden
  base::Vec2 _fittedSize{-1, -1};
  float _ambientMin = 0, _ambientMax = 0;
  double _nextAmbient = 0;
  bool _forwardsClicks = false, _isInteractive = true;
};

struct AnimatedSplashClick : engine::Component, engine::ClickHandler {
  engine::Ref<AnimatedSplash> owner;
  void PointerClick(engine::PointerEvent& event) override {
    if (owner) owner->ClickSkeleton(event);
  }
};

}  // namespace ui
