#include "features/collection/collection_setup.h"

#include "features/collection/actions/action_area.h"
#include "features/collection/champion_collection_panel.h"
#include "features/collection/list/champion_cards.h"
#include "features/collection/list/list_drawer.h"
#include "features/collection/navigation/champion_nav.h"
#include "features/collection/navigation/phone_columns.h"
#include "features/collection/preview/preview_window.h"
#include "features/collection/sheet/champion_sheet.h"
#include "features/collection/sheet/lore_popup.h"
#include "features/collection/showcase/king_splash_viewer.h"
#include "features/collection/skins/skin_carousel.h"
#include "features/collection/skins/splash_stage.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"

namespace features {

void RegisterCollection() {
  using engine::Register;
  Register<ChampionCollectionPanel, ChampionNeighborButtonView, CollectionChampionNav, CollectionPhoneColumns, SwipeZone,
           ui::ProfileCardSplashFrame>();
  Register<CollectionCard, CollectionCards, CollectionDrawer>();
  Register<CollectionActions, CollectionBuyButtons, CollectionSkinPortrait, CollectionSplash, SkinCarousel>();
  Register<CollectionSheet, CollectionSpells, CollectionStatHover, CollectionStats, InlineTooltip, LorePopupView>();
  Register<PreviewCaseChip, PreviewLegend, SpellPreviewController, SpellPreviewWindow>();
  Register<KingSplashThumb, KingSplashViewer>();

  menu::MenuSlots::Add(menu::MenuSlot::Page, "collection/page");
  menu::Destinations::Fill(menu::Destination::Collection, {.open = [] { return ChampionCollectionPanel::Open() != nullptr; }});
}

}  // namespace features
