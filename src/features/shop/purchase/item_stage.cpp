/*
 * Turns a purchase request into one visible form of the item: a rig, else a splash, else an icon.
 * Show stores the request and picks a ridoz for an emote, then RenderStage sets the parts and
 * starts SetUpRig, which waits a frame before it can fit the skeleton. From there either the
 * item's own animation plays or LoopEmote runs. A set _emoteRidoz means emote mode throughout, and
 * _emoteVisible is how LoopEmote tells DrawEmote when to draw the picture.
 */
#include "features/shop/purchase/item_stage.h"

#include "content/device/art.h"
#include "features/owned/showcase/cosmetic_showcase.h"
#include "features/parts.h"
#include "ui/loc/loc.h"
#include "ui/rig/animated_splash.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using content::RidozSO, engine::Inactive, engine::SkeletonGraphic;

// Either may be null, where the prefab lacks that skeleton.
struct Figures {
  SkeletonGraphic *body = nullptr, *emote = nullptr;
};

// Reads the prefab's prototype without making a copy. The first skeleton under the holder is the
// emote, the first elsewhere is the body, and later ones are ignored. Without a holder all count
// as body, so emote stays null.
Figures FiguresOf(const RidozSO& ridoz) {
  Ref<engine::Template> source = Load(ridoz.prefab);
  if (!source) return {};
  Object* holder = source->Prototype()->FindDeep("parentEmoteTransform");
  Figures figures;
  for (SkeletonGraphic* figure : source->Prototype()->AllInChildren<SkeletonGraphic>(Inactive::Include)) {
    SkeletonGraphic*& first = holder && figure->object().IsInside(*holder) ? figures.emote : figures.body;
    if (!first) first = figure;
  }
  return figures;
}

}  // namespace

void ItemStage::Created() {
  // Taken once, before FitRig moves the rig: each fit starts from this spot, so offsets don't add
  // up from item to item.
  _rigHome = PositionOf(rig);
  WhenClicked(replayButton, *this, [this] { RestartEmote(0); });
  if (emoteRig) WhileAlive(emoteRig->posed, [this](SkeletonGraphic& bubble) { DrawEmote(bubble); });
}

void ItemStage::Show(const PurchaseRequest& request) {
  _request = request;
  // Reads _request, so it has to follow the assignment.
  _emoteRidoz = FirstEmoteRidoz();
  RenderStage();
}

// Prefers the equipped ridoz and falls back to the first in the list. Null means no emote mode:
// another kind of item, an emote without an attachment name, a missing rig, or no ridoz to play
// it.
const RidozSO* ItemStage::FirstEmoteRidoz() const {
  bool isEmote = _request.kind == ShopKind::Emote && _request.emote && !_request.emote->attachmentName.empty();
  if (!isEmote || !rig || !emoteRig || _request.reraze.empty()) return nullptr;
  for (const RidozSO* ridoz : _request.reraze)
    if (ridoz->ridozId.Text() == _request.equippedRidozId) return ridoz;
  return _request.reraze.front();
}

void ItemStage::RenderStage() {
  // Comes first, so that the old loop can't go on with the new item's figures.
  StopEmote();
  if (_emoteRidoz) {
    // The ridoz takes the place of the request's own rig, so the choice below treats an emote like
    // any item with a skeleton.
    _request.rig = Load(_emoteRidoz->skeletonDataAsset);
    _request.rigAnimation = IdleAnim;
  }
  RenderChips();
  SetActive(emotePedestal, _emoteRidoz);
  SetActive(replayButton, _emoteRidoz);

  bool showsRig = _request.rig && rig, showsSplash = !showsRig && _request.splash && splash;
  SetColor(stageGlow, _request.glow);
  SetActive(splash, showsSplash);
  SetSprite(splash, showsSplash ? _request.splash : nullptr);
  ui::AnimatedSplash::Refresh(splash);
  SetActive(rig, showsRig);
  SetActive(rigShadow, showsRig && _request.kind != ShopKind::Boat);  // a boat lies in its own wave
  // A set-up still waiting for its frame would otherwise go on beside the new one.
  _setUp.Stop();
  if (showsRig) _setUp = Start(SetUpRig());
  SetActive(icon, !showsRig && !showsSplash && _request.icon);
  SetSprite(icon, _request.icon);
}

void ItemStage::RenderChips() {
  DestroyAll(_chips);
  // One ridoz alone leaves nothing to choose, so chips appear from two on.
  bool hasChoice = _emoteRidoz && ridozChips && ridozChipTemplate && _request.reraze.size() > 1;
  SetActive(ridozChips, hasChoice);
  if (!hasChoice) return;
  for (const RidozSO* ridoz : _request.reraze) {
    ShopRidozChipView& chip = *_chips.emplace_back(ShowCopy(ridozChipTemplate, ridozChips, ridoz->ridozId.Text()));
    std::string name = ridoz->LocalizedName();
    bool isEquipped = ridoz->ridozId.Text() == _request.equippedRidozId;
    ShowSprite(chip.portrait, Load(ridoz->portrait));
    SetText(chip.label, isEquipped ? ui::Loc::TOr("shop.purchase.ridoz_equipped", "{0} · équipé", name) : name);
    chip.SetSelected(ridoz == _emoteRidoz);
    WhenClicked(chip.button, chip, [this, ridoz] { Choose(ridoz); });
  }
}

void ItemStage::Choose(const RidozSO* ridoz) {
  // The chosen ridoz again just replays the emote at once; another one rebuilds the whole stage,
  // chips included, which moves the selection.
  if (std::exchange(_emoteRidoz, ridoz) == ridoz) RestartEmote(0);
  else RenderStage();
}

