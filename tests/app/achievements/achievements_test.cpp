/*
 * Follows achievements from the moment they are earned to the places that show them: toast cards,
 * the profile tab with its tooltips, the lobby's plate and the screen of a found match. Most cases
 * play in AmongAchievements, which grants by command, waits until the cards have gone and reads
 * the page back as text joined with "|". Titles and pins are chosen with the tab's buttons or
 * straight through the profiles channel. Waits matter throughout, since cards and pages need time
 * to appear and would otherwise be read too early.
 */
#include <doctest/doctest.h>

#include "app/social/among_friends.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "core/achievements/achievement_catalog.h"
#include "features/achievements/achievement_text.h"
#include "features/achievements/achievement_tooltip.h"
#include "features/achievements/showcase/player_showcase.h"
#include "features/achievements/tab/achievements_tab.h"
#include "features/achievements/toast/achievement_toast.h"
#include "features/owned/showcase/cosmetic_showcase.h"
#include "features/profile/profile_page.h"
#include "match/end/match_end_screen.h"
#include "match/orchestration/game_manager.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "net/social/profile_channel.h"

using namespace features;

namespace {

struct AmongAchievements : AmongFriends {
  using AmongFriends::AmongFriends;

  // The fixed wait comes first because a card takes a moment to appear: without it the condition
  // below would hold at once, before the first card. On return the cards have gone, so they can't
  // cover what is clicked next.
  void Achieve(const std::string& deeds) {
    Command("achieve Ann " + deeds);
    Run(1.5);
    RunUntil([this] { return !world().Find<AchievementToastView>(); });
  }
  void OpenTab(const std::string& userId) {
    REQUIRE(ProfilePage::Open(userId, ProfilePage::Achievements));
    Run(0.5);
  }
  // The button belongs to a tile that has to be opened up first, by a tap on a phone and by
  // hovering elsewhere.
  void Press(const std::string& id, const std::string& button) {
    Act((engine::IsPhone() ? "click " : "move ") + id + "; wait 0.1; click " + button);
  }
  // A hidden object reads as an empty text, so a check for some part fails on it instead of
  // reading stale labels.
  std::string TextsOf(std::string_view name) { return IsActive(name) ? TextsIn(world().FindObject(name)) : ""; }
  std::string Tooltip() {
    auto* view = world().Find<AchievementTooltipView>();
    return view ? TextsIn(view) : "";
  }
  // Names of the pinned slots in the order they are shown, empty when there are none. The tab is
  // used without a null check, so OpenTab has to come first.
  std::string Pinned() {
    auto slots = world().Find<AchievementsTab>()->object().AllInChildren<AchievementSlotView>();
    return base::Join(slots, "|", [](AchievementSlotView* slot) { return slot->nameText->text; });
  }
  std::size_t Cards() { return world().FindObject("AchievementToast")->AllInChildren<AchievementToastView>().size(); }
};

bool Has(const std::string& text, std::string_view part) { return text.find(part) != text.npos; }

}  // namespace

TEST_CASE("every level of every achievement has its name, its sentence and its medals") {
  RunningGame game;
  for (const core::AchievementDef& def : core::AchievementCatalog::All())
    for (const core::AchievementLevel& level : def.Levels) {
      CAPTURE(level.Api);
      std::string title = AchievementText::Title(level.Api);
      // An underscore or a brace would be a raw key or an unfilled placeholder. The comparison
      // with the id catches keys without an underscore, such as DUELS.
      CHECK((!Has(title, "_") && !Has(title, "{") && title != def.Id));
      CHECK(AchievementText::Description(def.Id, level.Threshold, false) != "");
      CHECK((AchievementText::Icon(level.Api, false) && AchievementText::Icon(level.Api, true)));
    }
  // The threshold is part of this title, with its thousands set apart: 10000 reads "10 000".
  CHECK(AchievementText::Title("ORBS_10000") == "Glaneur (10 000)");
  CHECK(AchievementText::Title("STABLE_ALL") == "Recruteur");
  CHECK(AchievementText::Description("RANKED_WIN", 1, false) == "Gagne une partie classée");
}

