/*
 * Registers with the engine the views for identity, the two kinds of layered layouts and the two
 * records that hold the looks of screens. RegisterLayouts serves borders and plates alike, since
 * they differ only in types, name and folder.
 */
#include "ui/identity/identity_setup.h"

#include "ui/identity/plate_composite.h"
#include "ui/identity/rarity_badge.h"
#include "ui/identity/rarity_icon.h"
#include "ui/identity/rarity_unlock_popup.h"
#include "ui/identity/reward_icon.h"
#include "ui/identity/styled_name.h"

namespace ui {
namespace {

template <class Layout, class File>
void RegisterLayouts(std::string name, std::string folder) {
  // Only the File part of a Layout is filled from the json, so Layout has to derive from File or
  // be the same type.
  auto read = [](engine::Asset& asset, const std::string& path) {
    File& file = static_cast<Layout&>(asset);
    return engine::ReadRecord(base::typeOf<File>, &file, path);
  };
  engine::RegisterAssets<Layout>(
      {name, {".json"}, [](const std::string&) { return std::make_unique<Layout>(); }, read, folder});
}

}  // namespace

void RegisterIdentity() {
  engine::Register<AvatarBorderView, AvatarView, PlateComposite, PlateFilm, PlateMotion, PlateView, RarityBadge,
                   RarityIcon, RarityRevealFx, RarityUnlockPopup, RevealParticles, RewardIcon, StyledName>();
  RegisterLayouts<BorderLayout, content::LayerFile>("border layout", "AvatarBorders");
  RegisterLayouts<PlateLayout, content::PlateFile>("plate layout", "Plates");
  engine::RegisterRecords<RarityScreenSO>("look of rarities", "");
  engine::RegisterRecords<RewardScreenSO>("look of rewards", "");
}

}  // namespace ui
