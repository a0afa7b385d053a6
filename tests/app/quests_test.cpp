#include "features/quests/quest_facts.h"
#include "features/quests/quest_rows.h"
#include "features/quests/window/quest_window_panel.h"
#include "features/quests/window/quest_window_view.h"
#include "features/shop/chests/chest_opening_popup.h"
#include "menu/in_menu.h"
#include "menu/shell/destinations.h"
#include "net/account/player_profile.h"
#include "ui/pips/pip_counts.h"

using namespace features;

namespace {

struct AtQuests : InMenu {
  explicit AtQuests(Start start = {}) : InMenu(start) {
    Run(0.3);
    standIn.Command("quest Ann PLAY_GAMES 2");
    standIn.Command("quest Ann WIN_GAMES 1");
    Run(0.2);
  }
  void Open() {
    // The notices of the two quests advanced above would otherwise stay on screen beside the
    // window and could be met by later clicks and text checks.
    world().FindObject("QuestToasts")->ClearChildren();
    menu::Destinations::Open(menu::Destination::Quests);
    Run(3);
  }
  QuestCardView& Card(std::string_view templateId) {
    for (QuestCardView* card : world().All<QuestCardView>())
      if (card->Quest().TemplateId == templateId) return *card;
    // Throwing ends the case here, so callers may use the returned reference without a check.
    throw std::runtime_error("no such card");
  }
  void ClickClaim(std::string_view templateId) {
    // Scripts find their target by name, and the claim buttons of several cards share one. The new
    // name stays on the button, so claiming two different cards in one case may leave two objects
    // called Wanted.
    Card(templateId).claimButton->object().Rename("Wanted");
    Do("click Wanted");
  }
  int Gold() { return network().profile.Cached().Gold; }
};

}  // namespace

TEST_CASE("advanced quests are toasted, and claimed by their cards: one, then all") {
  AtQuests game;
  CHECK(game.Shows("Gagne une partie"));
  CHECK(ui::PipCounts::Of(ui::PipSource::ClaimableQuests) == 2);
  game.Open();
  engine::Object& card = game.Card("daily_play").object();
  // Five cards side by side must take up more than nine tenths of the row: in a row 1000 wide,
  // each has to be wider than 180.
  CHECK(card.transform().Size().x * 5 > card.Parent()->transform().Size().x * 0.9f);
  int gold = game.Gold();
  game.ClickClaim("daily_play");
  game.Run(2);
  CHECK(game.Card("daily_play").State() == QuestCardState::Claimed);
  // Index 4 is the fifth place: a claimed card moves behind those that can still be claimed.
  CHECK(game.Card("daily_play").object().SiblingIndex() == 4);
  CHECK(game.Gold() == gold + 40);

  game.Do("click claimAllButton; wait 2");
  // The gold was noted before the first claim, so 100 is the 40 of daily_play and 60 from the
  // rest.
  CHECK(game.Gold() == gold + 100);
  CHECK(ui::PipCounts::Of(ui::PipSource::ClaimableQuests) == 0);
  CHECK(!game.Shows("TOUT RÉCUPÉRER"));

  game.Do("click TabTournament");
  CHECK(game.world().All<QuestCardView>().size() == 1);
  game.Do("key Escape; wait 0.4");
  CHECK(!QuestWindowPanel::IsOpenNow());
}

TEST_CASE("a chest won by a quest appears, also if it is claimed from the notice, or on a page that is left at once") {
  AtQuests game;
  // With the older notices gone, the finieButton clicked below belongs to the tournament quest
  // that is advanced next.
  game.world().FindObject("QuestToasts")->ClearChildren();
  game.standIn.Command("quest Ann TOURNAMENT_PLAY 2");
  game.Run(0.5);
  SUBCASE("from the notice") { game.Do("click finieButton"); }
  SUBCASE("on the page") {
    game.Open();
    game.ClickClaim("weekly_tournament");
    game.Do("wait 0.3; key Escape");
  }
  SUBCASE("on a tab that is left before the answer") {
    game.standIn.Command("quest Ann WIN_GAMES 6");
    game.Open();
    // The answer is held back so that the tab has changed, and the clicked card is out of view, by
    // the time it comes.
    game.standIn.Command("fault Ann questClaimResult Hold 1 700");
    game.ClickClaim("weekly_win");
    game.Do("click TabTournament");
  }
  game.Run(1);
  // doctest runs the case afresh for each subcase, so this check ends all three ways of claiming.
  CHECK(ChestOpeningPopup::IsShowing());
}