TEST_CASE("all that a won duel brings comes as one card once the end screen has been read") {
  RunningGame game({.scene = "Game"});
  app::OtherPlayer& bob = game.standIn.AddPlayer("Bob");
  bob.network.match.JoinGame();
  game.network().match.JoinGame();
  match::GameManager& duel = match::GameManager::Instance();
  // Being online is not enough to play a turn: the action server has to be there too.
  game.RunUntil([&] { return duel.IsOnlineDuel() && duel.actionServer; });
  game.standIn.Command("achieve Ann ORBS");
  game.Run(4);
  game.Do("click submitTurnButton");
  bob.Submit();
  // Bob gives up only after a whole turn was played and resolved, so the forfeit doesn't fall into
  // the resolving.
  game.RunUntil([&] { return duel.CurrentState()->TurnNumber == 1 && !duel.IsResolving; });
  bob.network.match.ForfeitGame();

  game.RunUntil(&match::MatchEndScreen::IntroDone);
  // The card keeps a pause after the end screen's intro: at 1 it is still held back, at 1.4 it
  // shows.
  game.Run(1);
  CHECK(!game.Shows("SUCCÈS DÉBLOQUÉ"));
  game.Run(0.4);
  CHECK(game.Shows("SUCCÈS DÉBLOQUÉ"));
  CHECK(game.Shows(" autres succès débloqués"));
  game.Run(1);
  // What ORBS and the victory bring shares this one card, and no second one follows it.
  CHECK(game.world().All<AchievementToastView>().size() == 1);
}

TEST_CASE("two cards stack up, leave one by one and are used again; more come as one") {
  AmongAchievements game;
  game.Command("achieve Ann DUELS ORBS");
  CHECK(game.Cards() == 0);
  game.Run(2);
  CHECK(game.Cards() == 2);
  // The two cards don't leave together: there is a moment with one card, and the other follows
  // within 1.
  game.RunUntil([&] { return game.Cards() == 1; }, 4);
  game.RunUntil([&] { return game.Cards() == 0; }, 1);

  // Four at once are more than the two that may stack, so a single card names one and counts the
  // others: 4 - 1 = 3.
  game.Command("achieve Ann REVIVE EVOLVE ELO STREAK");
  game.Run(3);
  CHECK(game.Cards() == 1);
  CHECK(game.Shows("+ 3 autres succès débloqués"));
  game.RunUntil([&] { return game.Cards() == 0; }, 4);
  // Cards that have left may remain as children of the canvas. Six achievements with no more than
  // two children show that the cards are used again.
  CHECK(game.world().FindObject("AchievementToastCanvas")->ChildCount() <= 2);
  CHECK(game.Sent(R"("getAchievements","userId":"")") == 1);
}

TEST_CASE("on a phone a card leaves in time though a match keeps the next one back") {
  AmongAchievements game({.isPhone = true});
  game.Command("achieve Ann DUELS ORBS");
  game.RunUntil([&] { return game.Cards() == 1; }, 3);
  // The first card is up and the second still due when the scene changes. The first must run out
  // its time here, while the second waits for the menu.
  engine::LoadScene("Game");
  game.Run(AchievementToast::Hold + 1);
  CHECK(game.Cards() == 0);
  game.Run(5);
  CHECK(game.Cards() == 0);
  engine::LoadScene("MainMenu");
  game.RunUntil([&] { return game.Cards() == 1; }, 10);
}

