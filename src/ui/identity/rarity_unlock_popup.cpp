/*
 * Keeps one shared popup and fills it anew for the item at hand. The public ways to show it meet
 * in OpenShared, which spawns the popup when there is none yet, wires its buttons and calls Open.
 * Open sets rarity and clock before it fills picture, texts and badge, because those steps and
 * MoveCard read them. Frame then moves the card until Close hides the popup and calls back. A
 * result of false means that nothing opened and that the callback won't run, so the caller has to
 * go on by itself.
 */
#include "ui/identity/rarity_unlock_popup.h"

#include <numbers>

#include "ui/identity/rarity_badge.h"
#include "ui/loc/localized_text.h"
#include "ui/motion/ease.h"
#include "ui/rig/animated_splash.h"

namespace ui {

using namespace engine;

namespace {

// In place of what the label was authored to say.
void Overwrite(Ref<Text> label, std::string_view text) {
  if (LocalizedText* authored = label ? label->object().Get<LocalizedText>() : nullptr) authored->SetEnabled(false);
  SetText(label, text);
}

}  // namespace

bool RarityUnlockPopup::IsAvailable() {
  Ref<RarityScreenSO> config = RarityScreenSO::Instance();
  return config && config->revealFxEnabled && config->unlockPopupPrefab;
}

bool RarityUnlockPopup::Show(const CosmeticInfo& item, Closed onClose) {
  return item.Rarity && ShowUnranked(item, std::move(onClose));
}

bool RarityUnlockPopup::ShowUnranked(const CosmeticInfo& item, Closed onClose) {
  return OpenShared(item, std::move(onClose), std::nullopt);
}

bool RarityUnlockPopup::ShowPreview(const CosmeticInfo& item, std::string_view title, Closed onClose) {
  return OpenShared(item, std::move(onClose), title);
}

bool RarityUnlockPopup::OpenShared(const CosmeticInfo& item, Closed onClose, Title title) {
  if (!IsAvailable()) return false;
  if (!_instance) {
    Object* made = Spawn(RarityScreenSO::Instance()->unlockPopupPrefab);
    _instance = made ? made->Get<RarityUnlockPopup>() : nullptr;
    if (!_instance) {
      // A template without the popup component is of no use, so what was spawned goes again.
      // _instance stays empty, and the next call tries anew.
      Destroy(made);
      return false;
    }
    made->Rename("RarityUnlockPopup");
    made->SurviveScenes();
    // Wired once for a spawned popup, not at each opening.
    for (Ref<Button> button : {_instance->continueButton, _instance->backdropButton})
      WhenClicked(button, *_instance, &RarityUnlockPopup::Close);
  }
  _instance->Open(item, std::move(onClose), title);
  return true;
}

void RarityUnlockPopup::Open(const CosmeticInfo& item, Closed onClose, Title title) {
  _onClose = std::move(onClose);
  // An item without a rarity takes the colours and the motion of Common. Its badge stays hidden
  // all the same, because ShowBadge asks the item and not _rarity.
  _rarity = item.Rarity.value_or(CosmeticRarity::Common);
  SetActive(this, true);
  _isOpen = true;
  _t = 0;
  ShowPicture(item);
  ShowTexts(item, title);
  ShowBadge(item);
  if (fx) fx->Play(_rarity, card);
  // Sets the pose for time 0 right away; otherwise the card could be drawn once as the last
  // opening left it.
  MoveCard();
}

void RarityUnlockPopup::ShowPicture(const CosmeticInfo& item) {
  bool moves = item.Skeleton && cardSkeleton;
  if (cardImage) {
    // The still picture is set even if a skeleton takes its place, but shown only without one. The
    // splash goes before the icon, and with neither the image is hidden.
    cardImage->sprite = item.Splash ? item.Splash : item.Icon;
    cardImage->keepsAspect = true;
    SetActive(cardImage, cardImage->sprite && !moves);
    AnimatedSplash::Refresh(cardImage);
  }
  // A ShowSkeleton of an earlier opening may still be waiting for its frame and would then fit and
  // announce the wrong figure. This has to come before the new one starts.
  StopSequences();
  SetActive(cardSkeleton, moves);
  if (moves) Start(ShowSkeleton(item.Skeleton, item.SkeletonAnimation.empty() ? "idle" : item.SkeletonAnimation));
}

// The presence of a title is what marks a preview: it replaces the headline and gives the button
// the text for closing instead of the one for claiming. An empty title counts too.
void RarityUnlockPopup::ShowTexts(const CosmeticInfo& item, Title title) {
  SetText(typeText, base::Upper(item.TypeLabel));
  SetText(nameText, base::Upper(item.Name));
  Overwrite(titleText, title ? std::string(*title) : Loc::TOr("rarity.unlocked", "DÉBLOQUÉ !"));
  bool isCommon = _rarity == CosmeticRarity::Common;
  SetColor(titleText, isCommon ? Color{0.94f, 0.81f, 0.48f} : CosmeticRarityInfo::Highlight(_rarity));
  if (continueButton)
    Overwrite(continueButton->object().InChildren<Text>(Inactive::Include),
              title ? Loc::TOr("rarity.close", "FERMER") : Loc::TOr("levelup.claim", "CONTINUER"));
}

void RarityUnlockPopup::ShowBadge(const CosmeticInfo& item) {
  SetActive(badgeSlot, item.Rarity.has_value());
  if (!badgeSlot || !item.Rarity) return;
  // Looks among inactive objects as well, so that a badge from an earlier opening is used again
  // before a new one is made.
  Ref<RarityBadge> badge = badgeSlot->InChildren<RarityBadge>(Inactive::Include);
  if (!badge) badge = RarityBadge::Create(badgeSlot, _rarity, BadgeSize::Large);
  if (badge) badge->Set(_rarity, RarityBadge::WordsFor(item.TypeLabel, _rarity), BadgeSize::Large);
  RarityBadge::Align(badge, badgeSlot, Align::Center);
}

// Both parameters are values because the coroutine goes on after its caller has returned;
// references into the item could dangle after the wait.
Sequence RarityUnlockPopup::ShowSkeleton(Ref<SkeletonAsset> skeleton, std::string animation) {
  SetSkeletonData(cardSkeleton, skeleton, animation);
  co_await NextFrame();
  // Checked again after the wait, since the graphic or its data may have gone in the meantime.
  if (!cardSkeleton || !cardSkeleton->skeleton) co_return;
  Transform& figure = cardSkeleton->transform();
  figure.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  figure.SetAnchoredPosition({});
  figure.SetLocalScale(1);
  // A size of 1 or less is no usable measure: dividing by it would blow the figure up.
  if (cardSkeleton->FitRectangle() && figure.Size().x > 1 && figure.Size().y > 1) {
    Vec2 room = cardSkeleton->object().Parent()->transform().Size() * 0.86f;
    // The smaller ratio lets the whole figure fit. In a parent of 500 by 500 the room is 430 by
    // 430, and a figure of 860 by 1000 gets min(0.5, 0.43) = 0.43.
    float scale = std::min(room.x / figure.Size().x, room.y / figure.Size().y);
    figure.SetLocalScale(scale);
    // Brings the middle of the figure to the anchor. The centre is measured before scaling, hence
    // the factor: a centre at (0, 500) with scale 0.43 gives (0, -215).
    figure.SetAnchoredPosition(-figure.Rect().Center() * scale);
  }
  OnSkeletonShown().Raise(*cardSkeleton, animation);
}

base::Event<SkeletonGraphic&, const std::string&>& RarityUnlockPopup::OnSkeletonShown() {
  // Made at first use and never deleted, so it can still be reached while other statics are
  // destroyed at exit.
  static auto& shown = *new base::Event<SkeletonGraphic&, const std::string&>;
  return shown;
}

void RarityUnlockPopup::Frame() {
  if (!_isOpen) return;
  _t += static_cast<float>(Time().realDelta);
  MoveCard();
}

void RarityUnlockPopup::MoveCard() {
  SetAlpha(group, Ease::K(_t, 0, 0.18f));
  if (!card) return;
  float scale = base::Lerp(0.6f, 1.f, Ease::OutBack(Ease::K(_t, 0, 0.35f), 1.70158f));
  float turn = _rarity == CosmeticRarity::Legendary ? Ease::K(_t, 0, 0.9f) : 0;
  // The cosine squeezes the width alone, which looks like a turn about the upright axis. For
  // Legendary turn runs from 0 to 1 in 0.9 seconds: halfway the cosine is -1 and the card is
  // mirrored, at the end it is 1 again. Other rarities keep turn 0 and so a cosine of 1.
  card->transform().SetLocalScale({scale * std::cos(2 * std::numbers::pi_v<float> * turn), scale, 1});
  // The first child floats rather than the card itself, one swing in about 2.6 seconds (2π / 2.4).
  SetPosition(card->Child(0), {0, std::sin(2.4f * _t) * (_rarity == CosmeticRarity::Common ? 4.f : 7.f)});
}

void RarityUnlockPopup::Close() {
  // Lets only the first call of an opening through, so a second tap can't call back twice.
  if (!std::exchange(_isOpen, false)) return;
  if (fx) fx->Stop();
  SetActive(this, false);
  // Taken out before it runs, and last of all: the callback may show the next item at once, and
  // the new _onClose and _isOpen must not be wiped afterwards.
  if (Closed onClose = std::exchange(_onClose, {})) onClose();
}

}  // namespace ui