TEST_CASE("a claim that is refused or never answered can be made again") {
  AtQuests game;
  game.Open();
  // The client is told of a quest that the server does not have, so claiming it is refused and the
  // card must offer the claim again.
  game.Hear(R"({"type":"questsResult","quests":[{"QuestKey":"gone","TemplateId":"gone"}]})");
  game.Run(2);
  game.ClickClaim("gone");
  game.Run(0.5);
  CHECK(game.Card("gone").State() == QuestCardState::Claim);

  game.standIn.Command("fault Ann questClaimResult Swallow");
  game.ClickClaim("gone");
  game.Run(7);
  // With the answer swallowed, the card still waits after 7 seconds and gives up before 8.5. The
  // list fed in above held nothing but "gone", so finding daily_play again shows that the server's
  // own list is back.
  CHECK(game.Card("gone").State() == QuestCardState::Pending);
  game.Run(1.5);
  CHECK(game.Card("daily_play").State() == QuestCardState::Claim);
}

TEST_CASE("on phones tournament quests have a column of their own while there are any") {
  AtQuests game({.isPhone = true});
  game.Open();
  QuestWindowView& view = *game.world().Find<QuestWindowView>();
  CHECK(game.Card("weekly_tournament").object().InParents<QuestSectionView>()->object().Name() == "Tournament");
  // Three columns give the first one its right edge at 1/3, two give it 0.5. A third has no exact
  // float and needs Approx; a half can be compared directly.
  CHECK(view.daily->transform().AnchorMax().x == doctest::Approx(1.0 / 3));
  // A result without a quests field counts as an empty list, so the tournament column goes.
  game.Hear(R"({"type":"questsResult"})");
  CHECK(game.world().All<QuestSectionView>().size() == 2);
  CHECK(view.daily->transform().AnchorMax().x == 0.5f);
}

TEST_CASE("the older panel claims too") {
  AtQuests game;
  game.world().FindObject("QuestToasts")->ClearChildren();
  engine::Spawn<QuestPanel>(QuestPanel::ResourcePath)->Show();
  game.Do("wait 0.4; click finieButton; wait 0.2");
  CHECK(ui::PipCounts::Of(ui::PipSource::ClaimableQuests) == 1);
}

TEST_CASE("how quests are told") {
  RunningGame game;
  CHECK(IsNear({.Progress = 8, .Target = 10}));
  CHECK(!IsNear({.Progress = 7, .Target = 10}));
  // One step from the target is not near while nothing has been done yet.
  CHECK(!IsNear({.Progress = 0, .Target = 1}));
  CHECK(AmountOf({.RewardAmount = 1500}) == "+1\u202F500");
  CHECK(AmountOf({.RewardType = "chest", .RewardAmount = 3}) == "3 coffres");
  // Times count from 1 January 1970, a Thursday, so day 4 is the first Monday.
  constexpr std::int64_t minute = 60'000, day = 1440 * minute, monday = 4 * day;
  CHECK(FormatDuration(125 * minute) == "2 h 05");
  CHECK(FormatDuration(minute / 2) == "1 min");
  CHECK(FormatDuration(day + 180 * minute) == "1 j 03 h");
  // At the very moment of renewal a whole week is left, not zero.
  CHECK(UntilWeeklyRenewal(monday) == 7 * day);
  CHECK(UntilWeeklyRenewal(monday - minute) == minute);
}
