/*
 * Feeds news lists to the running main menu and checks what the widget, the article window, the
 * countdowns, the markdown and the picture crop make of them. Most cases start from WithNews,
 * which waits for the server's first list; Hear then puts another in its place without the
 * network. The list lives in NewsClient's static state, so whatever a case hears replaces what the
 * game received at the start.
 */
#include "base/clock.h"
#include "base/files.h"
#include "engine/objects/world.h"
#include "features/news/articles/news_article_view.h"
#include "features/news/news_client.h"
#include "features/news/news_markdown.h"
#include "features/news/news_widget.h"
#include "features/news/news_window.h"
#include "features/news/tiles/news_backdrop.h"
#include "features/quests/window/quest_window_panel.h"
#include "running_game.h"

using namespace features;

namespace {

// Takes the same way in as a message from the server. The text must be valid JSON, since value()
// is called on the parse result without a check.
void Hear(const std::string& json) { NewsClient::OnReceived(base::Json::Parse(json).value()); }

struct WithNews : RunningGame {
  WithNews() : RunningGame({.scene = "MainMenu"}) {
    // The list arrives after the sign-in, so a case that read Items() at once would find it empty.
    RunUntil([] { return !NewsClient::Items().empty(); }, 10);
  }
  void HearExamples() {
    ::Hear(R"({"newsItems":)" + base::ReadFile(engine::FindAssetFile("bench/news.json")).value() + "}");
  }
};

}  // namespace

TEST_CASE("a tile beside the map opens its article, which counts all as seen and leads on") {
  WithNews game;
  CHECK(NewsClient::UnseenCount() == 3);
  game.Do("wait 0.5; click News_welcome; wait 0.2");
  CHECK(game.Shows("Pour commencer"));
  CHECK(NewsClient::UnseenCount() == 0);
  game.Do("click CHAMPIONS; wait 0.2");
  CHECK(!game.world().FindObject("Band_welcome"));
  CHECK(game.Shows("DÉCOUVRIR KYRIA"));
  // The filter CHAMPIONS has removed the band of the welcome article, so TOUT must bring it back
  // before it can be clicked.
  game.Do("click TOUT; wait 0.1; click Band_welcome; wait 0.1; click ctaButton; wait 0.5");
  CHECK(!game.world().Find<NewsWindow>());
  CHECK(QuestWindowPanel::IsOpenNow());
}

TEST_CASE("each template of the news tells what its data say") {
  WithNews game;
  game.HearExamples();
  const std::pair<const char*, std::vector<const char*>> articles[] = {
      {"tournament", {"ouvrent 30 min avant", "BO1, finale en BO3", "12 / 32 joueurs", "VOIR LE TOURNOI"}},
      {"results", {"Finale 2 à 1 contre Bob", "Cleo, en 14 tours", "Bob, par forfait", "2  ·  1"}},
      {"swiss", {"5 - 0", "Ronde suisse"}},
      {"offer", {"Plus que", "80 diamants", "À ouvrir dès l'achat"}},
      {"season", {"Le podium de Saison 1", "1820 ELO", "Du 1er juin au 31 août"}},
      {"patch", {"<link=\"https://example.org\">"}},
      {"plain", {"Encore 1 j "}}};
  for (const auto& [id, texts] : articles) {
    REQUIRE(NewsWindow::Show(id));
    game.Run(0.1);
    for (std::string text : texts) CHECK_MESSAGE(game.Shows(text), text);
  }
  NewsWindow::Show("results");
  game.Do("wait 0.1; click REVOIR; wait 0.5");
  CHECK(game.Shows("Replay introuvable"));
  game.Do("key Escape; wait 0.1");
  CHECK(!game.world().Find<NewsWindow>());
}

TEST_CASE("a replay that the line lost is asked for again") {
  WithNews game;
  game.HearExamples();
  REQUIRE(NewsWindow::Show("results"));
  // The answer gets lost instead of refused, so the window can show neither the replay nor an
  // error until the request is repeated after the next sign-in.
  game.standIn.Command("fault Ann replayData Swallow");
  game.Do("wait 0.1; click REVOIR; wait 0.5");
  CHECK(!game.Shows("Replay introuvable"));
  game.network().Disconnect();
  game.standIn.SignIn("Ann");
  game.Run(1);
  CHECK(game.Shows("Replay introuvable"));
}

TEST_CASE("a pack names a content even when its amount is 0") {
  WithNews game;
  std::string examples = base::ReadFile(engine::FindAssetFile("bench/news.json")).value();
  // Must match the spacing in the asset exactly: if find() came back with npos, replace() would
  // throw. Just the first match is changed.
  std::string_view diamonds = R"("amount": 80)";
  examples.replace(examples.find(diamonds), diamonds.size(), R"("amount": 0)");
  Hear(R"({"newsItems":)" + examples + "}");
  REQUIRE(NewsWindow::Show("offer"));
  game.Run(0.1);
  CHECK(game.Shows("0 diamant"));
}

TEST_CASE("the widget has its whole list again after it was hidden") {
  WithNews game;
  game.Run(0.5);
  NewsWidget& widget = *game.world().Find<NewsWidget>();
  float height = widget.transform().Size().y;
  REQUIRE(height > 300);
  // Hides the widget, then shows it again, with time after both for the layout to settle.
  for (bool isShown : {false, true}) {
    widget.object().SetActive(isShown);
    game.Run(0.2);
  }
  CHECK(widget.transform().Size().y == doctest::Approx(height));
}

