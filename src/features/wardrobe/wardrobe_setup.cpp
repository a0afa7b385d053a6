#include "features/wardrobe/wardrobe_setup.h"

#include "features/wardrobe/picker/avatar_picker_panel.h"
#include "features/wardrobe/picker/new_avatar_tracker.h"
#include "features/wardrobe/picker/preview_stage.h"
#include "menu/shell/destinations.h"

namespace features {

void RegisterWardrobe() {
  using engine::Register, menu::Destination, menu::Destinations;
  Register<AvatarHowRowView, AvatarPickerView, AvatarTileView, PickerButtonView, PreviewStage>();
  Destinations::Fill(Destination::AvatarPicker, {.open = &AvatarPickerPanel::TryShow});
}

void TrackNewAvatars() { NewAvatarTracker::Instance(); }

}  // namespace features
