/*
 * Plays the ladder, its season column and the season rewards in a running game. Command prepares
 * players, ratings and lost answers on the server's side, Hear hands the client a message as if
 * the server had sent it, and Sent counts the requests that contain a given text. An answer fills
 * the lists of RankingScreenPanel, from which the rows and podiums are made, so most cases run
 * some frames between a step and its check. The same paths are tried with a template missing,
 * where plainer panels take over.
 */
#include "app/social/among_friends.h"
#include "base/date.h"
#include "features/ladder/ranking_panel.h"
#include "features/ladder/ranking_screen_panel.h"
#include "features/ladder/ranking_screen_view.h"
#include "features/ladder/ranking_scroll.h"
#include "features/ladder/season_reward_popup.h"
#include "features/profile/profile_page.h"
#include "net/account/player_profile.h"
#include "net/economy/ranking_channel.h"
#include "ui/identity/reward_screen.h"
#include "ui/loc/loc.h"

using namespace features;
using Mode = RankingScreenPanel::Mode;

namespace {

// A field of an asset that is empty for one test.
struct Without {
  // Takes the value out and leaves null. The destructor puts it back, also when a failed REQUIRE
  // leaves the case early, so later cases find the asset whole. It keeps a reference, so the field
  // must outlive it.
  explicit Without(Ref<engine::Template>& field) : field(field), held(std::exchange(field, nullptr)) {}
  ~Without() { field = held; }
  Ref<engine::Template>& field;
  Ref<engine::Template> held;
};

// Shortcuts for reading the ladder and for feeding it messages. Several of them dereference what
// they find, so the ladder has to be open first.
struct AtLadder : AmongFriends {
  using AmongFriends::AmongFriends;
  static const RankingLists& lists() { return RankingScreenPanel::Instance().Lists(); }
  RankingScreenView& screen() { return *world().Find<RankingScreenView>(engine::Inactive::Include); }
  Object* RowOf(const std::string& userId) { return screen().listContent->Find(RankingScroll::RowName(userId)); }
  // The lower edge, as corner 0 is the lower left and y grows upwards.
  static float HeightOf(Part part) { return part->transform().Corners()[0].y; }
  // A row counts as seen when its lower edge lies within the view. In a view from 100 to 700 a row
  // whose lower edge is at 650 passes, even if its top is cut off.
  static bool IsSeenIn(Ref<engine::ScrollView> scroll, Part row) {
    return HeightOf(row) > HeightOf(scroll) && HeightOf(row) < scroll->transform().Corners()[2].y;
  }

  void Open() { Act("click ButtonLeaderboard; wait 0.4"); }
  // Seventy players with Ann and Bob make 72. The ratings must stand before the ladder opens,
  // since opening it is what fetches the list.
  void OpenInCrowd() {
    Command("crowd 70");
    Command("rating Ann 110");
    Command("rating Bob 1");
    Open();
  }
  // Position 1 is the top of the list and 0 its end. The frames that follow give a requested page
  // time to arrive.
  void ScrollTo(Ref<engine::ScrollView> scroll, float position) {
    scroll->SetPosition({0, position});
    Run(0.4);
  }
  // The keys are pasted in as they are, so they must be valid JSON members without a comma at
  // either end.
  void HearLadder(const std::string& keys) { Hear(R"({"type":"rankingResult",)" + keys + "}"); }
  void HearRewards(const std::vector<net::SeasonRewardInfo>& rewards) {
    HearLadder(R"("seasonRewards":)" + base::WriteJson(rewards));
  }
  // The rank is fixed at 2, which agrees with the second tier of threeTiers.
  void HearSeason(const net::SeasonInfo& season) {
    HearLadder(R"("playerRank":2,"season":)" + base::WriteJson(season));
  }
};

// The ids follow the ranks, so rank 1 is "u1". The names are a single blank, for which a portrait
// has no initial to show.
std::string Entries(std::initializer_list<int> ranks) {
  RankingEntries entries;
  for (int rank : ranks) entries.push_back({.rank = rank, .userId = "u" + std::to_string(rank), .username = " "});
  return base::WriteJson(entries);
}

// The index counts from 0, so the player's tier is the one for ranks 2 to 3. The last tier has
// neither an upper rank nor a reward, and ranks 4 to 100 belong to no tier.
const net::SeasonInfo threeTiers{
    .started = true,
    .tiers = {{{.gold = 500, .chests = {"rare", "rare"}}, 1, 1}, {{.diamonds = 7, .xp = 5}, 2, 3}, {.minRank = 101}},
    .myTierIndex = 1};

}  // namespace

