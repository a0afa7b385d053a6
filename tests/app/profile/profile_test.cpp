/*
 * Runs the game inside the test and checks the profile page by the texts it shows, the requests it
 * sends and the place that leaving it leads to. AtProfile opens the page and lets time run;
 * answers then come from the test's server, or are written as JSON and handed in as if they had
 * just arrived. This allows answers that are late, doubled or meant for another player. The test
 * of a duel just played starts from a real match instead, and looks for it in the history
 * afterwards.
 */
#include "app/player_in_match.h"
#include "app/social/among_friends.h"
#include "features/profile/champions/profile_champion_detail.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_page.h"
#include "features/throne_room/throne_visit.h"
#include "match/end/match_end_screen.h"
#include "match/end/report/match_report_panel.h"
#include "match/orchestration/history/replay_bar_view.h"
#include "match/orchestration/history/replay_controller.h"
#include "net/account/player_profile.h"
#include "net/match/match_channel.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "net/wire/profile_records.h"
#include "ui/loc/loc.h"

using namespace features;

namespace {

// The helpers reach into the page that exists at the moment of the call, so a test has to open one
// before it uses shown() or history().
struct AtProfile : AmongFriends {
  using AmongFriends::AmongFriends;
  static const ShownPlayer& shown() { return ProfilePage::Instance()->Player(); }
  // Inactive objects are included, so the history is found even while another tab covers it.
  ProfileHistory& history() { return *world().Find<ProfileHistory>(engine::Inactive::Include); }
  std::size_t Rows() { return history().historyContent->ChildCount(); }
  bool IsOpen() { return engine::IsActive(ProfilePage::Instance()); }

  // A refused opening ends the test here, as nothing after it would make sense. The 0.4 seconds
  // let the page come up and its first request go out.
  void Open(const std::string& userId, int tab = ProfilePage::Overview) {
    REQUIRE(ProfilePage::Open(userId, tab));
    Run(0.4);
  }
  template <class Record>
  void HearRecord(const std::string& type, const Record& record) {
    // Puts the type in front of the record's own fields: the first brace of {"userId":"x"} is cut
    // off, which gives {"type":"playerProfile","userId":"x"}. The record has to write at least one
    // field, or the comma would be left dangling.
    Hear(R"({"type":")" + type + "\"," + base::WriteJson(record).substr(1));
  }
  void HearProfile(const net::PlayerProfileInfo& profile) {
    HearRecord("playerProfile", net::PlayerProfileAnswer{profile.userId, true, profile});
  }
  // Matches numbered from "from" on: Page(20, 3) holds "20", "21" and "22". Tests pass a lastKey
  // where another page is to follow.
  net::MatchHistoryPage Page(int from, int count, const std::string& lastKey = "") {
    net::MatchHistoryPage page{.userId = ann, .filter = "all", .lastKey = lastKey};
    for (int i = from; i < from + count; ++i)
      page.matches.push_back({.GameId = std::to_string(i), .UserId = ann, .TurnCount = 12});
    return page;
  }
};

}  // namespace

TEST_CASE("the player card leads to the own profile, where name and avatar can be changed") {
  AtProfile game;
  game.Act("click AvatarEditHit; wait 0.3");
  // The own profile is asked for with an empty user id, and just once.
  CHECK(game.Sent(R"("getPlayerProfile","userId":"")") == 1);
  CHECK((game.Shows("pas encore classé") && game.Shows("NIVEAU 1 · 0 / 40 XP") && game.Shows("Aucun champion")));
  CHECK(!game.IsActive("addFriendButton"));

  game.Act("click renameButton; wait 0.3; click nameField; type Annabelle; wait 0.7; click submitButton");
  ProfileIdentity& identity = *game.world().Find<ProfileIdentity>();
  CHECK(identity.usernameText->text.ends_with("Annabelle"));
  game.network().wardrobe.SaveAvatar("avatar_3");
  CHECK(identity.avatarImage->avatarId == "avatar_3");
  // Changing the language sets the page's texts anew; the avatar just chosen must not fall back to
  // an older one while that happens.
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::German);
  CHECK(identity.avatarImage->avatarId == "avatar_3");
  game.network().wardrobe.SaveNameStyle("name_phenix");  // with feathers on both sides
  game.Run(0.1);
  float end = identity.usernameText->Layout().Glyphs().back().advanceEnd;
  // The end of the last glyph is turned into a distance from the text's left edge: with a rect
  // that begins at -100 and a glyph that ends at 60 it is 160, and the button has to stand beyond
  // that.
  CHECK(identity.renameButton->transform().AnchoredPosition().x > end - identity.usernameText->transform().Rect().x);

  game.network().profile.Edit().IsGuest = true;
  game.Open(game.ann);
  CHECK(!game.IsActive("renameButton"));
}

