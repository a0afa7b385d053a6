/*
 * Brings a cosmetic's skeleton to life in the menus. `Play()` reads from the skeleton which
 * animations it offers and keeps them in a component on the graphic; the pointer and `Frame()`
 * then choose among them. One-off animations go through `PlayOnce()`, which leads back to the
 * idle. The last part finds the scale and offset for a preview box.
 */
#include "features/owned/showcase/cosmetic_showcase.h"

#include "base/random.h"
#include "content/catalogues.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "match/companions/mascots/ridoz_animator.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using content::BoatSO, match::RidozAnimator;

CosmeticShowcase* ShowcaseOf(Part graphic) { return graphic ? graphic->Get<CosmeticShowcase>() : nullptr; }

// False also for an empty name or a graphic without a pose.
bool Has(engine::SkeletonGraphic& graphic, std::string_view animation) {
  return !animation.empty() && graphic.Pose() && graphic.Pose()->Data().FindAnimation(animation);
}

}  // namespace

CosmeticShowcase::Repertoire CosmeticShowcase::RepertoireOf(engine::SkeletonGraphic& graphic, std::string_view idle) {
  Repertoire can{.idle = std::string(idle)};
  if (!graphic.Pose()) return can;
  auto ifThere = [&](std::string_view name) { return std::string(Has(graphic, name) ? name : ""); };
  // The idle's name alone tells a mascot from the rest, and with it which names are looked for.
  bool isMascot = idle == RidozAnimator::Idle;
  can.hover = isMascot ? ifThere(RidozAnimator::Hover) : "";
  can.emotes = isMascot ? ifThere(RidozAnimator::Emotes) : "";
  // A mascot appears with its emote, anything else with the "arrive" variant of its idle, if it
  // has one.
  can.appear = isMascot ? can.emotes : ifThere(BoatSO::IdleVariant(idle, "arrive"));

  std::string boatSpecial = BoatSO::IdleVariant(idle, "special");
  for (const engine::Animation& animation : graphic.Pose()->Data().animations)
    if (isMascot ? animation.name.starts_with(RidozAnimator::SpecialPrefix) : animation.name == boatSpecial)
      can.specials.push_back(animation.name);
  // Sorted as text, so a name ending in 10 comes before one ending in 2.
  std::ranges::sort(can.specials);
  // Set before the click animations are added, so those never serve as an appearance. When true,
  // there is at least one special, which `PlayAppear()` relies on.
  can.appearIsSpecial = !can.specials.empty();

  const BoatSO* boat = content::Get().boats.FindBySkeleton(graphic.skeleton->Path());
  if (can.appearIsSpecial || !boat || !boat->hasActionOnClick) return can;
  // Click animations stand in where a boat has no specials, and depend on the way it faces.
  bool facesNorth = base::Lower(idle).find("north") != std::string::npos;
  for (const std::string& name : facesNorth ? boat->clickAnimationsNorth : boat->clickAnimationsSouth)
    if (Has(graphic, name)) can.specials.push_back(name);
  can.clickSound = boat->clickSound;
  return can;
}

void CosmeticShowcase::Play(Exhibit graphic, std::string_view idleAnimation, bool playAppear) {
  if (!graphic || idleAnimation.empty()) return;
  Repertoire can = RepertoireOf(*graphic, idleAnimation);
  CosmeticShowcase* showcase = ShowcaseOf(graphic);
  if (!showcase) {
    // A graphic with nothing to show gets no component; one that has it already is updated even
    // so.
    if (!can.AnswersPointer() && can.appear.empty()) return;
    showcase = &graphic->object().Add<CosmeticShowcase>();
    showcase->_graphic = graphic;
    // Noted once, before `ApplyRaycast()` changes it; a later reading could take the showcase's
    // own setting for the original.
    showcase->_baseRaycast = graphic->isPointerTarget;
  }
  // Starts at a random special. The count must be read before `can` is moved away.
  showcase->_nextSpecial = static_cast<std::size_t>(base::SharedRandom().Below(static_cast<int>(can.specials.size())));
  showcase->_can = std::move(can);
  showcase->_emoteNext = true;
  showcase->_clicks = 0;
  showcase->ApplyRaycast();
  if (playAppear) showcase->PlayAppear();
}

