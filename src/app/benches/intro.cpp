/*
 * Shows the opening of a match, or one piece of it, between two made-up rivals. Usually a
 * component that survives the change of scene is created, the rivals are handed to the intro bench
 * and the scene "Game" is loaded. If a piece is asked for, a sequence on that component skips the
 * opening, waits for the match and then opens the emote wheel or a frozen band. The panel of a
 * found match needs no scene and is put on a canvas directly.
 */
#include "app/benches/pages.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/app/options.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "match/companions/intro_bench.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/intro/going_to_game_panel.h"
#include "match/intro/intro_sides.h"
#include "match/orchestration/game_manager.h"
#include "match/versus/intro_versus.h"

namespace app {
namespace {

using namespace match;

// Entries left out keep their defaults: the local player has no name style, so a plain name is
// seen beside a styled one.
IntroBenchConfig Rivals() {
  return {.local = {.name = "Maëlle",
                    .sub = "ELO 1520",
                    .kingSkinId = "princesseApprentie",
                    .boatId = "royal",
                    .ridozId = "classic",
                    .startEmoteId = "0",
                    .borderId = "border_laurier",
                    .plateId = "plate_givre"},
          .opponent = {.name = "Barbe-de-Fer",
                       .sub = "ELO 1484",
                       .kingSkinId = "roiPredator",
                       .boatId = "penichAsiat",
                       .ridozId = "rakiow",
                       .startEmoteId = "13",
                       .borderId = "border_braise",
                       .nameStyleId = "name_pirate",
                       .plateId = "plate_lave"}};
}

// Outlives the empty scene in which benches begin.
struct IntroPage : Component {
  // Clears what was set for the bench, so it doesn't outlast the page.
  void Destroyed() override { IntroBench::ResetStatics(); }

  // The common start of the sequences below. The state appears once the match has begun, and a
  // tenth of a second more gives the scene time to settle.
  Sequence SkipOpening() {
    IntroBench::IsSkipped = true;
    co_await engine::Until([] { return GameManager::Instance().CurrentState(); });
    co_await engine::Seconds(0.1);
  }

  // Full of emotes, whatever the player of this device has equipped.
  Sequence ShowWheel(bool hasCrown) {
    co_await SkipOpening();
    auto* mascots = world().Find<RidozManager>();
    // Has to be emptied before the wheel opens, so that it is built without a crown.
    if (!hasCrown) mascots->ridozEmotePanel->crownPrefabPath.clear();
    // Takes the first five emotes of the catalogue, or fewer if it has fewer, and points to them
    // without copying.
    std::vector<const content::EmoteSO*> emotes;
    for (const content::EmoteSO& emote : content::Get().emotes.allEmotes)
      if (emotes.size() < 5) emotes.push_back(&emote);
    Ref<Mascot> own = mascots->MascotOf(true);
    // Opens the wheel for the player's own seat first. The second call then fills it with the
    // chosen emotes, which the mascot plays when picked.
    mascots->OpenEmoteWheelForSeat(&own->object(), {});
    mascots->ridozEmotePanel->Show(emotes, [own](const content::EmoteSO& emote) { own->PlayEmote(emote, 2, true); });
  }

  // Holds the band at one point of its course, so a passing picture can be looked at.
  Sequence ShowBand(float progress) {
    co_await SkipOpening();
    IntroVersus::Show(intro::VersusInfo(true), intro::VersusInfo(false), 1)->Frozen = progress;
  }
};

// Needs no match: the panel gets its names, pictures and records straight from here.
void ShowFound(engine::World& world) {
  auto side = [](const IntroBenchSide& rival, net::PlayerStatsInfo stats) {
    // The skin is used unchecked, so the rivals' ids must be known to the king's pawn.
    const content::SkinSO* skin = content::Get().pawns.kingPawn->GetSkin(rival.kingSkinId);
    return GoingToGamePanel::Side{rival.name, content::Load(skin->splashArt), skin, std::move(stats)};
  };
  auto* panel = engine::Spawn<GoingToGamePanel>("UI/GoingToGame", world.Create("Canvas").Add<engine::Canvas>());
  panel->Start(
      panel->Play(side(Rivals().local, {.eloRating = 1520, .rankedWins = 12, .rankedLosses = 5, .rankedDraws = 3}),
                  side(Rivals().opponent, {.eloRating = 1484, .rankedWins = 31, .rankedLosses = 28}), false, ""));
}

}  // namespace

void ShowIntro(engine::World& world, const std::string& of) {
  if (of == "found") return ShowFound(world);
  auto& page = world.Create("IntroPage").Add<IntroPage>();
  page.object().SurviveScenes();
  // "band 0.3" gives 0.3, read from behind the space. A text that is no number gives nothing and
  // ends in the fault below.
  std::optional<float> progress = of.starts_with("band ") ? base::ParseNumber<float>(of.substr(5)) : std::nullopt;
  if (of == "wheel" || of == "plain-wheel") page.Start(page.ShowWheel(of == "wheel"));
  else if (progress) page.Start(page.ShowBand(*progress));
  else if (!of.empty())
    throw engine::UsageFault("The opening shows as a whole, or: wheel, plain-wheel, found, \"band 0.3\"");
  // Set before the scene is loaded, so the opening finds the rivals when it starts.
  IntroBench::Active = Rivals();
  world.scenes().Load("Game");
}

}  // namespace app