TEST_CASE("countdowns go by the server's clock, and a torn list changes nothing") {
  WithNews game;
  constexpr std::int64_t now = 1'000'000'000'000, minute = 60'000;
  // Doubled braces are literal ones for Format. The message also sets the server's time, from
  // which the countdowns below are reckoned, and its null title must not cost the item.
  Hear(base::Format(R"({{"newsItems": [{{"id": "a", "title": null}}], "serverNowUtc": {0}}})", now));
  Hear(R"({"newsItems": 5})");
  CHECK(NewsClient::Items().size() == 1);
  CHECK(NewsClient::CountdownMs(now + 90 * minute) == "1 h 30 min");
  // Minutes are rounded up: 59 min and 1 s give "60 min", not "1 h". A moment already reached
  // gives an empty text.
  CHECK(NewsClient::CountdownMs(now + 59 * minute + 1000) == "60 min");
  CHECK(NewsClient::CountdownMs(now).empty());
}

TEST_CASE("an open article follows the time, and keeps its place") {
  WithNews game;
  std::int64_t now = base::UtcMilliseconds();
  // The text stops before the value of serverNowUtc, so that the same list can be sent with two
  // different times. The start lies 10 minutes ahead, the opening of registration 2 minutes.
  std::string list = base::Format(
      R"({{"newsItems": [{{"id": "cup", "template": "tournament", "dest": {{"kind": "tournament"}}, "extra": {{"tournament":)"
      R"( {{"status": "registration", "startAt": {0}, "registrationOpensAt": {1}}}}}}}], "serverNowUtc": )",
      now + 600'000, now + 120'000);
  Hear(list + std::to_string(now) + "}");
  REQUIRE(NewsWindow::Show("cup"));
  game.Run(0.1);
  // The second pair of parentheses is needed because doctest can't take && apart inside CHECK.
  CHECK((game.Shows("VOIR LE TOURNOI") && game.Shows("Tournoi dans 10 min")));
  auto* article = game.world().Find<NewsArticleView>();
  // Three minutes later by the server's clock: registration has been open for one, and 10 - 3 = 7
  // remain until the start. No frame runs before the checks, so the open article has to change
  // while the message is being received.
  Hear(list + std::to_string(now + 180'000) + "}");
  CHECK((game.Shows("S'INSCRIRE") && game.Shows("Inscriptions ouvertes") && game.Shows("Départ dans 7 min")));
  CHECK(game.world().Find<NewsArticleView>() == article);
}

TEST_CASE("whoever reads an article keeps the line when another item changes") {
  WithNews game;
  std::string article = R"({"id": "long", "template": "announce", "body": {"fr": ")";
  // The doubled backslash leaves \n for JSON to turn into a line break. Sixty lines make the
  // article long enough to scroll.
  for (int i = 0; i < 60; ++i) article += "- a\\n";
  article += "\"}}";
  Hear(R"({"newsItems": [)" + article + R"(, {"id": "other"}]})");
  REQUIRE(NewsWindow::Show("long"));
  game.Run(0.1);
  game.world().Find<NewsArticleView>()->bodyScroll->SetPosition({0, 0.4f});
  // The article itself stays the same but moves from first to second place, so the reader's
  // position can't hang on the index in the list.
  Hear(R"({"newsItems": [{"id": "new"}, )" + article + "]}");
  game.Run(0.1);
  CHECK(game.world().Find<NewsArticleView>()->bodyScroll->Position().y == doctest::Approx(0.4));
}

TEST_CASE("the markdown of the news") {
  // What doesn't fit the syntax stays as typed: stars between digits, a colour of three digits
  // along with its closing tag, a link without https.
  const std::pair<const char*, const char*> cases[] = {
      {"**a** *b* 2*3*4", "<b>a</b> <i>b</i> 2*3*4"},
      {"~~a~~ {c:#102030}b{/c} {c:#123}c{/c}", "<s>a</s> <color=#102030>b</color> {c:#123}c{/c}"},
      {"[a](https://b) [c](http://d)", "<link=\"https://b\"><color=#abcdef><u>a</u></color></link> [c](http://d)"},
      {"12) a", "<indent=4%><color=#abcdef><b>12.</b></color>  a</indent>"},
      {"## **a**\r\n\r\n - b\n\n", "<size=118%><b><color=#abcdef><b>a</b></color></b></size>\n\n - b"},
      {" \n\n", ""}};
  for (auto [raw, rich] : cases) CHECK(NewsMarkdown::ToTmp(raw, "#abcdef") == rich);
  // A section carries its title and its number of bullets. The bullet before the first heading
  // belongs to none, and B, which has no bullets, is left out.
  CHECK(NewsMarkdown::Sections("- x\n# A\n- a\n* b\n# B") == std::vector<NewsMarkdown::Section>{{"A", 2}});
}

TEST_CASE("a picture is cut to fill its area around its focus") {
  // The square area takes the full height of 1080, so (1920 - 1080) / 2 = 420 is cut off at the
  // left. In the next case the area is twice as wide as high: 1000 x 500, centred on 0.48 of the
  // height, starts at 480 - 250 = 230.
  CHECK(NewsBackdrop::CropToArea({1920, 1080}, {50, 50}, 0.5f) == Rect{420, 0, 1080, 1080});
  CHECK(NewsBackdrop::CropToArea({1000, 1000}, {200, 100}, 0.48f) == Rect{0, 230, 1000, 500});
}

TEST_CASE("who signs in next sees no news of the player before, but his own at once") {
  WithNews game;
  game.network().Disconnect();
  game.standIn.SignIn("Bob");
  // Checked before any frame runs, so that Ann's list can't linger until Bob's arrives.
  CHECK(NewsClient::Items().empty());
  game.Run(1);
  CHECK_FALSE(NewsClient::Items().empty());
}
