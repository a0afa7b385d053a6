/*
 * Answers getNews by reading and parsing news.json anew for each request, then sends its items
 * together with the server's time.
 */
#include "server/desks.h"

#include "base/files.h"
#include "server/actions.h"
#include "server/clock.h"
#include "server/connections/connections.h"
#include "server/data.h"

namespace server {

void AnswerNews(const DeskParts& parts) {
  parts.actions.On("getNews", [&parts](const UserId& sender) {
    std::string error;
    std::optional<std::string> text = base::ReadFile(parts.data.folder + "/news.json", &error);
    std::optional<base::Json> items = text ? base::Json::Parse(*text, &error) : std::nullopt;
    // Reached when reading or parsing fails; the throw comes before Send, so half a list never
    // goes out.
    if (!items) throw Ignored("news.json: " + error);
    std::int64_t now = parts.clock.Told(parts.clock.Now());
    auto message = base::Json::Object({{"type", "newsList"}, {"newsItems", *items}, {"serverNowUtc", now}});
    parts.connections.Send(sender, net::Letter("newsList", message.Write()));
  });
}

}  // namespace server
