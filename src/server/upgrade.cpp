#include "server/upgrade.h"

#include <algorithm>

#include "base/log.h"
#include "base/text.h"
#include "server/players/users.h"
#include "server/puzzles/puzzle_bounds.h"
#include "server/puzzles/puzzle_shelf.h"
#include "server/social/players_text.h"

// Records are changed as they are written: today's types would lose what they don't know any more.
template <>
struct base::Describe<base::Json> {
  static bool Read(const Json& from, const Type&, void* value, std::string&) {
    detail::As<Json>(value) = from;
    return true;
  }
  static void Write(const Type&, const void* value, JsonWriter& to) { to.Value(detail::As<Json>(value)); }
  static constexpr CustomOps ops{.read = &Read, .write = &Write};
  static constexpr Type Make() { return {.kind = Kind::Custom, .name = "json", .size = sizeof(Json), .custom = &ops}; }
};

namespace server {
namespace {

using base::Json;

// Broken records stay as they are, and the log names them.
template <class Change>
void ForEach(Store& store, std::string_view kind, Change change) {
  for (const std::string& id : store.Ids(kind))
    if (auto record = store.LoadSound<Json>(kind, id)) change(id, *record);
}

Json Without(std::string_view key, const Json& record) {
  std::vector<Json::Member> members = record.Members();
  std::erase_if(members, [key](const Json::Member& member) { return member.first == key; });
  return Json::Object(std::move(members));
}

// Format 1: medals, and what lists show of a player, are records beside the account. Only sound ids have a medal.
void PartAccounts(Store& store) {
  ForEach(store, "user", [&store](const std::string& id, const Json& user) {
    if (!user.IsObject()) return;
    Json card;
    for (const char* key : {"username", "avatarId", "borderId", "nameStyleId"}) card.Set(key, user[key]);
    store.Save("player card", id, card);
    if (!user["completedPuzzles"].Exists()) return;
    std::vector<Json::Member> medals = user["completedPuzzles"].Members();
    std::erase_if(medals, [](const Json::Member& medal) { return !IsId(medal.first); });
    if (!store.Has("medals", id)) store.Save("medals", id, Json::Object(std::move(medals)));
    store.Save("user", id, Without("completedPuzzles", user));
  });
}

// Format 2: each turn of a running duel is a record of its own.
void PartDuels(Store& store) {
  ForEach(store, "duel", [&store](const std::string& id, const Json& duel) {
    if (!duel["turns"].Exists()) return;
    for (int number = 0; const Json& plans : duel["turns"].Items())
      store.Save("turn of " + id, std::to_string(number++), plans);
    store.Save("duel", id, Without("turns", duel));
  });
}

// Format 3: puzzles have a cover for lists, a tally of who has solved them, and a list of their newest comments.
void CoverPuzzles(Store& store) {
  constexpr int mostComments = 200;
  Users users(store);
  PuzzleShelf shelf(store, users);
  for (const std::string& id : store.Ids("puzzle")) {
    if (!store.Has("cover of a puzzle", id))
      if (auto puzzle = shelf.FindSound(id)) shelf.KeepCover(*puzzle);
    if (store.Has("puzzle with a list of comments", id)) continue;
    std::vector<Json> solvers = store.LoadAll<Json>("completion of " + id);
    std::ranges::stable_sort(solvers, {}, [](const Json& solver) { return solver["RatedAt"].Text(); });
    for (const Json& solver : solvers)
      if (!solver["RatedComment"].Text().empty()) store.Save("comment on " + id, solver["UserId"].Text(), true);
    store.KeepNewest("comment on " + id, mostComments);
  }
  for (const char* past : {"puzzle with a list of comments", "trend of a puzzle"}) store.KeepNewest(past, 0);
}

// Format 4: comments and chats hold no line separators.
void JoinLines(Store& store) {
  for (const std::string& kind : store.Kinds()) {
    bool isChat = kind.starts_with("chat of ");
    if (!isChat && !kind.starts_with("completion of ")) continue;
    const char *key = isChat ? "content" : "RatedComment", *id = isChat ? "messageId" : "UserId";
    for (Json& said : store.LoadAll<Json>(kind)) {
      std::string text = PlayersText(said[key].Text(), 500);
      if (text == said[key].Text()) continue;
      said.Set(key, text);
      store.Save(kind, said[id].Text(), said);
    }
  }
}

// Each leads to the next format, and is kept whole or not at all.
constexpr struct {
  std::string_view what;
  void (*change)(Store&);
} steps[] = {{"accounts", PartAccounts}, {"duels", PartDuels}, {"puzzles", CoverPuzzles}, {"texts", JoinLines}};
constexpr int newest = std::size(steps);

}  // namespace

Store OpenStore(const std::string& path) {
  Store store(path);
  int version = store.Version();
  if (version > newest)
    throw std::runtime_error(base::Format(
        "store {0}: a later version of the server has written it (format {1}, this one knows {2}); start that one, or "
        "choose another file",
        path, version, newest));
  if (version == 0 && store.Kinds().empty()) store.SetVersion(version = newest);  // a new one
  for (; version < newest; ++version) {
    base::LogInfo(base::Format("store {0}: bringing its {1} to format {2}", path, steps[version].what, version + 1));
    store.Begin();
    steps[version].change(store);
    store.SetVersion(version + 1);
    store.Commit();
  }
  return store;
}

}  // namespace server