TEST_CASE("tiles tell how far an achievement is, and their tooltip every level") {
  AmongAchievements game;
  game.Achieve("DUELS=30 GOB_BOOM_5 JEEL_KILLS=9");
  game.OpenTab(game.ann);
  game.Act("click Maîtrise");
  // A progress of 30 lies past the levels at 10 and 25, hence 2 of 7 and Bronze, and short of the
  // next one at 50, hence "30 / 50".
  CHECK(Has(game.TextsOf("DUELS"), "Duelliste|Bronze · 2/7|Prochain"));
  CHECK(Has(game.TextsOf("DUELS"), ": gagne 50 duels|"));
  CHECK(Has(game.TextsOf("DUELS"), "30 / 50|Palier Bronze · 50 % des joueurs"));
  game.Act("move DUELS");
  CHECK(Has(game.Tooltip(), "Bronze · 25|Obtenu le "));
  CHECK(Has(game.Tooltip(), "Argent · 50|30 / 50|0\u00A0%|Argent · 100|À faire"));
  game.Act("click OBTENUS");
  // The filter keeps DUELS, which has levels reached, and drops ORBS, which has none. The click
  // also closes the tooltip.
  CHECK((game.Tooltip().empty() && game.IsActive("DUELS") && !game.IsActive("ORBS")));

  game.Act("click TOUS; click Secrets; move SECRET_BLITZ");
  CHECK(game.Tooltip().starts_with("Succès secret|Continue à jouer pour le découvrir.|Succès secret"));
  // Clicking a secret tile five times earns an achievement of its own, whose card is awaited here.
  for (int click = 0; click < 5; ++click) game.Do("click SECRET_BLITZ");
  game.RunUntil([&] { return game.Shows("Petit curieux"); }, 2);

  game.Act("click Champions");
  CHECK(game.IsActive("JEEL_KILLS"));
  game.Act("click GoBGG");
  CHECK(Has(game.TextsOf("GOB_BOOM_5"), "OBTENU"));
}

TEST_CASE("a title and three pins are chosen, and kept by the server") {
  // doctest runs the case once for each SUBCASE. The flag has to be settled before the game is
  // built with it.
  bool isPhone = false;
  SUBCASE("on tiles") {}
  SUBCASE("on rows") { isPhone = true; }
  AmongAchievements game({.isPhone = isPhone});
  game.Achieve("WELCOME CROWNED FIRST_GAME FIRST_CHEST");
  game.OpenTab(game.ann);
  game.Act("click OBTENUS");
  for (const char* id : {"CROWNED", "FIRST_CHEST", "FIRST_GAME"}) game.Press(id, "showcaseButton");
  // The first press takes the pin off, the second puts it back at the end. CROWNED, FIRST_CHEST,
  // FIRST_GAME thus becomes FIRST_CHEST, FIRST_GAME, CROWNED.
  game.Press("CROWNED", "showcaseButton");
  game.Press("CROWNED", "showcaseButton");
  CHECK(game.Pinned() == "Chasseur de trésors|Dans l'arène|Tête couronnée");
  if (!isPhone) {
    // A fourth pin pushes out the oldest, here FIRST_CHEST, and joins at the end.
    game.Press("WELCOME", "showcaseButton");
    CHECK(game.Pinned() == "Dans l'arène|Tête couronnée|Bienvenue");
  }
  game.Press("FIRST_GAME", "titleButton");

  game.OpenTab(game.bob.UserId());
  CHECK((game.Pinned().empty() && game.Shows("Aucun")));
  ProfilePage::OpenSelf();
  game.Run(0.5);
  CHECK((game.Shows("DANS L'ARÈNE") && game.Shows("Tête couronnée")));
  game.OpenTab(game.ann);
  game.Act("click OBTENUS");
  game.Press("FIRST_GAME", "titleButton");
  // Title and pins travel in one message. Five showcase presses came before a title was chosen,
  // and the last press takes the title off again: six. On tiles WELCOME adds a seventh, hence no
  // exact number.
  CHECK(game.Sent(R"("setAchievementDisplay","titleApi":"")") >= 6);
}

TEST_CASE("on a phone a tap opens the tooltip of a pin, the next tap or a drag closes it, and so does leaving") {
  AmongAchievements game({.isPhone = true});
  game.Achieve("DUELS");
  game.network().profiles.SetAchievementDisplay("", {"DUELS"});
  ProfilePage::OpenSelf();
  game.Run(0.5);
  // One entry for each tap: opened, closed, opened again.
  for (std::string_view opening : {"Gagne ", "", "Gagne "}) {
    game.Act("click Duelliste");
    CHECK(Has(game.Tooltip(), opening));
    // Every text contains an empty part, so the check above proves nothing for the second tap.
    // This one demands that the tooltip is closed then.
    CHECK(game.Tooltip().empty() == opening.empty());
  }
  game.Act("drag Duelliste APERÇU");
  CHECK(game.Tooltip().empty());
  // The drag has closed the tooltip, so it is opened once more to give Escape something to close.
  game.Act("click Duelliste");
  CHECK(Has(game.Tooltip(), "Gagne "));
  game.Act("key Escape; wait 0.5");
  CHECK(game.Tooltip().empty());
}

