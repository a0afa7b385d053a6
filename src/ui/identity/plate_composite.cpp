/*
 * Puts a player's plate, avatar, name and sub line together in one block. Build replaces the block
 * under a root, fits its scale, and sets fonts and flags before it calls Show, which reads them.
 * Show sets the plate first, because the avatar's place and the width of the texts are taken from
 * it.
 */
#include "ui/identity/plate_composite.h"

#include "ui/identity/styled_name.h"

namespace ui {

using namespace engine;

Ref<PlateComposite> PlateComposite::Build(Part root, const PlayerLook& look, bool red, bool animated,
                                          Ref<Text> textTemplate) {
  if (!root) return nullptr;
  Destroy(root->Find("PlateComposite"));
  PlateComposite* block = Spawn<PlateComposite>("elements/identity_block", root);
  if (!block) return nullptr;
  Vec2 room = root->transform().Size(), wanted = PlateView::BlockSize * Vec2{1.25f, 1.6f};  // borders reach beyond it
  // A room of 600 x 480 against the wanted 1200 x 480 gives 0.5. A root with no real size yet gets
  // 0.5 as well.
  SetScale(block, room.x > 1 && room.y > 1 ? std::min(room.x / wanted.x, room.y / wanted.y) : 0.5f);
  for (Ref<Text> label : {block->nameText, block->subText})
    if (label && textTemplate && textTemplate->font) label->font = textTemplate->font;
  block->red = red;
  block->animated = animated;
  if (!IsPhone()) block->subScale = 1.5f;  // legible on a small block, too; phones have larger letters
  block->Show(look);
  return block;
}

void PlateComposite::Show(const PlayerLook& look) {
  if (plate) {
    plate->red = red;
    plate->animated = animated;
    plate->SetPlate(look.plateId);
  }
  if (avatar) {
    avatar->animated = animated;
    avatar->Show(look.avatarId, look.borderId);
    SetPosition(avatar, PlateView::BlockToAnchored(plate ? plate->AvatarCenterLocal() : PlateView::AvatarCenter));
  }
  PlaceText(nameText, look.sub.empty() ? PlateView::NameRectSolo : PlateView::NameRect);
  // Puts the label back at its plain place, so the upward shift below does not add up when Show is
  // called again.
  PlaceText(subText, PlateView::SubRect);
  if (subText) {  // grows upwards, away from the plate's lower edge
    SetScale(subText, subScale);
    // At height 40 and scale 1.5 it moves up by 20, just what it gains in height.
    SetPosition(subText,
                subText->transform().AnchoredPosition() + Vec2{0, subText->transform().Size().y * (subScale - 1)});
  }
  SetText(nameText, look.username);
  SetText(subText, look.sub);
  SetActive(subText, !look.sub.empty());
  StyledName::Apply(nameText, look.nameStyleId, animated);
}

void PlateComposite::PlaceText(Ref<Text> label, Rect area) {
  if (!label) return;
  // Clips before mirroring, since the limits for names are measured in the unmirrored block.
  area = PlateView::Mirror(red, plate ? plate->Clip(area) : area);
  SetPosition(label, PlateView::BlockToAnchored(area.Min()));
  SetSize(label, area.Size());
  label->align = red ? Align::Right : Align::Left;
}

void PlateComposite::Replay(float delay) {
  if (plate) plate->PlayDeploy(delay);
}

}  // namespace ui
