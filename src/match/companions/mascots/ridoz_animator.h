#pragma once
// What a mascot does by itself: it idles, bounces under the pointer, appears, and shows its tricks in turn.

#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

class RidozAnimator : public Component {
 public:
  static constexpr std::string_view Idle = "idle", Emotes = "emotes", Hover = "idle_hover";
  static constexpr std::string_view SpecialPrefix = "idle_special";
  static constexpr double SpecialCooldown = 5;  // real seconds

  // While its owner says that the mascot is busy, it plays nothing.
  static RidozAnimator* Attach(engine::SkeletonGraphic* skeleton, std::function<bool()> isBusy = {});
  static void PlayAnimSound(Ref<engine::SkeletonAsset> skeletonData, std::string_view anim);

  bool HasSpecial() const { return !_specials.empty(); }
  bool HasHover() const { return _hasHover; }
  bool IsBusy() const { return _isBusy && _isBusy(); }

  void SetHover(bool on) { _hovering = on; }
  void PlayAppear();
  int TryPlayNextSpecial();  // its index; -1 if none was played
  void PlaySpecial(int index);
  void PlayOnce(std::string_view anim);

  void Frame() override;

 private:
  bool IsInSpecial() const;

  Ref<engine::SkeletonGraphic> _skeleton;
  std::vector<std::string> _specials;  // by name, so that an index means the same to all players
  bool _hasHover = false, _hasEmotes = false, _hovering = false;
  int _nextSpecial = 0;
  double _nextSpecialAt = 0;
  std::function<bool()> _isBusy;
};

}  // namespace match
