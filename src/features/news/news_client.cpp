/*
 * Keeps the last list of news and answers questions about it. Request asks the server, OnReceived
 * reads the reply, and Feed::Replace stores the list and raises Changed, on which listeners can
 * read Items again. The state lives in Feed, a system of the current world, apart from the ids
 * already seen, which are in the stored settings. Countdowns go by the server's clock, worked out
 * from the time sent with a reply.
 */
#include "features/news/news_client.h"

#include "base/clock.h"
#include "base/date.h"
#include "base/json.h"
#include "base/log.h"
#include "base/storage.h"
#include "engine/objects/world.h"
#include "features/news/news_markdown.h"
#include "net/connection/connection.h"
#include "net/network_manager.h"
#include "net/social/profile_channel.h"
#include "ui/loc/loc.h"
#include "ui/style/rgb.h"

namespace features {
namespace {

using ui::Loc, ui::Rgb;

constexpr double secondsBetweenRequests = 20;

struct Feed {
  explicit Feed(engine::World&) {
    // The news go with the player: leaving empties the list and tells the listeners.
    left = net::NetworkManager::Instance().OnPlayerLeft.Connect([this] { Replace({}); });
  }
  // The handler holds a pointer to this feed, so it must be gone before the feed is.
  ~Feed() { left.Disconnect(); }

  void Replace(std::vector<NewsItemInfo> news) {
    // The list is in place before the event, so listeners read the new one.
    items = std::move(news);
    NewsClient::Changed.Raise();
  }

  std::vector<NewsItemInfo> items;
  // Server time minus local time; while no reply has brought a time it is zero and NowMs gives the
  // local clock.
  std::int64_t serverOffsetMs = 0;
  double lastRequest = 0, lastConnection = -1;  // that it went out on, by when it was opened
  bool isSubscribed = false;
  base::Connection left;
};

Feed& TheFeed() { return engine::World::Current().System<Feed>(); }

// Gives the two largest units, cut down: 93,600,000 ms, or 26 hours, is one day and two hours.
// Below an hour the minutes are rounded up, so 61,000 ms gives 2, and nothing goes below 1, not
// even a time that is past.
std::string TimeLeft(std::int64_t left) {
  constexpr std::int64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;
  if (left >= day) return Loc::TOr("news.cd.days", "{0} j {1} h", left / day, left % day / hour);
  if (left >= hour) return Loc::TOr("news.cd.hours", "{0} h {1} min", left / hour, left % hour / minute);
  return Loc::TOr("news.cd.min", "{0} min", std::max<std::int64_t>(1, (left + minute - 1) / minute));
}

}  // namespace

const std::vector<NewsItemInfo>& NewsClient::Items() { return TheFeed().items; }

void NewsClient::Request(bool force) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (!network.IsConnected()) return;
  Feed& feed = TheFeed();
  // The flag is swapped in one step, so the handler is connected once per feed, however often news
  // are requested.
  if (!std::exchange(feed.isSubscribed, true)) network.profiles.OnNewsReceived.Connect(&OnReceived);
  double now = engine::Time().realTime;
  // The wait holds within one connection. After a request at second 100, one at 110 is dropped and
  // one at 120 goes out; after a reconnect the next goes out at once, since the opening time
  // differs.
  bool isAnswered = feed.lastConnection == network.connection.OpenedAt();
  if (!force && isAnswered && now - feed.lastRequest < secondsBetweenRequests) return;
  feed.lastRequest = now;
  feed.lastConnection = network.connection.OpenedAt();
  network.profiles.GetNews();
}

void NewsClient::OnReceived(const base::Json& json) {
  NewsListMessage message;
  // An unreadable reply is logged and the list so far stays.
  if (auto problem = base::ReadJson(json, message, {.nullOverwrites = true}))
    return base::LogWarning("[News] newsList illisible : " + *problem);
  // Set before the list is replaced, so that listeners already count down by the new clock. With
  // the server at 1,000,000 and this device at 997,000 the offset is 3,000. A reply without a time
  // keeps the last offset.
  if (message.serverNowUtc > 0) TheFeed().serverOffsetMs = message.serverNowUtc - base::UtcMilliseconds();
  TheFeed().Replace(std::move(message.newsItems));
}

