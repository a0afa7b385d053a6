/*
 * Watches for a press on the boat and answers with one random animation, a sound and a callback.
 * Configure must supply the skeleton and the reaction before Frame does anything. PlayOnce and Has
 * keep no state and can be used for a skeleton without this component.
 */
#include "match/companions/boats/boat_click_interaction.h"

#include "base/random.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "ui/pointer/input_helper.h"
#include "ui/sound/sound_manager.h"

namespace match {

using ui::InputHelper;

void BoatClickInteraction::Configure(engine::SkeletonGraphic& skeleton, Reaction reaction) {
  _skeleton = skeleton;
  _reaction = std::move(reaction);
}

void BoatClickInteraction::Frame() {
  if (!_skeleton || !InputHelper::PrimaryPressed() || InputHelper::IsPointerOverUI()) return;
  const engine::Camera* camera = engine::Camera::Main(world());
  if (!camera || !IsHit(camera->ScreenToWorld(InputHelper::PointerPosition()))) return;
  // Game time drives the cooldown, and the busy check comes on top of it: a reaction longer than
  // the cooldown still plays to its end.
  if (engine::Time().time < _nextClickTime || IsBusy()) return;
  _nextClickTime = engine::Time().time + _reaction.cooldown;
  int index = PlayClickReaction();
  ui::SoundManager::Instance().PlaySound(_reaction.clickSound);
  if (_reaction.onPlayed) _reaction.onPlayed(index);
}

bool BoatClickInteraction::IsHit(Vec2 worldPoint) const {
  // The collider decides alone if there is one; a miss on it does not fall back to the bounds.
  if (const auto* box = object().InChildren<engine::BoxCollider>()) return box->Contains(worldPoint);
  return _skeleton && _skeleton->WorldBounds().Contains(worldPoint);
}

// A reaction or an arrival is never cut short.
bool BoatClickInteraction::IsBusy() const {
  // With nothing on the track the boat is free to react.
  const engine::TrackEntry* playing = _skeleton->State() ? _skeleton->State()->Current() : nullptr;
  return playing && playing->Name() != _reaction.idleAnimation && !playing->IsComplete();
}

int BoatClickInteraction::PlayClickReaction() {
  if (_reaction.clickAnimations.empty()) return -1;
  // Below gives 0 up to one less than the size, so the index always fits the list.
  int index = base::SharedRandom().Below(static_cast<int>(_reaction.clickAnimations.size()));
  PlayOnce(_skeleton.Get(), _reaction.clickAnimations[static_cast<std::size_t>(index)], _reaction.idleAnimation);
  return index;
}

bool BoatClickInteraction::Has(engine::SkeletonGraphic* skeleton, std::string_view animation) {
  return skeleton && !animation.empty() && skeleton->Pose() && skeleton->Pose()->Data().FindAnimation(animation);
}

void BoatClickInteraction::PlayOnce(engine::SkeletonGraphic* skeleton, std::string_view animation,
                                    std::string_view idle) {
  constexpr float backToIdle = 0.2f;  // seconds
  // A missing animation leaves whatever is playing untouched, the idle loop included.
  if (!Has(skeleton, animation)) return;
  engine::Play(skeleton, animation, false);
  if (Has(skeleton, idle)) engine::Queue(skeleton, idle, true, 0, backToIdle);
}

}  // namespace match
