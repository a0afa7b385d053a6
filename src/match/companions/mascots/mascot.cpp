/*
 * Builds a mascot from its asset and runs its emotes as a sequence spread over frames. Spawn wires
 * up the skeleton, the animator and, where the template has a container for it, the bubble;
 * whether a controller is found there decides if the mascot can emote at all. The animator asks
 * back through a callback whether an emote is running. Button and emotes share one bubble, so the
 * button cannot be switched while a sequence runs.
 */
#include "match/companions/mascots/mascot.h"

#include "engine/graphics/box_collider.h"
#include "match/companions/setting.h"
#include "ui/sound/sound_manager.h"

namespace match {

using engine::NextFrame, engine::SkeletonGraphic;

Mascot* Mascot::Spawn(const content::RidozSO* asset, Object* anchor, bool isLocal) {
  Object* figure = companions::SpawnFor(isLocal, asset, anchor);
  if (!figure) return nullptr;
  auto& identifier = figure->Add<RidozIdentifier>();
  identifier.IsLocal = isLocal;
  identifier.Color = asset->portalColor;
  auto& mascot = figure->Add<Mascot>();
  mascot._skeleton = figure->InChildren<SkeletonGraphic>();
  // The callback holds a plain reference to the mascot, so it may only be called while the mascot
  // lives.
  mascot._animator = RidozAnimator::Attach(mascot._skeleton.Get(), [&mascot] { return mascot.IsPlayingEmote(); });
  if (Object* container = figure->Find("parentEmoteTransform")) {
    mascot._emoteContainer = container;
    mascot._emoteController = container->InChildren<EmoteAttachmentController>();
    mascot._emoteSkeleton = container->InChildren<SkeletonGraphic>();
  }
  return &mascot;
}

void Mascot::FitBoxCollider(const content::RidozSO& asset) {
  auto& box = object().GetOrAdd<engine::BoxCollider>();
  box.offset = asset.colliderOffset;
  box.size = asset.colliderSize;
}

void Mascot::SetSortingOrder(int order) {
  engine::SetOrder(_skeleton, order);
  engine::SetOrder(_emoteSkeleton, order + EmoteOrderAbove);
}

void Mascot::KeepEmoteReadable() {
  if (!_emoteContainer) return;
  engine::Transform& place = _emoteContainer->transform();
  Vec3 scale = place.LocalScale();
  // A negative determinant means that the bubble ends up mirrored in the world. With -1 from the
  // parents and 1 here the product is -1; turning x to -1 makes it 1, and a second call changes
  // nothing.
  if (place.ToWorld().Flat().Determinant() < 0) place.SetLocalScale({-scale.x, scale.y, scale.z});
}

// --- emotes -----------------------------------------------------------------------------------------------------

void Mascot::ShowButton(bool isShown) {
  // The exchange comes last, so a request made during an emote is not remembered and has to be
  // repeated afterwards.
  if (!CanEmote() || IsPlayingEmote() || std::exchange(_isButtonShown, isShown) == isShown) return;
  if (isShown) _emoteController->ShowEmote(ButtonAttachment);
  else _emoteController->HideAll();
}

void Mascot::PlayEmote(const content::EmoteSO& emote, float seconds, bool isOwn) {
  if (CanEmote() && !emote.attachmentName.empty())
    _emote.Restart(*this, EmoteSequence(emote.attachmentName, seconds, isOwn));
  if (emote.sound) ui::SoundManager::Instance().PlaySound(emote.sound);
}

Sequence Mascot::EmoteSequence(std::string attachmentName, float seconds, bool isOwn) {
  _isButtonShown = false;  // it is decided afresh afterwards
  PlayOnBoth(RidozAnimator::Idle, true);
  if (isOwn) _emoteController->ClearAttachment(attachmentName);
  else _emoteController->HideAll();
  co_await NextFrame();

  PlayOnBoth(RidozAnimator::Emotes, false);
  if (_skeleton) RidozAnimator::PlayAnimSound(_skeleton->skeleton, RidozAnimator::Emotes);
  co_await ShowNothing();
  // With 2 seconds the sequence takes about 0.35 + 2 + 0.35 = 2.7 seconds and a frame, and
  // IsPlayingEmote holds throughout.
  for (float elapsed = 0; elapsed < seconds; elapsed += co_await NextFrame()) {
    _emoteController->SetAttachment(attachmentName);
    if (!isOwn) _emoteController->ClearAttachment(ButtonAttachment);
  }

  PlayOnBoth(RidozAnimator::Idle, true);
  co_await ShowNothing();
}

// In each frame, as animations may bring pictures of their own.
Sequence Mascot::ShowNothing() {
  constexpr float seconds = 0.35f;
  for (float elapsed = 0; elapsed < seconds; elapsed += co_await NextFrame()) _emoteController->HideAll();
}

void Mascot::PlayOnBoth(std::string_view animation, bool loops) {
  engine::Play(_skeleton, animation, loops);
  engine::Play(_emoteSkeleton, animation, loops);
}

}  // namespace match
