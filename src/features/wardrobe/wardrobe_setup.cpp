/*
 * Connects the wardrobe to engine and menu. `RegisterWardrobe` registers the component types of
 * the picker, the wardrobe and the carousel, and hands the menu the functions that open them, so
 * that the menu goes through its own tables and a hook. `TrackNewAvatars` is a separate, later
 * step.
 */
#include "features/features_setup.h"

#include "features/wardrobe/cards/wardrobe_panel.h"
#include "features/wardrobe/carousel/carousel_card.h"
#include "features/wardrobe/carousel/cosmetic_carousel_popup.h"
#include "features/wardrobe/carousel/emote_wheel_editor.h"
#include "features/wardrobe/open_wardrobe.h"
#include "features/wardrobe/picker/avatar_picker_panel.h"
#include "features/wardrobe/picker/new_avatar_tracker.h"
#include "features/wardrobe/picker/rarity_stage.h"
#include "features/wardrobe/ridoz_selection_panel.h"
#include "menu/lobby/surroundings.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"

namespace features {

void RegisterWardrobe() {
  using engine::Register, menu::Destination, menu::Destinations;
  Register<AvatarHowRowView, AvatarPickerView, AvatarTileView, PickerButtonView, RarityStage>();
  Destinations::Fill(Destination::AvatarPicker, {.open = &AvatarPickerPanel::TryShow,
                                                 .isOpen = &AvatarPickerPanel::IsOpenNow,
                                                 .close = &AvatarPickerPanel::Hide});

  Register<WardrobeAutoSlotView, WardrobeCardView, WardrobeChipView, WardrobePerspective, WardrobePillView,
           WardrobeSlotView, WardrobeThumbView, WardrobeView>();
  engine::RegisterRecords<WardrobeScreenSO>("the wardrobe", "");
  Register<RidozSelectionPanel, SelectionCardView>();
  // `open` takes no argument, so the lambda fixes the type to Ridoz. The plain panel is given as
  // `older`.
  Destinations::Fill(Destination::RidozSelection, {.open = [] { return WardrobePanel::TryOpen(CosmeticType::Ridoz); },
                                                   .older = &RidozSelectionPanel::TryShow});

  Register<CarouselBuyButtons, CarouselSlot, CosmeticCardUI, CosmeticCarouselPopup, EmoteWheelEditor,
           EmoteWheelPreview>();
  menu::MenuSlots::Add(menu::MenuSlot::Popup, "wardrobe/carousel/popup");
  // The lobby's hook takes just a type; the lambda fits `OpenWardrobe` to it and drops any result.
  menu::LobbySurroundings::openWardrobe = [](CosmeticType type) { OpenWardrobe(type); };
}

// Called for its effect alone, the reference being dropped. The tracker's `Frame` calls `Ensure`
// from then on.
void TrackNewAvatars() { NewAvatarTracker::Instance(); }

}  // namespace features
