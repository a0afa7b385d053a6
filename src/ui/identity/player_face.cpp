/*
 * Fills in a player's face: an upper-case initial on a disc or, once the portrait has a sprite,
 * that portrait in its border. Border and name style ids are resolved through the network
 * manager's ownership data before they are applied.
 */
#include "ui/identity/player_face.h"

#include "base/text.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/identity/styled_name.h"

namespace ui {

static const net::Ownership& Known() { return net::NetworkManager::Instance().ownership; }

void PlayerFace::ShowInitial(std::string_view username) {
  // A name of spaces alone gives "?". The cut below is by characters rather than bytes, so a first
  // letter of several bytes stays whole.
  std::string_view name = base::Trim(username);
  SetText(initial, name.empty() ? "?" : base::Upper(base::FromCharacters(base::Characters(name).substr(0, 1))));
}

bool PlayerFace::ShowPortrait(const std::string& avatarId, const std::string& borderId, float scale, bool isAnimated) {
  AvatarImageUtil::ApplyRound(portrait, avatarId);
  // Leaving before the disc, initial and ring are hidden keeps them on show.
  if (!portrait || !portrait->sprite) return false;
  for (engine::Part plain : {engine::Part(circle), engine::Part(initial), engine::Part(ring)}) SetActive(plain, false);

  engine::Object* mask = portrait->object().Parent();
  if (mask->Name() == AvatarImageUtil::MaskName) {
    mask->SetActive(true);
    SetScale(mask, scale);
  }
  AvatarBorderView::AttachAround(portrait, Known().ResolveBorderId(borderId), isAnimated);
  return true;
}

void StyleName(engine::Ref<engine::Text> name, const std::string& nameStyleId, bool isAnimated) {
  StyledName::Apply(name, Known().ResolveNameStyleId(nameStyleId), isAnimated);
}

}  // namespace ui
