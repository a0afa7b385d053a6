/*
 * Makes the collection known to the engine and the menu: it registers the component types of the
 * page, its list, sheet, skins and spell preview, then adds the page to the menu and fills the
 * destination that opens it.
 */
#include "features/collection/action_area.h"
#include "features/collection/champion_collection_panel.h"
#include "features/collection/champion_list.h"
#include "features/collection/champion_sheet.h"
#include "features/collection/navigation/champion_nav.h"
#include "features/collection/navigation/phone_columns.h"
#include "features/collection/preview/preview_window.h"
#include "features/collection/skin_carousel.h"
#include "features/features_setup.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"

namespace features {
namespace {

// The panel pointer becomes a bool: false means that no page could be opened.
bool OpenCollection() { return ChampionCollectionPanel::Open(); }

}  // namespace

void RegisterCollection() {
  using engine::Register;
  Register<ChampionCollectionPanel, ChampionNeighborButtonView, CollectionChampionNav, CollectionPhoneColumns,
           SwipeZone, ui::ProfileCardSplashFrame>();
  Register<CollectionCard, CollectionCards, CollectionDrawer>();
  Register<CollectionActions, CollectionBuyButtons, CollectionSkinPortrait, CollectionSplash, SkinCarousel>();
  Register<CollectionSheet, CollectionSpells, CollectionStatHover, CollectionStats, InlineTooltip, LorePopupView>();
  Register<PreviewCaseChip, PreviewLegend, SpellPreviewController, SpellPreviewWindow>();

  // The slot brings in the page itself, while the destination below supplies the way to open it.
  menu::MenuSlots::Add(menu::MenuSlot::Page, "collection/page");
  menu::Destinations::Fill(menu::Destination::Collection, {.open = &OpenCollection});
}

}  // namespace features