TEST_CASE("clicks on one exhibit do not count for the secret of the next") {
  AmongAchievements game;
  auto& exhibit = game.world().Create("Exhibit").Add<engine::SkeletonGraphic>();
  // Sets up the exhibit anew and then clicks it. The count is a copy that the loop uses up, so 8
  // means exactly eight clicks.
  auto knock = [&](const content::ScenicItem& item, int clicks) {
    SetSkeletonData(exhibit, content::Load(item.skeletonDataAsset), item.lobbyAnimation);
    CosmeticShowcase::Play(exhibit, item.lobbyAnimation, false);
    for (engine::PointerEvent click; clicks-- > 0;) exhibit.object().Get<CosmeticShowcase>()->PointerClick(click);
    game.Run(0.2);
  };
  knock(*content::Get().ridoz.GetById("classic"), 8);
  knock(*content::Get().boats.GetById("classic"), 6);
  CHECK(game.Sent(R"("reportClientAchievement")") == 0);
  // Seven clicks on the boat are needed. The eight on the ridoz and the six before on the same
  // boat don't count, as each Play starts from zero.
  knock(*content::Get().boats.GetById("classic"), 7);
  CHECK(game.Sent(R"("reportClientAchievement","id":"SECRET_STOWAWAY")") == 1);
}

TEST_CASE("nothing can be chosen on another player's profile") {
  AmongAchievements game;
  game.Command("achieve Bob WELCOME");
  game.OpenTab(game.bob.UserId());
  game.Act("move WELCOME");
  // The tooltip works as on one's own tiles, but without the button that sets a title.
  CHECK((Has(game.Tooltip(), "Obtenu le") && !game.IsActive("titleButton")));
}

TEST_CASE("the lobby shows the title that was chosen last") {
  AmongAchievements game;
  game.Achieve("DUELS GOB_BOOM_5");
  for (auto [api, title] : {std::pair{"DUELS_10", "DUELLISTE (10)"}, {"GOB_BOOM_5", "BOUQUET FINAL"}}) {
    game.network().profiles.SetAchievementDisplay(api, {"GOB_BOOM_5", "DUELS"});
    game.Act("wait 0.5; click Play; wait 1; move PlateHover; wait 0.5");
    CHECK(game.Shows(title));
    // The plate fades in; at full alpha it can really be read, not merely found.
    CHECK(game.world().Find<PlayerShowcase>()->object().InParents<engine::Group>()->alpha == 1);
    game.Act("click Back; wait 0.5");
  }
}

TEST_CASE("a found match opens with the players' titles and pins") {
  AmongAchievements game;
  game.step = 0.1;
  game.Command("achieve Bob STREAK=7 GOB_BOOM_3");
  game.bob.playsByItself = true;
  game.bob.network.profiles.SetAchievementDisplay("STREAK_7", {"GOB_BOOM_3", "STREAK"});
  game.bob.network.lobby.CreateLobby("Duel");
  game.Act("click Play; wait 0.5");
  game.bob.network.lobby.LobbySearch();
  game.Do("click LobbyPlay");
  game.RunUntil([&] { return game.Shows("ADVERSAIRE TROUVÉ"); }, 40);
  game.Do("wait 0.6; click Accept");
  game.RunUntil([&] { return game.Shows("INARRÊTABLE (7)"); }, 20);
  game.Act("wait 3; move Feu d'artifice");
  // The sentence and the medal belong to the level with threshold 3, which Bob was granted as
  // GOB_BOOM_3.
  CHECK(game.Tooltip() == "Feu d'artifice|Élimine 3 ennemis d'une seule Surchauffe|LE SUCCÈS|Or|Obtenu|50\u00A0%");
}
