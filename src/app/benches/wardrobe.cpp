/*
 * Opens one of the wardrobe's windows over the main menu, for a player who owns a few things.
 * ShowWardrobe signs in, grants the items, leaves a Valet waiting and loads the menu; the Valet
 * then opens the window that the string names.
 */
#include "app/benches/pages.h"

#include "app/stand_in/stand_in.h"
#include "features/wardrobe/cards/wardrobe_panel.h"
#include "features/wardrobe/picker/avatar_picker_panel.h"
#include "features/wardrobe/ridoz_selection_panel.h"

namespace app {
namespace {

using features::CosmeticType, features::WardrobePanel;

struct Valet : engine::Component {
  // Waits for the menu's navigator and one more frame before opening anything. A word that isn't
  // known, or none, opens the king skins.
  engine::Sequence Show(std::string of) {
    co_await engine::Until([] { return menu::MenuNavigator::Instance(); });
    co_await engine::NextFrame();
    if (of == "identity") features::AvatarPickerPanel::TryShow();
    else if (of == "plain") features::RidozSelectionPanel::TryShow();
    else if (of == "ridoz") WardrobePanel::TryOpen(CosmeticType::Ridoz);
    else if (of == "boat") WardrobePanel::TryOpen(CosmeticType::Boat);
    else if (of == "emotes") WardrobePanel::TryOpen(CosmeticType::Emote);
    else WardrobePanel::TryOpen(CosmeticType::KingSkin);
  }
};

}  // namespace

void ShowWardrobe(engine::World& world, const std::string& of) {
  StandIn& standIn = StandIn::SignedIn(world);
  // Granted and settled before the menu loads, so the windows find the items already owned.
  for (std::string item :
       {"avatar_3", "border_jade", "name_dragon", "plate_galaxie", "roiFantome", "gardiow", "10", "12"})
    standIn.Command("grant Ann item " + item);
  standIn.Settle();
  engine::Object& object = world.Create("Valet");
  object.SurviveScenes();
  Valet& valet = object.Add<Valet>();
  valet.Start(valet.Show(of));
  engine::LoadScene("MainMenu");
}

}  // namespace app
