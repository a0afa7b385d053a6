/*
 * Walks the catalogues of borders, name styles and plates, then the settings of rewards, and
 * gathers a line for what an item needs but lacks. Each check gets a Needs, which ties the item's
 * name to the one list of faults that all checks share, and tries to load the art that the item
 * refers to. A fault does not end the run, so a single pass reports on all items.
 */
#include "ui/linters.h"

#include "content/catalogues.h"
#include "content/cosmetics/identity_catalogue.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/identity/name/name_capital.h"
#include "ui/identity/name/name_particles.h"
#include "ui/identity/plate_art.h"
#include "ui/identity/rarity_screen.h"
#include "ui/identity/reward_screen.h"

namespace ui {
namespace {

using namespace content;
using engine::Font, engine::Ref, engine::Sprite;

// What one item has to have.
struct Needs {
  std::string item;
  // The list belongs to LintIdentity, and a Needs must not outlive it. Being a reference, it can
  // grow even through the const methods.
  std::vector<std::string>& faults;

  void Complain(const std::string& problem) const { faults.push_back(item + ": " + problem); }

  // After a complaint the empty result goes back to the caller, which looks inside only what was
  // found. A missing layout thus gives one fault and not one for each of its layers.
  template <class T>
  Ref<T> Asset(const std::string& path) const {
    Ref<T> found = engine::Load<T>(path);
    if (!found) Complain("there is no \"" + path + "\"");
    return found;
  }

  // Builds the picture's path and looks up the move just as Layers::Read does, so the two have to
  // change together. Children are searched at any depth with the same folder.
  void Layers(const std::vector<LayerItem>& items, const std::string& folder) const {
    for (const LayerItem& layer : items) {
      if (layer.t == "img") Asset<Sprite>(folder + "/" + layer.file);
      if (layer.anim && !FindLayerMove(layer.anim->type)) Complain("there is no move \"" + layer.anim->type + "\"");
      Layers(layer.children, folder);
    }
  }
};

void CheckBorder(const Needs& needs, const std::string& kind) {
  std::string path = "AvatarBorders/" + kind;
  needs.Asset<Sprite>(path + "/thumb");
  // A border's layout lies beside its folder and a plate's inside it: for a kind "x" these are
  // "AvatarBorders/x" and "Plates/x/x".
  if (auto layout = needs.Asset<BorderLayout>(path)) needs.Layers(layout->tree, path);
}

void CheckPlate(const Needs& needs, const std::string& kind) {
  std::string folder = "Plates/" + kind;
  for (const char* picture : {"/thumb", "/plate"}) needs.Asset<Sprite>(folder + picture);
  if (auto layout = needs.Asset<PlateLayout>(folder + "/" + kind)) needs.Layers(layout->tree, folder);
}

void CheckNameStyle(const Needs& needs, const std::string& kind) {
  const NameStyleDef* style = NameStyleData::Get(kind);
  if (!style) return needs.Complain("it has no look");
  // Neither fonts nor sprites are asked of a classic style.
  if (style->Classic) return;
  for (std::string_view font : {style->Font, style->CapFontResolved()})
    needs.Asset<Font>("NameStyles/Fonts/" + std::string(font));
  auto sprite = [&](std::string_view name) {
    // An empty name means that the style goes without this picture, which is no fault.
    if (!name.empty()) needs.Asset<Sprite>("NameStyles/Sprites/" + std::string(name));
  };
  std::ranges::for_each(NameCapital::SpritesOf(*style), sprite);
  sprite(NameParticles::SpriteOf(style->Fx));
  if (style->Comet) sprite(NameParticles::CometSprite);
  for (const auto* side : {&style->Left, &style->Right})
    for (const NsOrnament& ornament : *side) {
      sprite(ornament.Sprite);
      sprite(ornament.Overlay);
    }
}

void CheckRewards(const Needs& needs) {
  if (!Get().avatars.Contains(Get().avatars.fallbackAvatarId))
    needs.Complain("the first avatar of players is not listed");
  needs.Asset<RarityScreenSO>(std::string(RarityScreenSO::ResourcePath));
  Ref<RewardScreenSO> rewards = needs.Asset<RewardScreenSO>(std::string(RewardScreenSO::ResourcePath));
  if (!rewards) return;
  for (const ChestArt& chest : rewards->chests)
    if (!chest.sprite) needs.Complain("the chest \"" + chest.chestId + "\" has no picture");
}

}  // namespace

std::vector<std::string> LintIdentity() {
  std::vector<std::string> faults;
  // The first pair sets the type for the other two, so all checks must share one signature. The id
  // names the item in a fault, while the kind leads to its files.
  for (auto [catalogue, check] : {std::pair(&AvatarBorderCatalog(), &CheckBorder),
                                  {&NameStyleCatalog(), &CheckNameStyle},
                                  {&PlateCatalog(), &CheckPlate}})
    for (const IdentityItem& item : catalogue->All) check({item.Id, faults}, item.Kind);
  CheckRewards({"rewards", faults});
  return faults;
}

}  // namespace ui
