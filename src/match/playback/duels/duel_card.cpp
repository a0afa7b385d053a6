/*
 * Shows one card through those slots of a shared skeleton whose names begin alike, and takes it
 * apart again. Show resets what an earlier duel faded, Disintegrate fades the slots while an
 * overlay of the picture burns, and FollowPose moves score and overlay along with the pose.
 * Without a skeleton the work on slots is skipped.
 */
#include "match/playback/duels/duel_card.h"

#include "base/log.h"
#include "engine/graphics/sprite_renderer.h"
#include "match/board/pawns/pawn_maker.h"

namespace match {

using engine::SkeletonGraphic, engine::Slot;

// 98 is still shown as a number, 99 is not.
std::string FormatDuelScore(int score) { return score < 99 ? std::to_string(score) : "∞"; }

template <class Use>
void DuelCard::EachSlot(Use use) {
  if (engine::Skeleton* pose = _look.skeleton ? _look.skeleton->Pose() : nullptr)
    for (Slot& slot : pose->Slots())
      if (slot.data->name.starts_with(_parts.slots)) use(slot);
}

// --- whole ------------------------------------------------------------------------------------------------------

void DuelCard::Show(const Duellist& duellist) {
  // A burn that was stopped midway has not removed its overlay.
  engine::Destroy(_dissolving);
  _picture = duellist.picture;
  if (!_picture) base::LogWarning("Card sprite not found for pawn: " + duellist.champion);
  ShowSlots();
  engine::SetText(_parts.score, FormatDuelScore(duellist.score));
  engine::SetAlpha(_parts.score, 1);
  engine::SetActive(_parts.score, true);
}

void DuelCard::ShowSlots() {
  engine::Skeleton* pose = _look.skeleton ? _look.skeleton->Pose() : nullptr;
  if (!pose) return;
  EachSlot([&](Slot& slot) {
    // FadeSlots leaves slots transparent and without an attachment, so both are put back here.
    slot.color = slot.data->color;
    if (_picture && slot.data->name == _parts.picture) slot.attachment = engine::MakeAttachment(_picture);
    else pose->Show(slot.data->name, slot.data->name == _parts.picture ? _parts.background : slot.data->shows);
  });
  // After the loop, which has shown this slot too if its name begins like the others.
  pose->Show(_parts.scoreSlot, "");
}

void DuelCard::SetSortingOrder(int order) { engine::SetOrder(_parts.score, order); }

void DuelCard::FollowPose() {
  Follow(_parts.score, _parts.scoreSlot);
  Follow(_dissolving, _parts.picture);
}

void DuelCard::Follow(engine::Part part, const std::string& slot) const {
  auto place = part && _look.skeleton ? _look.skeleton->PlaceOf(slot) : std::nullopt;
  if (!place) return;
  part->transform().SetPosition(place->position);
  part->transform().SetAngle(place->degrees);
  // A child's local scale is multiplied by its owner's, so that is divided out: 2.7 under an owner
  // at 1.35 becomes 2.
  part->transform().SetLocalScale(place->scale / _owner.transform().Scale().x);
}

void DuelCard::HideScore() { engine::SetActive(_parts.score, false); }

// --- falling to dust --------------------------------------------------------------------------------------------

// The picture burns away on an overlay just below the skeleton, while the frame around it fades.
Sequence DuelCard::Disintegrate() {
  constexpr float picturesFade = 0.3f;
  _owner.Start(FadeScore());
  if (Object* dust = _look.skeleton ? engine::Spawn(_look.dust, _owner) : nullptr) {
    Follow(dust, _parts.picture);
    SetRenderersOrder(dust, _look.skeleton->sortingOrder + 1);
  }
  _dissolving = MakeOverlay();
  _owner.Start(FadeSlots(false, _look.disintegrationDuration));
  // With no picture, material or skeleton there is nothing to burn, so the picture's slot fades as
  // slowly as the frame.
  if (!_dissolving) {
    co_await FadeSlots(true, _look.disintegrationDuration);
    co_return;
  }
  // Fading the slot this fast uncovers the same picture on the overlay beneath it.
  _owner.Start(FadeSlots(true, picturesFade));
  Ref<engine::SpriteRenderer> burning = _dissolving->Get<engine::SpriteRenderer>();
  co_await engine::Tween(_look.dissolveDuration, [=](float k) {
    // Squared, the burn starts slowly: the amount is 0.25 at half time. The sprite is tested on
    // each step because the overlay may be destroyed meanwhile.
    if (burning) burning->own.Set("_DissolveAmount", k * k);
  });
  engine::Destroy(_dissolving);
}

Object* DuelCard::MakeOverlay() {
  if (!_picture || !_look.dissolving || !_look.skeleton) return nullptr;
  Object& overlay = _owner.object().AddChild("DissolveCard");
  Follow(overlay, _parts.picture);
  auto& sprite = overlay.Add<engine::SpriteRenderer>();
  sprite.sprite = _picture;
  sprite.material = _look.dissolving;
  sprite.sortingLayer = _look.skeleton->sortingLayer;
  sprite.sortingOrder = _look.skeleton->sortingOrder - 1;
  return &overlay;
}

Sequence DuelCard::FadeSlots(bool onlyPicture, float seconds) {
  auto each = [this, onlyPicture](auto use) {
    EachSlot([&](Slot& slot) {
      // Comparing the two truths picks the picture's slot for true and the card's other slots for
      // false.
      if ((slot.data->name == _parts.picture) == onlyPicture) use(slot);
    });
  };
  co_await engine::Tween(seconds, [&](float k) { each([k](Slot& slot) { slot.color.a = 1 - k; }); });
  each([](Slot& slot) { slot.attachment = nullptr; });
}

Sequence DuelCard::FadeScore() {
  if (!_parts.score) co_return;
  // The fade starts from the alpha of the moment: from 0.8 it is at 0.4 half way.
  float alpha = _parts.score->color.a;
  co_await engine::Tween(_look.disintegrationDuration,
                         [this, alpha](float k) { engine::SetAlpha(_parts.score, alpha * (1 - k)); });
}

}  // namespace match
