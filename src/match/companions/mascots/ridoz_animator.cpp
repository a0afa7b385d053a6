/*
 * Drives one mascot's skeleton: Attach finds out which animations it has, Frame swaps the idle and
 * hover loops, and one-shots go through PlayOnce, which queues the idle loop behind them. That
 * return to idle is what lets Frame take up a hover again. The owner's busy callback holds back
 * Frame, PlayAppear and the specials, but not PlayOnce itself.
 */
#include "match/companions/mascots/ridoz_animator.h"

#include <algorithm>

#include "base/random.h"
#include "content/catalogues.h"
#include "ui/sound/sound_manager.h"

namespace match {

RidozAnimator* RidozAnimator::Attach(engine::SkeletonGraphic* skeleton, std::function<bool()> isBusy) {
  if (!skeleton) return nullptr;
  auto& animator = skeleton->object().GetOrAdd<RidozAnimator>();
  animator._skeleton = skeleton;
  animator._isBusy = std::move(isBusy);
  const engine::SkeletonData* data = skeleton->Pose() ? &skeleton->Pose()->Data() : nullptr;
  // Attach may run again on an object that already has the component; without this the specials
  // would be listed twice.
  animator._specials.clear();
  if (data)
    for (const engine::Animation& animation : data->animations)
      if (animation.name.starts_with(SpecialPrefix)) animator._specials.push_back(animation.name);
  std::ranges::sort(animator._specials);
  animator._hasHover = data && data->FindAnimation(Hover);
  animator._hasEmotes = data && data->FindAnimation(Emotes);
  animator._nextSpecial = base::SharedRandom().Below(static_cast<int>(animator._specials.size()));
  return &animator;
}

void RidozAnimator::PlayAnimSound(Ref<engine::SkeletonAsset> skeletonData, std::string_view anim) {
  const content::RidozSO* ridoz = skeletonData ? content::Get().ridoz.FindBySkeleton(skeletonData->Path()) : nullptr;
  const content::SoundEntry* sound = ridoz ? ridoz->SoundFor(anim) : nullptr;
  if (sound && sound->clip) ui::SoundManager::Instance().PlaySound(*sound);
}

// A hover that begins during another animation waits until that one has handed over.
void RidozAnimator::Frame() {
  if (!_hasHover || !_skeleton || IsBusy()) return;
  if (_skeleton->Animation() == (_hovering ? Idle : Hover)) engine::Play(_skeleton, _hovering ? Hover : Idle, true);
}

void RidozAnimator::PlayOnce(std::string_view anim) {
  if (!engine::Play(_skeleton, anim, false)) return;
  engine::Queue(_skeleton, Idle, true);
  PlayAnimSound(_skeleton->skeleton, anim);
}

void RidozAnimator::PlayAppear() {
  if (_hasEmotes && !IsBusy()) PlayOnce(Emotes);
}

bool RidozAnimator::IsInSpecial() const {
  return _skeleton && _skeleton->Animation().starts_with(SpecialPrefix) && !_skeleton->State()->Current()->IsComplete();
}

int RidozAnimator::TryPlayNextSpecial() {
  if (!HasSpecial() || IsBusy() || engine::Time().realTime < _nextSpecialAt || IsInSpecial()) return -1;
  // The modulo needs the HasSpecial test above. With three specials and _nextSpecial at 2, this
  // plays 2 and leaves 0 for the next call; a refused call moves neither the turn nor the
  // cooldown.
  int index = std::exchange(_nextSpecial, (_nextSpecial + 1) % static_cast<int>(_specials.size()));
  _nextSpecialAt = engine::Time().realTime + SpecialCooldown;
  PlaySpecial(index);
  return index;
}

void RidozAnimator::PlaySpecial(int index) {
  if (!HasSpecial() || IsBusy()) return;
  // An index out of range is drawn to the nearest end: of three specials, 7 plays the last and -4
  // the first.
  PlayOnce(_specials[std::min(static_cast<std::size_t>(std::max(index, 0)), _specials.size() - 1)]);
}

}  // namespace match