TEST_CASE("the bottom bar leads to the own row of the ladder, a name to its profile, and back again") {
  AtLadder game;
  game.OpenInCrowd();
  CHECK(RankingScreenPanel::IsOpenNow());
  CHECK((game.Shows("72 joueurs") && game.Shows("2 en ligne") && game.Shows("Récompenses dans 27 j 23 h")));
  CHECK(game.IsSeenIn(game.screen().listScroll, game.RowOf(game.ann)));
  // Opening costs a single request. The block with the own row stays away while that row is in
  // view.
  CHECK((game.Sent(R"("getRanking")") == 1 && !game.IsActive("myRowBlock")));

  // A copy, because it is still compared after the profile has replaced the ladder.
  net::RankingEntryInfo neighbour = game.lists().around.at(11);
  game.Act("click " + neighbour.username + "; wait 0.3");
  CHECK(ProfilePage::Instance()->Player().profile.value().rank == neighbour.rank);
  CHECK(!RankingScreenPanel::IsOpenNow());
  game.Act("key Escape; wait 0.3");
  // Going back must restore the place in the list as well, not just the page.
  CHECK((RankingScreenPanel::IsOpenNow() && game.IsSeenIn(game.screen().listScroll, game.RowOf(game.ann))));

  game.Act("click PlayRanked");
  CHECK(game.navigator().IsPageActive("Lobby"));
}

TEST_CASE("scrolling the ladder fetches the pages above and below, and moves no row that is seen") {
  AtLadder game;
  game.OpenInCrowd();
  Ref<engine::ScrollView> scroll = game.screen().listScroll;
  // Copied before the page above arrives and puts other entries in front of it.
  net::RankingEntryInfo first = game.lists().around.front();
  REQUIRE(first.rank > 1);
  scroll->SetPosition({0, 1});
  // Measured after the jump to the top but before any frame runs. The new rows above must be made
  // up for by the scroll position, or the row would sink.
  float before = game.HeightOf(game.RowOf(first.userId));
  game.Run(0.4);
  // One page up is 25 ranks, and it stops at the first: from rank 30 the list reaches back to 5,
  // from rank 12 to 1.
  CHECK(game.lists().around.front().rank == std::max(first.rank - 25, 1));
  CHECK(game.HeightOf(game.RowOf(first.userId)) == doctest::Approx(before).epsilon(0.001));

  // Alternating between the two ends fetches the remaining pages, until all 72 players are there.
  for (float end : {1, 0, 0, 1}) game.ScrollTo(scroll, end);
  REQUIRE(game.screen().listContent->ChildCount() == 72);
  for (std::size_t i = 0; i < 72; ++i)
    CHECK(game.screen().listContent->Child(i)->Get<RankingRowView>()->rankText->text == base::Format("#{0}", i + 1));
  // With both ends of the ladder reached, further scrolling must not ask the server for anything.
  int asked = game.Sent(R"("getRanking")");
  for (float end : {0, 1}) game.ScrollTo(scroll, end);
  CHECK(game.Sent(R"("getRanking")") == asked);
}

