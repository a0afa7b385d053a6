#pragma once
// Any item as a small tile, framed by its rarity:
//
//   <reward-icon id="prize" size="96 96"/>          prize->Show(CosmeticIconResolver::Resolve(itemId));

#include "engine/ui/panel.h"
#include "engine/ui/picture.h"
#include "ui/identity/cosmetic_icon_resolver.h"

namespace ui {

struct RewardIcon : engine::Component {
  static constexpr bool needsRectangle = true;
  engine::Ref<engine::Panel> frame;
  engine::Ref<engine::Picture> picture;
  engine::Ref<engine::Object> unknown;  // in place of a missing picture
  std::string itemId;                   // to begin with
  float gemSize = 26;
  FIELDS(RewardIcon, frame, picture, unknown, itemId, gemSize)

  void Show(const CosmeticInfo& item);
  void Created() override;
};

}  // namespace ui
