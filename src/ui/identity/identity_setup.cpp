#include "ui/identity/identity_setup.h"

#include "ui/identity/plate_composite.h"
#include "ui/identity/rarity_badge.h"
#include "ui/identity/rarity_icon.h"
#include "ui/identity/reward_icon.h"
#include "ui/identity/styled_name.h"

namespace ui {

void RegisterIdentity() {
  engine::Register<AvatarBorderView, AvatarView, PlateComposite, PlateMotion, PlateView, RarityBadge, RarityIcon,
                   RewardIcon, StyledName>();
  engine::RegisterRecords<BorderLayout>("border layout", "AvatarBorders");
  engine::RegisterRecords<PlateLayout>("plate layout", "Plates");
  engine::RegisterRecords<RarityScreenSO>("look of rarities", "");
  engine::RegisterRecords<RewardScreenSO>("look of rewards", "");
}

}  // namespace ui