TEST_CASE("a page of the ladder that never comes is asked for again after six seconds") {
  AtLadder game;
  game.OpenInCrowd();
  game.Act("click TabTop; wait 0.2");
  // The server's next page for Ann is lost on the way.
  game.Command("fault Ann rankingPage Swallow");
  // Two slightly different positions near the end both call for the next page, yet one request
  // goes out, because the first is still awaited.
  for (float position : {0.0f, 0.01f}) game.ScrollTo(game.screen().listScroll, position);
  CHECK((game.Sent(R"("getRanking","offset":25,"count":25)") == 1 && game.lists().top.size() == 25));
  // Longer steps get through the six seconds in fewer frames.
  game.step = 0.5;
  game.Run(6);
  game.ScrollTo(game.screen().listScroll, 0);
  game.Run(1);
  // The second request is answered, and its 25 entries join the first 25.
  CHECK(game.lists().top.size() == 50);
}

TEST_CASE("pages join the ladder's lists without doubles or gaps") {
  auto ranks = [](const RankingEntries& list) {
    return base::Join(list, " ", [](auto& entry) { return std::to_string(entry.rank); });
  };
  RankingEntries list{{5}, {6}};
  // Returns what was really added: 5 is already in the list and is dropped, while 3 and 4 go in
  // front.
  CHECK(ranks(JoinUpperPage(list, {{3}, {4}, {5}})) == "3 4");
  // Offset 5 means that the page begins after the fifth place. 6 is known already, and 7 comes too
  // late, behind 8, so 8 and 9 are what joins.
  CHECK(ranks(JoinLowerPage(list, {.offset = 5, .entries = {{6}, {8}, {7}, {9}}})) == "8 9");
  // The list ends at 9, and a page that begins after 40 others would leave a hole, so none of it
  // is taken.
  CHECK(JoinLowerPage(list, {.offset = 40, .entries = {{41}}}).empty());
  CHECK(ranks(list) == "3 4 5 6 8 9");
}

TEST_CASE("a search of the ladder waits for a pause, and a result leads to that player's place") {
  AtLadder game;
  game.OpenInCrowd();
  // The pause of 0.1 seconds is too short to send "bo". After 0.7 seconds the whole "bob" goes
  // out, as the only search.
  game.Do("click RankingSearch; type bo; wait 0.1; type b; wait 0.7");
  CHECK((game.Sent(R"("getRanking","search")") == 1 && game.Shows("1 joueur") && game.IsActive("hintRow")));
  // An empty answer with the number of another request must not wipe the result that is shown.
  game.Hear(R"({"type":"rankingPage","mode":"search","requestId":0,"entries":[]})");
  REQUIRE(game.lists().results.size() == 1);

  game.Act("click chevron; wait 0.2");
  // Choosing a result ends the search: the field is emptied and the list is the one around Bob,
  // with his row lit.
  CHECK((game.lists().mode == Mode::Around && game.screen().searchField->text.empty()));
  Object* bob = game.RowOf(game.bob.UserId());
  CHECK((game.IsSeenIn(game.screen().listScroll, bob) && engine::IsActive(bob->Get<RankingRowView>()->glow)));
  // Bob's place is far from Ann's, so her own row is out of view and the block for it appears.
  CHECK(game.Shows("TA POSITION"));

  game.Do("click RankingSearch; type qqq; wait 0.7");
  // Nobody found is not the same as not being ranked: the message comes without the button that
  // invites to play.
  CHECK((game.Shows("Aucun joueur trouvé") && !game.IsActive("emptyPlayButton") && game.Shows("TA POSITION")));
  game.Act("click searchClearButton");
  CHECK(game.lists().mode == Mode::Around);

  game.Act("click TabAround; wait 0.2");
  CHECK(game.IsSeenIn(game.screen().listScroll, game.RowOf(game.lists().localUserId)));
  CHECK_FALSE(game.Shows("TA POSITION"));
}

