/*
 * Fills one side of the versus band from a PlayerInfo, then poses it at any moment of the
 * animation. Fill turns the ids into ones the player may show, writes the texts, tries to build
 * the player's own plate around the avatar, and notes where the root rests. Draw keeps no time of
 * its own: it is given offset, alpha and progress, and works from that rest. Whether _plateView
 * exists decides which plate is animated, so Fill has to come before Draw.
 */
#include "match/versus/versus_block.h"

#include "engine/ui/canvas.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/identity/plate_view.h"
#include "ui/identity/styled_name.h"

namespace match {
namespace {

using engine::SetPosition, engine::Text, ui::PlateView;

constexpr std::string_view plainNameStyle = "name_classique", plainPlate = "plate_nuit";
constexpr Vec2 shadowShift{0, -5};

// As the server knows its ids.
PlayerInfo Resolved(PlayerInfo info) {
  const net::NetworkManager& network = net::NetworkManager::Instance();
  info.nameStyleId = network.ownership.ResolveNameStyleId(info.nameStyleId);
  info.plateId = network.ownership.ResolvePlateId(info.plateId);
  info.borderId = network.ownership.ResolveBorderId(info.borderId);
  // Name style and plate have a plain fallback; a border id may stay empty.
  if (info.nameStyleId.empty()) info.nameStyleId = plainNameStyle;
  if (info.plateId.empty()) info.plateId = plainPlate;
  return info;
}

}  // namespace

// The order counts: MakePlate moves the texts that FillTexts has placed. The rest is read from the
// root at the end, and Draw adds its offset to it, so the root must stand at its resting place
// when this is called.
void VersusBlock::Fill(const PlayerInfo& info) {
  PlayerInfo worn = Resolved(info);
  FillTexts(worn);
  MakePlate(worn);
  StyleName(worn.nameStyleId);
  if (avatar) {
    avatar->sprite = worn.avatar;
    avatar->SetEnabled(static_cast<bool>(worn.avatar));
    if (worn.avatar) ui::AvatarBorderView::AttachAround(avatar, worn.borderId, true);
  }
  if (root) _rest = root->transform().AnchoredPosition();
}

void VersusBlock::FillTexts(const PlayerInfo& info) const {
  engine::SetText(nameText, info.name);
  engine::SetText(nameShadow, info.name);
  engine::SetText(subText, info.sub);
  engine::SetActive(subText, !info.sub.empty());
  if (!nameText) return;
  // Without a line below it, the name moves to the middle height. This placing is for the plain
  // plate; MakePlate lays the texts out again if it succeeds.
  if (info.sub.empty()) SetPosition(nameText, {nameText->transform().AnchoredPosition().x, 0});
  SetPosition(nameShadow, nameText->transform().AnchoredPosition() + shadowShift);
}

// So large, and so placed, that its hole lies on the avatar.
void VersusBlock::MakePlate(const PlayerInfo& info) {
  if (!plate || !avatar) return;
  _plateView = PlateView::Create(plate->Parent(), info.plateId, info.red, true);
  if (!_plateView) return;
  // Taking over the plain plate's sibling index keeps the drawing order, so what lay above the old
  // plate lies above the new one.
  _plateView->object().SetSiblingIndex(plate->SiblingIndex());
  plate->SetActive(false);
  base::Rect face = avatar->transform().Rect();
  float scale = std::max(face.width, face.height) / PlateView::AvatarDiameter;
  engine::SetScale(_plateView, scale);
  // The hole's distance from the plate's origin grows with the plate, so it is scaled before it is
  // taken off the avatar's centre.
  _plateView->transform().SetLocalPosition(engine::LocalToLocal(avatar, face.Center(), plate->Parent()) -
                                           PlateView::BlockToAnchored(_plateView->AvatarCenterLocal()) * scale);

  base::Rect nameArea = info.sub.empty() ? _plateView->NameRectSoloLocal() : _plateView->NameRectLocal();
  PlaceInPlate(nameText, nameArea);
  PlaceInPlate(nameShadow, nameArea, shadowShift);
  PlaceInPlate(subText, _plateView->SubRectLocal());
}

void VersusBlock::PlaceInPlate(Ref<Text> text, base::Rect area, Vec2 shift) const {
  Object* parent = text ? text->object().Parent() : nullptr;
  if (!parent || !parent->transform().IsRectangle()) return;
  // Both corners go through the plate's scale into the parent's space. Since y may turn over on
  // the way, size and upper left corner come from abs, min and max: (10, 40) and (110, 10) give
  // 100 by 30 at (10, 40).
  Vec2 a = engine::LocalToLocal(_plateView, PlateView::BlockToAnchored(area.Min()), parent);
  Vec2 b = engine::LocalToLocal(_plateView, PlateView::BlockToAnchored(area.Min() + area.Size()), parent);
  engine::Transform& place = text->transform();
  place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  place.SetPivot({0, 1});
  place.SetLocalScale(1);
  place.SetSize({std::abs(b.x - a.x), std::abs(b.y - a.y)});
  // Anchors sit at the parent's centre, so that centre is subtracted from the corner.
  place.SetAnchoredPosition(Vec2{std::min(a.x, b.x), std::max(a.y, b.y)} - parent->transform().Rect().Center() + shift);
}

// Long names shrink. Every style but the plain one brings a shadow of its own.
void VersusBlock::StyleName(const std::string& nameStyleId) const {
  engine::SetActive(nameShadow, nameStyleId == plainNameStyle);
  if (!nameText) return;
  // Once auto-size is on, maxSize holds the authored size, so a second call doesn't start from a
  // shrunken one.
  float largest = nameText->autoSize ? nameText->maxSize : nameText->size;
  for (Ref<Text> text : {nameText, nameShadow}) {
    if (!text) continue;
    text->autoSize = true;
    text->maxSize = largest;
    // A largest size of 40 may shrink to 14; one of 20 stops at 10, not 7.
    text->minSize = std::max(largest * 0.35f, 10.0f);
  }
  ui::StyledName::Apply(nameText, nameStyleId, true);
}

void VersusBlock::Draw(Vec2 offset, float alpha, float deploy, float shineProgress) const {
  SetPosition(root, _rest + offset);
  engine::SetAlpha(group, alpha);
  if (!_plateView) return DrawPlainPlate(deploy, shineProgress);
  _plateView->SetDeploy(deploy);
  _plateView->SetShine(shineProgress);
}

void VersusBlock::DrawPlainPlate(float deploy, float shineProgress) const {
  constexpr float beyond = 180;  // how far the shine runs past both ends
  if (!plate) return;
  plate->transform().SetLocalScale({0.15f + 0.85f * deploy, 1, 1});
  engine::SetAlpha(plateImage, deploy);
  // A plate 600 wide gives a way of 960: the shine runs from -480 to 480, which is 180 past each
  // end. It is hidden at exactly 0 and 1.
  float way = plate->transform().Size().x + 2 * beyond;
  SetPosition(shine, {(shineProgress - 0.5f) * way, 0});
  engine::SetActive(shine, shineProgress > 0 && shineProgress < 1);
}

}  // namespace match