TEST_CASE("a friend's profile opens from the chat, and back leads there again") {
  AtProfile game;
  bool isOverOwnProfile = false;
  // Empty on purpose: it gives the test a run in which no profile lies below the chat.
  SUBCASE("over the map") {}
  SUBCASE("over the own profile") { isOverOwnProfile = true, game.Open(game.ann); }
  game.ChatWithBob();
  game.Act("click chatProfileButton; wait 0.3");
  CHECK((game.shown().profile.value().username == "Bob" && !FriendsWindow::IsOpen()));
  CHECK((game.IsActive("onlineRoot") && !game.IsActive("renameButton")));
  game.Act("click Back; wait 0.3");
  CHECK(FriendsWindow::IsOpen());
  // Back returns to the chat in both runs, but the page may lie open beneath it only if it did so
  // before.
  CHECK(game.IsOpen() == isOverOwnProfile);
  if (isOverOwnProfile) CHECK(game.shown().IsOwn());
}

TEST_CASE("a stranger can be asked once for friendship, and reported") {
  AtProfile game({.isPhone = true});
  game.Open(game.bob.UserId());
  // The second click comes before any answer, and must not send a second request.
  game.Act("click addFriendButton; click addFriendButton");
  CHECK(game.Sent("\"sendFriendRequest\"") == 1);
  // Opened anew, the page offers the button again, and the reply to it tells that a request is
  // already waiting.
  game.Open(game.bob.UserId());
  game.Act("click addFriendButton");
  CHECK(game.Shows("Ta demande attend déjà une réponse."));
  // Bob accepts on his side, and the button has to vanish from the page that is already open.
  game.bob.network.friends.RespondFriendRequest(game.ann, true);
  game.Run(0.3);
  CHECK(!game.IsActive("addFriendButton"));
  game.Act("click ReportButton");
  CHECK(game.IsActive("submitButton"));
}

TEST_CASE("another player's throne room is visited from the profile, and left to it") {
  AtProfile game;
  game.Open(game.bob.UserId());
  game.Act("click throneRoomButton; wait 2");
  CHECK(game.world().Find<ThroneVisitCard>());
  game.Act("key Escape; wait 2");
  // Nobody opens the page again after the visit: it must return by itself, and still with Bob.
  CHECK((game.IsOpen() && !game.world().Find<ThroneVisitCard>() && game.shown().userId == game.bob.UserId()));
}

TEST_CASE("only the profile that was asked for is shown") {
  AtProfile game;
  game.Open("nobody");
  CHECK(game.Shows("Joueur introuvable."));
  // An answer about somebody else, as one that was asked for earlier might be, must leave the page
  // without a profile.
  game.HearProfile({.userId = "other", .username = "Other"});
  CHECK(!game.shown().profile);
  // 900 seconds are the 15 minutes in the line below. Of the two pawns one counts as a champion,
  // and of the three items one as a skin.
  game.HearProfile({.userId = "nobody",
                    .createdAt = "2026-02-03T10:00:00Z",
                    .playSeconds = 900,
                    .unlockedPawns = {"NARKUSS", "king"},
                    .unlockedItems = {"roiFantome", "ClassicWakz", "boat"}});
  // Comes after the right answer and carries no profile; it must not turn the page back to "Joueur
  // introuvable."
  game.HearRecord("playerProfile", net::PlayerProfileAnswer{.userId = "left before"});
  CHECK(!game.Shows("Joueur introuvable."));
  // The total is asked for rather than written down, so a new champion doesn't break the test.
  CHECK(game.Shows(base::Format("membre depuis février 2026 · 15 min de jeu · 1 / {0} champions · 1 skin",
                                ProfileChampions::PlayableChampionIds().size())));
  CHECK(game.Shows("Niveau maximum"));
  game.Open("other");
  game.navigator().OpenPage("Lobby");  // where an invitation may lead before the answer comes
  game.Run(0.4);
  REQUIRE(!game.IsOpen());
  // The page is covered by the lobby now, but the answer is the one it waits for and has to be
  // taken in.
  game.HearProfile({.userId = "other"});
  CHECK(game.shown().profile);
  // Six names leave two: doubles and names without a playable champion don't count.
  CHECK(ProfileChampions::PlayableFromNames({"Wakz", "Chat", "Wakz", "Roi", "?", "Jeel"}).size() == 2);
}