// --- the skeleton -----------------------------------------------------------------------------------

Sequence ItemStage::SetUpRig() {
  SetSkeletonData(rig, _request.rig, _request.rigAnimation.empty() ? IdleAnim : _request.rigAnimation);
  SetScale(rig, 0);  // its bounds are known once it has been posed
  co_await engine::NextFrame();
  // The rig may have gone during the wait.
  if (!rig || !rig->Pose()) co_return;
  FitRig();
  if (_emoteRidoz) SetUpEmote();
  else CosmeticShowcase::Play(rig, _request.rigAnimation, true);
}

// Scales the rig by its tighter side and centres it on its home. A ridoz of 400 by 600 in the 300
// by 300 box gives min(0.75, 0.5) = 0.5, before framing.scale.
void ItemStage::FitRig() {
  SetScale(rig, 1);
  SetPosition(rig, _rigHome);
  // A failed fit leaves the rig at full size in its home instead of at scale 0.
  if (!rig->FitRectangle()) return;
  Vec2 size = rig->transform().Size(), box = _emoteRidoz ? emoteRidozBox : rigBox;
  // Guards the divisions below against an empty or tiny rectangle.
  if (size.x <= 1 || size.y <= 1) return;
  PreviewFraming framing = _emoteRidoz ? PreviewFraming{} : PreviewFraming::For(rig->skeleton);
  float fit = std::min(box.x / size.x, box.y / size.y) * framing.scale;
  Vec2 offset = _emoteRidoz ? Vec2{0, -emoteRidozDrop} : box * framing.offset;
  SetScale(rig, fit);
  // Corrects for the pivot: with one at (0.5, 0), a height of 600 and a fit of 0.5, the rig moves
  // down by 150, which brings its middle to home plus offset.
  SetPosition(rig, _rigHome - size * (Vec2{0.5f, 0.5f} - rig->transform().Pivot()) * fit + offset);
  // Half the fitted height below the middle, less 12: for that same ridoz, 138 below it.
  SetPosition(rigShadow, _rigHome + offset - Vec2{0, size.y * fit / 2 - 12});
}

// --- the emote --------------------------------------------------------------------------------------

// The picture stands where the ridoz carries it beside the board.
void ItemStage::SetUpEmote() {
  constexpr float canvasUnits = 100;
  auto [body, emote] = FiguresOf(*_emoteRidoz);
  // The bubble then stays hidden, as StopEmote left it.
  if (!body || !emote || !emote->skeleton) return;
  SetActive(emoteRig, true);
  if (emoteRig->skeleton != emote->skeleton) SetSkeletonData(emoteRig, emote->skeleton, IdleAnim);
  // Measured in the body's own space, so where the prefab stands doesn't matter.
  emoteRig->transform().SetLocalPosition(body->transform().FromWorld(emote->transform().Position()).Flat() *
                                         canvasUnits);
  float bodyScale = std::abs(body->transform().Scale().x);
  // Relative to the body: -0.5 over 0.25 gives -2, stretched as (-2, 2), so a mirrored emote stays
  // mirrored but upright. A body scale near zero counts as 1.
  float scale = bodyScale <= 0.0001f ? 1 : emote->transform().Scale().x / bodyScale;
  SetStretch(emoteRig, {scale, std::abs(scale)});
  RestartEmote(0.5f);
}

// Runs whenever the bubble has been posed. The first slot that has the emote's attachment gets it
// and all others are emptied; outside the visible phase every slot is. index keeps step with the
// slots until the match.
void ItemStage::DrawEmote(SkeletonGraphic& bubble) const {
  engine::Skeleton& pose = *bubble.Pose();
  bool isDue = _emoteVisible && _request.emote;
  for (int index = 0; engine::Slot & slot : pose.Slots()) {
    slot.attachment = isDue ? pose.FindAttachment(index++, _request.emote->attachmentName) : nullptr;
    if (slot.attachment) isDue = false;
  }
}

void ItemStage::RestartEmote(float delay) {
  if (_emoteRidoz) _emoteLoop.Restart(*this, LoopEmote(delay));
}

// Runs until stopped or restarted; a round takes 0.35 + 2 + 1.6 = 3.95 seconds. The sound plays
// once per start, not in each round.
Sequence ItemStage::LoopEmote(float delay) {
  PlayOnBoth(IdleAnim, true);
  // A restart may cut off a round while the picture is showing.
  _emoteVisible = false;
  if (delay > 0) co_await engine::RealSeconds(delay);
  ui::SoundManager::Instance().PlaySound(_request.emote->sound);
  for (;;) {
    PlayOnBoth(EmoteAnim, false);
    co_await engine::RealSeconds(EmoteDelay);
    _emoteVisible = true;
    co_await engine::RealSeconds(EmoteDuration);
    _emoteVisible = false;
    PlayOnBoth(IdleAnim, true);
    co_await engine::RealSeconds(EmotePause);
  }
}

void ItemStage::PlayOnBoth(std::string_view animation, bool loops) {
  // A figure without this animation keeps the one it has.
  for (Ref<SkeletonGraphic> figure : {rig, emoteRig})
    if (figure && figure->Pose() && figure->Pose()->Data().FindAnimation(animation)) Play(figure, animation, loops);
}

void ItemStage::StopEmote() {
  _emoteLoop.Stop();
  // Stopping the loop midway would leave this set.
  _emoteVisible = false;
  SetActive(emoteRig, false);
}

}  // namespace features
