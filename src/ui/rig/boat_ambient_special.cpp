/*
 * Lets a skeleton in its idle animation break into a randomly picked trick after a random delay,
 * then return to idle. The two Attach methods decide which tricks the skeleton has and hand them
 * to Setup, which keeps a single component on the skeleton's object and fills it anew on a
 * repeated call. From then on Frame waits for the planned moment, plans the next and plays.
 */
#include "ui/rig/boat_ambient_special.h"

#include "base/random.h"
#include "content/cosmetics/boats.h"
#include "engine/objects/clock.h"
#include "engine/objects/object.h"

namespace ui {
namespace {

constexpr float mixSeconds = 0.2f;

// The span looks into the skeleton's own data and copies nothing, so use it at once. Without a
// graphic, skeleton or data it is empty, and the callers then find no tricks.
std::span<const engine::Animation> AnimationsOf(BoatAmbientSpecial::Skeleton graphic) {
  if (!graphic || !graphic->skeleton || !graphic->skeleton->Data()) return {};
  return graphic->skeleton->Data()->animations;
}

bool Has(BoatAmbientSpecial::Skeleton graphic, std::string_view name) {
  return std::ranges::any_of(AnimationsOf(graphic), [name](const auto& animation) { return animation.name == name; });
}

}  // namespace

void BoatAmbientSpecial::Attach(Skeleton boat, std::string_view idle, float minDelay, float maxDelay) {
  std::vector<std::string> specials;
  if (std::string special = content::BoatSO::IdleVariant(idle, "special"); Has(boat, special))
    specials.push_back(std::move(special));
  Setup(boat, idle, std::move(specials), minDelay, maxDelay);
}

void BoatAmbientSpecial::AttachRidoz(Skeleton ridoz, std::string_view idle, float minDelay, float maxDelay,
                                     float minEmoteDelay, float maxEmoteDelay) {
  std::vector<std::string> specials;
  for (const engine::Animation& animation : AnimationsOf(ridoz))
    if (animation.name.starts_with("idle_special")) specials.push_back(animation.name);
  // Both emote delays default to 0, so the emote is a choice only for callers that pass a minimum
  // above 0. Otherwise even an empty list goes on to Setup, which may have older tricks to clear.
  if (specials.empty() && minEmoteDelay > 0 && Has(ridoz, "emotes"))
    Setup(ridoz, idle, {"emotes"}, minEmoteDelay, maxEmoteDelay);
  else Setup(ridoz, idle, std::move(specials), minDelay, maxDelay);
}

void BoatAmbientSpecial::Setup(Skeleton skeleton, std::string_view idle, std::vector<std::string> specials,
                               float minDelay, float maxDelay) {
  // Without tricks no component is added, but one that is already there is still refilled, so that
  // its old tricks stop.
  if (!skeleton || (specials.empty() && !skeleton->object().Get<BoatAmbientSpecial>())) return;
  auto& self = skeleton->object().GetOrAdd<BoatAmbientSpecial>();
  self._anim = skeleton;
  self._idle = idle;
  self._specials = std::move(specials);
  self._min = minDelay;
  // Keeps the range in order: delays of 10 and 5 become 10 and 10.
  self._max = std::max(minDelay, maxDelay);
  self.Schedule();
}

void BoatAmbientSpecial::Schedule() { _nextAt = engine::Time().realTime + base::SharedRandom().Between(_min, _max); }

void BoatAmbientSpecial::Frame() {
  if (_specials.empty() || !_anim || engine::Time().realTime < _nextAt) return;
  // The next moment is planned before the idle check, so a busy skeleton waits a whole new delay
  // instead of starting a trick the instant it is idle again.
  Schedule();
  if (_anim->Animation() != _idle) return;  // it answers the pointer just now
  Play(_anim, base::SharedRandom().Pick(_specials), false, mixSeconds);
  // The trick plays once, so idle has to be queued behind it; Frame starts no further trick until
  // idle is the current animation again.
  Queue(_anim, _idle, true, 0, mixSeconds);
}

}  // namespace ui