void CosmeticShowcase::PlayAppear(Exhibit graphic) {
  if (CosmeticShowcase* showcase = ShowcaseOf(graphic)) showcase->PlayAppear();
}

void CosmeticShowcase::SetInteractive(Exhibit graphic, bool on) {
  CosmeticShowcase* showcase = ShowcaseOf(graphic);
  if (!showcase) return;
  showcase->_interactive = on;
  // Switching off ends the hover; switching on doesn't begin one.
  showcase->_hovering &= on;
  showcase->ApplyRaycast();
}

void CosmeticShowcase::ApplyRaycast() {
  // A graphic that took the pointer before keeps doing so, whatever the showcase needs.
  _graphic->isPointerTarget = _baseRaycast || (_interactive && _can.AnswersPointer());
}

void CosmeticShowcase::PlayAppear() {
  if (_can.appearIsSpecial) return PlayNextSpecial();
  if (!_can.appear.empty()) PlayOnce(_can.appear);
  // If the appearance was the emote itself, the next click goes to a special, if there is one.
  _emoteNext = _can.appear != _can.emotes;
}

void CosmeticShowcase::PlayNextSpecial() {
  // Needs at least one special, for the index and the remainder. Three of them, starting at 2,
  // play as 2, 0, 1.
  PlayOnce(_can.specials[_nextSpecial]);
  _nextSpecial = (_nextSpecial + 1) % _can.specials.size();
  _emoteNext = true;
}

void CosmeticShowcase::PlayOnce(std::string_view animation) {
  constexpr float backToIdle = 0.2f;
  // If the animation can't start, neither the idle nor the sound follows.
  if (!engine::Play(_graphic, animation, false)) return;
  if (Has(*_graphic, _can.idle)) engine::Queue(_graphic, _can.idle, true, 0, backToIdle);
  RidozAnimator::PlayAnimSound(_graphic->skeleton, animation);
}

bool CosmeticShowcase::IsPerforming() const {
  const engine::TrackEntry* playing = _graphic->State()->Current();
  // Idle and hover may be interrupted; anything else has to finish first.
  return playing && playing->Name() != _can.idle && playing->Name() != _can.hover && !playing->IsComplete();
}

// Clicks take turns between the emote and the specials.
void CosmeticShowcase::PointerClick(engine::PointerEvent&) {
  // The listener hears of clicks during a performance too, since this comes before the checks.
  if (_interactive && clicked && _graphic->skeleton) clicked(*_graphic, ++_clicks);
  if (!_interactive || !_can.AnswersClicks() || !_graphic->State() || IsPerforming()) return;
  // With an emote and specials A and B the clicks give emote, A, emote, B. Without specials the
  // emote repeats.
  if (!_can.emotes.empty() && (_emoteNext || _can.specials.empty())) {
    PlayOnce(_can.emotes);
    _emoteNext = false;
  } else {
    PlayNextSpecial();
  }
  if (_can.clickSound.clip) ui::SoundManager::Instance().PlaySound(_can.clickSound);
}

void CosmeticShowcase::Frame() {
  // Swaps only between idle and hover, so a running special or emote is left alone and the hover
  // catches up once the idle is back.
  if (_can.hover.empty() || _graphic->Animation() != (_hovering ? _can.idle : _can.hover)) return;
  engine::Play(_graphic, _hovering ? _can.hover : _can.idle, true);
}

// --- in a preview box ---

PreviewFraming PreviewFraming::For(Ref<engine::SkeletonAsset> skeletonData) {
  if (!skeletonData) return {};
  auto of = [](const content::ScenicItem& item, float factor) {
    // A scale of 0 or less counts as 1, and the factor is applied after that.
    return PreviewFraming{(item.uiPreviewScale > 0 ? item.uiPreviewScale : 1) * factor, item.uiPreviewOffset};
  };
  if (const auto* ridoz = content::Get().ridoz.FindBySkeleton(skeletonData->Path())) return of(*ridoz, RidozScale);
  if (const auto* boat = content::Get().boats.FindBySkeleton(skeletonData->Path())) return of(*boat, 1);
  return {};
}

}  // namespace features