TEST_CASE("a card turns under the mouse and opens its champion, until Escape") {
  AtProfile game;
  game.Open(game.ann);
  net::PlayerProfileInfo profile{.userId = game.ann};
  profile.champions = {{.id = "jeel"}, {.id = "wakz", .games = 10, .wins = 7, .eternals = {{"laser_multi", 150}}}};
  // One game for each of these six, so that with wakz seven champions have been played, and jeel
  // has not.
  for (const char* id : {"tioo", "shark", "sakor", "kyria", "joel", "gobgg"}) profile.champions.push_back({id, 1});
  game.HearProfile(profile);
  // There is room for six cards: wakz with ten games and five of those with one. Gobgg, the last
  // of them in the list, is left out, and so is jeel, who has no games.
  CHECK((!game.IsActive("Card_jeel") && game.IsActive("Card_joel") && !game.IsActive("Card_gobgg")));
  game.Act("move Card_wakz");
  // The defeats are what remains: 10 games less 7 wins and 0 draws are 3.
  CHECK((game.Shows("7 V · 0 N · 3 D") && !game.Shows("mort par partie")));
  game.Act("click Card_wakz");
  CHECK((ProfileChampionDetail::IsOpen() && game.Shows("150 · palier maximum") && game.Shows("0 / 3")));
  game.Act("key Escape");
  // Escape closes just the champion, not the page beneath it.
  CHECK((!ProfileChampionDetail::IsOpen() && game.IsOpen()));
}

TEST_CASE("a finger first turns a card, then opens it") {
  AtProfile game({.isPhone = true});
  game.Open(game.ann);
  game.HearProfile({.userId = game.ann, .champions = {{.id = "wakz", .games = 2}}});
  // A finger can't hover, so the first touch does what the mouse does by moving over the card.
  game.Act("click Card_wakz");
  CHECK((game.Shows("0 V · 0 N · 2 D") && !ProfileChampionDetail::IsOpen()));
  game.Act("click Card_wakz");
  CHECK(ProfileChampionDetail::IsOpen());
}

TEST_CASE("the history grows page by page, and takes only what it asked for") {
  AtProfile game;
  game.Open(game.ann, ProfilePage::History);
  CHECK(game.Shows("Aucune partie à afficher."));
  // Of another filter than the one the page shows, so its row must not appear.
  net::MatchHistoryPage stray = game.Page(90, 1);
  stray.filter = "ranked";
  // The full page arrives twice, but its 20 matches may stand there once: 20 rows, and no request
  // beyond the first.
  for (const auto& page : {stray, game.Page(0, 20, "next"), game.Page(0, 20, "next")})
    game.HearRecord("matchHistory", page);
  CHECK((game.Rows() == 20 && game.Sent("\"getMatchHistory\"") == 1));
  CHECK((game.Shows("ÉGALITÉ") && game.Shows("30 septembre 2026")));

  // Holds back the server's own answer, so that the next page is the one the test hands in.
  game.Command("fault Ann matchHistory Swallow");
  // Three positions near the end of the list ask for more, but while one request is on its way no
  // other may follow: two in all with the first.
  for (float position : {0.1f, 0.07f, 0.0f}) game.history().historyScroll->SetPosition({0, position}), game.Run(0.1);
  CHECK(game.Sent("\"getMatchHistory\"") == 2);
  // The 3 new matches are added below the 20 that are there.
  game.HearRecord("matchHistory", game.Page(20, 3));
  CHECK(game.Rows() == 23);

  game.Act("click detailReplayButton");
  CHECK((game.Shows("Replay introuvable") && game.Shows("REVOIR LA PARTIE")));
  // Without an answer the replay stays pending, and the page makes way for it.
  game.Command("fault Ann replayData Swallow");
  game.Act("click detailReplayButton");
  CHECK(!game.Shows("REVOIR LA PARTIE"));
  // Going elsewhere meanwhile and back again must bring the page back, not leave it hidden behind
  // a replay that never came.
  game.navigator().OpenPage("Lobby");
  game.Act("wait 0.3; click Back; wait 0.3");
  CHECK(game.Shows("REVOIR LA PARTIE"));
  // Another filter starts over: neither the old rows nor the details of the chosen match may
  // remain.
  game.Act("click AMICALES");
  CHECK((game.Rows() == 0 && !game.IsActive("detailRoot")));
}

