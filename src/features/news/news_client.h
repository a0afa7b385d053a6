#pragma once
// The news as the server last told them, which of them the player has seen, and their texts in the player's language.

#include "features/common.h"
#include "features/news/news_records.h"

namespace features {

struct NewsClient {
  static constexpr std::size_t CompactCount = 3;  // shown beside the map
  static constexpr std::string_view SeenPref = "Quenvale.NewsSeen";

  static inline base::Event<> Changed;  // the list, or what was seen of it

  static const std::vector<NewsItemInfo>& Items();
  static void Request(bool force);  // else at most every twenty seconds
  static void OnReceived(const base::Json& json);
  static void SetItemsForPreview(std::vector<NewsItemInfo> items);

  static std::int64_t NowMs();                             // by the server's clock
  static std::string Countdown(const NewsItemInfo& item);  // stays at one minute
  static std::string CountdownMs(std::int64_t endMs);      // these two are empty once it is over
  static std::string CountdownTo(std::string_view iso);

  static bool IsSeen(const NewsItemInfo& item);
  static int UnseenCount();
  static void MarkAllSeen();

  static std::string Pick(const NewsText& text);
  static bool Says(const NewsText& text);  // more than white space
  static std::string Title(const NewsItemInfo& item) { return Pick(item.title); }
  static std::string Subtitle(const NewsItemInfo& item);
  static std::string Cta(const NewsItemInfo& item);
  static std::string BodyRaw(const NewsItemInfo& item) { return Pick(item.body); }
  static bool HasBody(const NewsItemInfo& item) { return Says(item.body); }
  static std::string BodyRich(const NewsItemInfo& item);
  static std::string_view AccentHex(const NewsItemInfo& item);

  static Color ParseColor(std::string_view hex, Color fallback) { return base::ParseColor(hex).value_or(fallback); }
  static Color TypeColor(const NewsItemInfo& item);
  static std::string TypeLabel(const NewsItemInfo& item);
};

}  // namespace features