void NewsClient::SetItemsForPreview(std::vector<NewsItemInfo> items) { TheFeed().Replace(std::move(items)); }

std::int64_t NewsClient::NowMs() { return base::UtcMilliseconds() + TheFeed().serverOffsetMs; }

// An end that cannot be read gives an empty text, unlike one that is past.
std::string NewsClient::Countdown(const NewsItemInfo& item) {
  auto end = base::ParseDate(item.endsAt);
  return end ? TimeLeft(*end - NowMs()) : "";
}

std::string NewsClient::CountdownMs(std::int64_t endMs) { return NowMs() < endMs ? TimeLeft(endMs - NowMs()) : ""; }

// An unreadable date becomes 0, which is long past, so the result is empty.
std::string NewsClient::CountdownTo(std::string_view iso) { return CountdownMs(base::ParseDate(iso).value_or(0)); }

bool NewsClient::IsSeen(const NewsItemInfo& item) {
  std::string seen = base::StoredSettings().Text(SeenPref);
  // Compares whole ids, so a stored a12 does not make a1 seen. An item without an id counts as
  // unseen.
  return !item.id.empty() && std::ranges::count(base::Split(seen, "|"), item.id);
}

int NewsClient::UnseenCount() { return static_cast<int>(std::ranges::count(Items(), false, &IsSeen)); }

// Writes the present ids over the stored ones, so the setting grows no longer than the list. An id
// that was absent at that moment counts as unseen if it comes back.
void NewsClient::MarkAllSeen() {
  base::StoredSettings().SetText(SeenPref, base::Join(Items(), "|", &NewsItemInfo::id));
  base::StoredSettings().Flush();
  Changed.Raise();
}

// The player's language first, then French, then an empty text. A translation of mere white space
// counts as missing.
std::string NewsClient::Pick(const NewsText& text) {
  auto own = text.find(std::string(ui::GameLanguageExtensions::Code(ui::LocalizationManager::Language())));
  if (own != text.end() && !base::Trim(own->second).empty()) return own->second;
  return text.contains("fr") ? text.at("fr") : "";
}

bool NewsClient::Says(const NewsText& text) { return !base::Trim(Pick(text)).empty(); }

std::string NewsClient::Subtitle(const NewsItemInfo& item) {
  return base::Replace(Pick(item.subtitle), "{countdown}", Countdown(item));
}

std::string NewsClient::Cta(const NewsItemInfo& item) {
  return Says(item.cta) ? Pick(item.cta) : Loc::TOr("news.open", "OUVRIR");
}

std::string NewsClient::BodyRich(const NewsItemInfo& item) {
  return NewsMarkdown::ToTmp(BodyRaw(item), AccentHex(item));
}

// A view into the item's own text, to be used while the item lives.
std::string_view NewsClient::AccentHex(const NewsItemInfo& item) { return base::Trim(item.accent); }

// The item's accent wins if it can be read as a colour, then the colour of its type, then a
// neutral one. TypeLabel knows the same five types, so a new one belongs in both.
Color NewsClient::TypeColor(const NewsItemInfo& item) {
  static const std::map<std::string, std::uint32_t> colors{
      {"tournament", 0x7FB0FF}, {"champion", 0xC9A6FF}, {"balance", 0x6FE0C6}, {"patch", 0x8FDCFF}, {"shop", 0xFFB347}};
  auto found = colors.find(base::Lower(item.type));
  return ParseColor(AccentHex(item), Rgb(found == colors.end() ? 0xCFD6F5 : found->second));
}

std::string NewsClient::TypeLabel(const NewsItemInfo& item) {
  std::string type = base::Lower(item.type);
  if (type == "tournament") return Loc::TOr("news.type.tournament", "TOURNOI");
  if (type == "champion") return Loc::TOr("news.type.champion", "NOUVEAU CHAMPION");
  if (type == "balance") return Loc::TOr("news.type.balance", "ÉQUILIBRAGE");
  if (type == "patch") return Loc::TOr("news.type.patch", "NOTE DE VERSION");
  if (type == "shop") return Loc::TOr("news.type.shop", "BOUTIQUE");
  return Loc::TOr("news.type.other", "NEWS");
}

}  // namespace features