TEST_CASE("how long ago a match ended") {
  AtProfile game;
  constexpr std::int64_t minute = 60'000, hour = 60 * minute;
  // An end in the future, as from a clock that runs ahead, counts as one minute. One millisecond
  // short of an hour is rounded down to 59 minutes, and from 24 hours on days are counted.
  const std::pair<std::int64_t, std::string> cases[] = {{-hour, "il y a 1 min"},
                                                        {hour - 1, "il y a 59 min"},
                                                        {hour, "il y a 1 h"},
                                                        {24 * hour, "hier"},
                                                        {48 * hour, "il y a 2 j"}};
  for (const auto& [elapsed, words] : cases) CHECK(PastMatch::When(base::UtcMilliseconds() - elapsed) == words);
  // After seven days a date takes the place of the words; its year follows from the clock of the
  // test.
  CHECK(PastMatch::When(base::UtcMilliseconds() - 7 * 24 * hour).ends_with("/2030"));
}

TEST_CASE("a match of the history opens as a report, and as a replay that leads back") {
  AtProfile game;
  game.Command("past Ann 2 Bob");
  game.Open(game.ann);
  game.Act("click seeHistoryButton");
  REQUIRE(game.Rows() == 2);
  CHECK((game.Shows("BOB") && game.Shows("2 PARTIES") && game.IsActive("detailMomentumRoot")));
  // Chosen by hand, so that the checks below can tell a selection that was kept from one made
  // anew.
  game.Act("click Match1");

  game.network().wardrobe.SaveAvatar("avatar_3");
  game.Act("click detailReportButton; wait 0.5");
  REQUIRE(game.world().Find<match::MatchReportView>());
  // The avatar was changed after the match, and the report has to show the new one.
  CHECK(game.world().Find<match::MatchReportView>()->leftPlayer->avatar->avatarId == "avatar_3");
  game.Act("key Escape");
  CHECK((!game.world().Find<match::MatchReportView>() && game.IsOpen()));

  game.Do("click detailReplayButton");
  // How many frames the replay takes to load is not fixed, so the test waits for its bar.
  game.RunUntil([&] { return game.world().Find<match::ReplayBarView>(); });
  game.Run(0.6);
  match::ReplayController::Instance()->Quit();
  game.Reach("MainMenu");
  // Leaving the replay goes through the main menu, and there the page must open again by itself
  // with the same match selected.
  REQUIRE(game.IsOpen());
  game.Run(0.5);
  CHECK(game.IsActive("Match1/selectedFrame"));
  game.Act("click detailOpponentButton");
  CHECK(game.shown().profile.value().username == "Bob");
  // The first step back leads from Bob to the own history as it was left, the second closes the
  // page.
  game.Act("click Back; wait 0.3");
  CHECK((game.IsOpen() && game.shown().IsOwn() && game.IsActive("Match1/selectedFrame")));
  game.Act("click Back; wait 0.3");
  CHECK_FALSE(game.IsOpen());
}

TEST_CASE("a duel that was just played stands in the history, and how it ended") {
  PlayerInMatch ann;
  app::OtherPlayer& bob = ann.StartDuel();
  // Bob plans for himself, so Ann's single confirmation is enough to reach turn 1.
  bob.playsByItself = true;
  ann.Submit();
  ann.WaitUntilPlanning(1);
  // Given up after one full turn, which is the "1 tour" that the history has to show.
  bob.network.match.ForfeitGame();
  ann.RunUntil(&match::MatchEndScreen::IntroDone);
  ann.Do("click lobbyButton");
  ann.RunUntil([] { return menu::MenuNavigator::Instance(); });
  ann.Run(1);
  REQUIRE(ProfilePage::Open(ann.network().UserId(), ProfilePage::History));
  ann.Do("wait 0.4; click TOUTES; wait 0.2");
  CHECK((ann.Shows("VICTOIRE") && ann.Shows("par forfait · il y a 1 min · 1 tour") && ann.Shows("BOB") &&
         ann.Shows("0 / 0")));
  ann.Do("click detailReportButton; wait 0.5");
  CHECK(ann.Shows("Bob a perdu par forfait"));
}

TEST_CASE("the profile follows a change of language") {
  AtProfile game;
  game.Open(game.ann);
  // Changed while the page is open: its texts and the title in the menu must follow without
  // opening it again.
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::English);
  CHECK((game.Shows("not ranked yet") && game.navigator().pageNameText->text == "Profile"));
}