TEST_CASE("who is not ranked sees the top, with a podium for ranks 1, 2 and 3") {
  AtLadder game;
  game.Open();
  CHECK((game.Shows("Tu n'es pas encore classé") && game.IsActive("emptyPlayButton")));
  // Rank 3 is missing, so there is no podium and all three entries become ordinary rows.
  game.HearLadder(R"("topPlayers":)" + Entries({1, 2, 4}));
  CHECK((game.lists().mode == Mode::Top && !game.IsActive("podiumRow") && !game.IsActive("onlineRoot")));
  CHECK((game.screen().listContent->ChildCount() == 3 && game.Shows("Aucune saison en cours")));

  game.HearLadder(R"("topPlayers":)" + Entries({1, 2, 3}));
  // With ranks 1 to 3 complete, all of them move to the podium and leave no rows behind.
  CHECK(game.screen().listContent->ChildCount() == 0);
  // Second, first, third, as they stand from left to right. The first element is therefore rank 2.
  CHECK(base::Join(game.screen().podiums, "", [](auto podium) { return podium->placeText->text; }) == "#2#1#3");
  CHECK(game.screen().podiums[0]->portrait->initial->text == "?");
  game.Act("click #1");
  CHECK(game.Sent(R"("getRanking","aroundUserId":"u1")") == 1);

  // The messages above carried no number of players online. It appears without a click, so the
  // open ladder must have asked again by itself within these 31 seconds.
  game.step = 1;
  game.Run(31);
  CHECK(game.Shows("2 en ligne"));
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::German);
  CHECK((RankingScreenPanel::IsOpenNow() && game.Shows("RANGLISTE 1V1")));
}

TEST_CASE("an open ladder names the season in the language that is chosen") {
  AtLadder game;
  game.Open();
  CHECK(game.screen().seasonColumn->seasonNameText->text == "Saison 1");
  // The ladder is not reopened, so the name in the column must be replaced while it is on show.
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::English);
  game.Run(0.4);
  CHECK(game.screen().seasonColumn->seasonNameText->text == "Season 1");
}

