// The champion collection, as other screens open it.
#include "app/benches/pages.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/collection/champion_collection_panel.h"
#include "features/owned/showcase/king_splash_viewer.h"
#include "features/voices/window/voice_window_panel.h"

namespace app {
namespace {

using features::ChampionCollectionPanel, features::KingSplashViewer;

void ShowKings(engine::Part host) {
  std::vector<KingSplashViewer::Item> items;
  const content::PawnSO& king = *content::Get().pawns.kingPawn.Get();
  // The fifth field is true for the first four skins: the size is read before the item goes in, so
  // it runs from 0 to 3 for them.
  for (const content::SkinSO& skin : king.skinAssets)
    items.push_back({skin.skinId.String(), content::Load(skin.splashArt), content::Load(skin.portraitBronze),
                     skin.rarity, items.size() < 4, skin.collectionBackLight});
  KingSplashViewer::Open(host, engine::Load<engine::Template>(KingSplashViewer::ResourcePath), items, "roiPrimordial",
                         {});
}

// The champion has to be opened first, because the voice window is given the pawn that the panel
// then has selected.
void ShowVoices(ChampionCollectionPanel& panel, base::Name champion) {
  panel.OpenForChampion(champion);
  features::VoiceWindowPanel::Open(panel.SelectedPawn());
}

// Waits until the menu has brought up the collection panel, then leads it to what the text asks
// for.
struct Guide : engine::Component {
  engine::Sequence Show(std::string of) {
    co_await engine::Until([this] { return world().Find<ChampionCollectionPanel>(); });
    ChampionCollectionPanel& panel = *world().Find<ChampionCollectionPanel>();
    std::vector<std::string_view> words = base::Split(of, " ");
    // Makes sure that there are two words, the second empty if none was given: "jeel" becomes
    // "jeel" and "". The words point into the sequence's own copy of the text, which lives as long
    // as the sequence.
    words.resize(2);
    if (of == "kings") ShowKings(panel);
    else if (of == "throne") panel.OpenForThroneSlot(2);
    else if (words[0] == "voices") ShowVoices(panel, words[1]);
    else panel.OpenForChampion(words[0], words[1]);
  }
};

}  // namespace

void ShowCollection(engine::World& world, const std::string& of) {
  ShowMenu(world, std::string(ChampionCollectionPanel::PageName));
  engine::Object& object = world.Create("Guide");
  // Keeps the guide and its waiting sequence if the scene changes before the panel is there.
  object.SurviveScenes();
  Guide& guide = object.Add<Guide>();
  guide.Start(guide.Show(of));
}

}  // namespace app