TEST_CASE("the season's column names tiers and counts down") {
  AtLadder game;
  game.Open();
  net::SeasonInfo season = threeTiers;
  // A second and a half ahead: shown as "0 min 1 s", rounded down, and over after the two seconds
  // run below.
  season.endsAt = base::IsoText(base::UtcMilliseconds() + 1'500);
  game.HearSeason(season);
  RankingSeasonColumn& column = *game.screen().seasonColumn;
  // TOI marks the player's own tier. Experience comes before diamonds, and a tier without a reward
  // says so.
  CHECK(game.TextsIn(column.tiersContent) == "#1|500|x2|#2-3|TOI|5|7|#101+|rien");
  CHECK((column.seasonNameText->text == "Saison" && column.seasonTimerText->text == "Récompenses dans 0 min 1 s"));
  game.Run(2);
  CHECK(column.seasonTimerText->text == "Récompenses en cours de distribution...");
  // A date that cannot be read leaves the timer empty instead of showing a wrong time.
  season.endsAt = "some day";
  game.HearSeason(season);
  CHECK(column.seasonTimerText->text == "");
  // 27 hours and 20 minutes: from a day upwards the minutes are left out, which gives 1 day and 3
  // hours. Below a day, 61 minutes become 1 hour and 1 minute.
  CHECK(SeasonTexts::Timer(true, (27 * 60 + 20) * 60'000) == "Récompenses dans 1 j 3 h");
  CHECK(SeasonTexts::Timer(false, 61 * 60'000) == "Début dans 1 h 1 min");
}

TEST_CASE("outside the menu the ladder is a window") {
  // A plain running game, without the friends' menu, so there is no button to click and the panel
  // is asked to show itself.
  RunningGame game;
  REQUIRE(RankingScreenPanel::TryShow());
  game.Do("wait 0.2");
  CHECK(game.Shows("Saison 1"));
  game.Do("key Escape; wait 0.1");
  CHECK(!RankingScreenPanel::IsOpenNow());
}

TEST_CASE("without the ladder's template the older panel stands in") {
  AtLadder game;
  // Emptied before the ladder is opened, as that is when the template matters. Declared after the
  // game, it is put back before the game is torn down.
  Without screen(RankingScreenSO::Load()->panelPrefab);
  game.OpenInCrowd();
  RankingPanel& panel = *game.world().Find<RankingPanel>();
  auto rowOf = [&](const std::string& id) { return panel.aroundPlayerContainer->Find(RankingScroll::RowName(id)); };
  CHECK((game.IsSeenIn(panel.scroll, rowOf(game.ann)) &&
         game.TextsIn(rowOf(game.ann)).ends_with("Ann|1V / 0N / 0D|110")));
  game.ScrollTo(panel.scroll, 1);
  // Scrolling to the top adds a page here too, so the older panel shares the fetching of pages.
  CHECK(panel.aroundPlayerContainer->ChildCount() > 25);

  game.Do("click RankingSearch; type qqq; wait 0.7");
  CHECK(game.TextsIn(panel.searchContainer) == "Aucun joueur trouvé");
  game.Act("click topTabButton; click RankingSearch; type bob; wait 0.7; click NameText");
  CHECK(engine::IsActive(rowOf(game.bob.UserId())->Find("Highlight")));

  game.HearSeason(threeTiers);
  // The rank comes from the message and the reward from the tier at myTierIndex. The spaces before
  // the colons do not break, and the expected text must contain them.
  CHECK(panel.seasonRoot->seasonMyRewardText->text == "Rang #2\u00A0: tu gagnes 5 XP, 7 diamants");
  CHECK(panel.seasonRoot->seasonTiersText->text ==
        "#1\u00A0: 500 or, 2 coffre(s)\n<color=#FFD95A><b>#2-3\u00A0: 5 XP, 7 diamants</b></color>\n#101+\u00A0: rien");
  // A ranking without a season hides the season's part, so the one shown before does not linger.
  game.HearLadder(R"("topPlayers":)" + Entries({1}));
  CHECK((engine::IsActive(panel.topPlayersContainer) && !engine::IsActive(panel.seasonRoot)));
  game.Act("key Escape");
  CHECK(!engine::IsActive(panel));
}

TEST_CASE("the reward of a closed season is claimed from the ladder, and the profile's curve marks its end") {
  AtLadder game;
  game.Command("past Ann 3 Bob");
  game.Command("rating Ann 300");
  game.Command("season-close");
  // Read before the claim, so that the reward can be measured as a difference.
  int gold = game.network().profile.Cached().Gold;
  game.Open();
  game.Run(1.5);
  LevelUpView& view = *game.world().Find<LevelUpView>();
  CHECK(view.levelNumberText->text == "1<size=50%><voffset=0.55em>er</voffset></size>");
  CHECK((engine::IsActive(view.crown) && game.Shows("1er sur 2 joueurs") && view.rewardGrid->columns == 5));
  CHECK(view.badgeRoot->Find("Frame")->Get<Graphic>()->color == SeasonRewardPopup::PodiumGold);
  // Escape takes neither the ladder nor the reward away: the button to claim is still there for
  // the next click.
  game.Act("key Escape");
  CHECK(RankingScreenPanel::IsOpenNow());
  game.Act("click ClaimSeason");
  CHECK(!SeasonRewardPopup::Instance().Current());
  CHECK(game.network().profile.Cached().Gold >= gold + 3000);

  // A fresh ranking must not offer the claimed reward a second time.
  game.network().ranking.GetRanking();
  game.Run(0.2);
  CHECK(!SeasonRewardPopup::Instance().Current());
  ProfilePage::OpenSelf();
  game.Run(0.3);
  const net::PlayerProfileInfo& profile = ProfilePage::Instance()->Player().profile.value();
  CHECK(RatingCurve::Of(profile, RatingCurve::SinceLastSeason, base::UtcMilliseconds()).seasonEnds.size() == 1);
}

TEST_CASE("season rewards wait for each other, and a claim without an answer can be made again") {
  AtLadder game;
  // A reference, so the checks below see each reward as it takes its turn.
  const auto& current = SeasonRewardPopup::Instance().Current();
  // The same message twice, with an entry that has no season id in the middle. What remains is "a"
  // and then "b": repeated ids wait once, and the one without an id is skipped.
  for (int i = 0; i < 2; ++i) game.HearRewards({{.seasonId = "a", .rank = 4}, {}, {{.gold = 5}, "b"}});
  LevelUpView& view = *game.world().Find<LevelUpView>();
  // The first season brings a rank but no reward, so the button says to go on instead of to
  // collect.
  CHECK((game.Shows("Saison terminée") && game.Shows("Aucune récompense") && view.claimLabel->text == "CONTINUER"));
  CHECK((!engine::IsActive(view.crown) && !engine::IsActive(view.rangeBox)));

  game.Command("fault Ann seasonRewardClaimed Swallow");
  game.Act("click ClaimSeason; click ClaimSeason");
  // The second click falls while the first claim is under way and sends nothing.
  CHECK((game.Sent(R"("claimSeasonReward")") == 1 && view.claimLabel->text == "..."));
  game.Run(8);
  // After eight seconds without an answer the button offers another try.
  CHECK((view.claimLabel->text == "RÉESSAYER" && game.Shows("Pas de réponse du serveur")));
  game.Act("click ClaimSeason");
  // The server knows no such season and refuses, which shows that the second claim really reached
  // it.
  CHECK(game.logged.Text().find("[Season] Claim of a failed: nothing_to_claim") != std::string::npos);
  game.Hear(R"({"type":"seasonRewardClaimed","seasonId":"a"})");
  // Confirming "a" brings up "b", which has a reward but no rank, hence the dash.
  CHECK((current.value().seasonId == "b" && view.levelNumberText->text == "-" && view.claimLabel->text == "RÉCUPÉRER"));
  CHECK_FALSE(engine::IsActive(view.closeButton));
  // A reward whose claim has not failed cannot be dismissed, neither by Escape nor by a button.
  game.Act("key Escape");
  CHECK(current);
  game.Act("click ClaimSeason");
  CHECK((!current && !engine::IsActive(view)));

  game.HearRewards({{{.gold = 5}, "c"}, {{.gold = 5}, "d"}});
  game.Command("fault Ann seasonRewardClaimed Swallow");
  // Once a claim has gone unanswered, Escape does close the window, and "d", which was waiting
  // behind "c", goes with it.
  game.Act("click ClaimSeason; wait 8; key Escape");
  CHECK((!current && !engine::IsActive(view)));
  // Dropping "d" was not claiming it: told of it again, the window returns, and without the close
  // button that the failure had allowed.
  game.HearRewards({{{.gold = 5}, "d"}});
  CHECK((current.value().seasonId == "d" && !engine::IsActive(view.closeButton)));
}

TEST_CASE("without its template a season's reward has a plain window") {
  AtLadder game;
  Without face(ui::RewardScreenSO::Load()->seasonPanelPrefab);
  // The name of the season is empty, and 4 and 9 are the rank and the number of players, as the
  // text below shows. The chest counts by number, and its kind is not named.
  game.HearRewards({{{.gold = 5, .chests = {"rare"}}, "a", "", 4, 9}});
  CHECK(game.TextsIn(game.world().Find<PlainSeasonRewardView>()) ==
        "Saison terminée\u00A0!|Classement final\u00A0: #4 sur 9|5 or\n1 coffre|Récupérer");
  game.Act("click Récupérer");
  CHECK(!game.world().Find<PlainSeasonRewardView>());
}
