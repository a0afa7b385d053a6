/*
 * Answers the clients' achievement requests: a full list for one player, short displays for many,
 * a new title with pins, and reports of what just the client can notice. The handlers read pages
 * and rarity from the book, shape them into wire records and send them back to the sender. Changes
 * also go through the book; the desk keeps no player state of its own.
 */
#include "server/achievements/achievement_desk.h"

#include "net/wire/achievement_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/users.h"

namespace server {
namespace {

using core::AchievementCatalog, core::AchievementDef, core::AchievementLevel;

// Both limits are inclusive: 3 pins and 100 players pass, 4 and 101 don't.
constexpr std::size_t mostPins = 3, mostDisplays = 100;

net::AchievementEntry EntryOf(const AchievementDef& def, const AchievementPage& page, const AchievementRarity& rarity,
                              const AchievementCatalog::Ids& hiddenChampions) {
  net::AchievementEntry entry{def.Id, std::string(def.Category), std::string(def.Champion)};
  entry.level = page.LevelOf(def);
  // Has to follow the line that sets the level, because IsUnlocked is asked of this half-filled
  // entry. A hidden achievement stops being marked as hidden once it is unlocked.
  entry.hidden = def.Hidden && !entry.IsUnlocked();
  // Looks the total up with `find`, so a stat that was never counted leaves the entry's value at
  // its default.
  if (auto total = page.totals.find(def.Stat); total != page.totals.end()) entry.value = total->second;
  for (const AchievementLevel& level : def.Levels) {
    auto reached = page.unlockedAt.find(level.Api);
    // The threshold can depend on the hidden champions, so it is worked out here instead of copied
    // from the level. A moment of 0 means not reached.
    entry.levels.push_back({level.Api, AchievementCatalog::EffectiveThreshold(def, level, hiddenChampions),
                            std::string(level.Tier), level.Stars, level.StarGroup,
                            reached == page.unlockedAt.end() ? 0 : reached->second, rarity.PercentOf(level.Api)});
  }
  return entry;
}

const AchievementLevel* HighestReached(const AchievementPage& page, const std::string& id) {
  const AchievementDef* def = AchievementCatalog::Find(id);
  int reached = def ? page.LevelOf(*def) : 0;
  // Two reached levels give the one at index 1. Null covers both an unknown id and an achievement
  // without a reached level, so callers needn't tell them apart.
  return reached > 0 ? &def->Levels[static_cast<std::size_t>(reached - 1)] : nullptr;
}

net::PlayerDisplayInfo DisplayOf(const UserId& userId, const AchievementPage& page, const AchievementRarity& rarity) {
  net::PlayerDisplayInfo display{userId, page.titleApi};
  if (!page.titleApi.empty()) display.titlePercent = rarity.PercentOf(page.titleApi);
  // A pin names an achievement, and its level is looked up anew each time, so it shows progress
  // made since it was pinned. Pins without a reached level are left out.
  for (const std::string& id : page.showcase)
    if (const AchievementLevel* level = HighestReached(page, id))
      display.showcase.push_back(
          {id, level->Api, std::string(level->Tier), level->Stars, level->StarGroup, rarity.PercentOf(level->Api)});
  return display;
}

// Gives the first reason found, or an empty string when all is well. The title is a level's api,
// while pins are achievement ids. The size is checked before the loop, which keeps the repeated
// counting to 3 pins at most. No title and no pins pass, which clears the display.
std::string WhyNotShown(const AchievementPage& page, const std::string& title, const std::vector<std::string>& pins) {
  if (!title.empty() && !page.unlockedAt.contains(title)) return "titleLocked";
  if (pins.size() > mostPins) return "showcaseFull";
  for (const std::string& id : pins) {
    if (!HighestReached(page, id)) return "achievementLocked";
    if (std::ranges::count(pins, id) > 1) return "pinnedTwice";
  }
  return "";
}

}  // namespace

// One shape for all four actions, each of which reads just its own part; members that a request
// doesn't carry stay empty.
struct AchievementDesk::Request {
  std::string userId;  // empty: the sender
  std::vector<std::string> userIds, showcase;
  std::string titleApi, id;
  FIELDS(Request, userId, userIds, showcase, titleApi, id)
};

// The handlers are bound to `this`, so the desk has to stay alive and in place for as long as the
// actions may call them.
AchievementDesk::AchievementDesk(const Parts& parts) : _parts(parts) {
  parts.actions.On<Request>("getAchievements", std::bind_front(&AchievementDesk::TellAchievements, this));
  parts.actions.On<Request>("getPlayerDisplays", std::bind_front(&AchievementDesk::TellDisplays, this));
  parts.actions.On<Request>("setAchievementDisplay", std::bind_front(&AchievementDesk::SetDisplay, this));
  parts.actions.On<Request>("reportClientAchievement", std::bind_front(&AchievementDesk::TakeReport, this));
}

void AchievementDesk::TellAchievements(const UserId& sender, const Request& ask) {
  const UserId& userId = ask.userId.empty() ? sender : ask.userId;
  net::Achievements answer{userId, _parts.users.Get(userId).Exists()};
  if (answer.found) {
    AchievementPage page = _parts.book.PageOf(userId);
    // Loaded after the page, because PageOf may create it and so raise the player and holder
    // counts. The other way round, the answer would show the old numbers.
    AchievementRarity rarity = _parts.book.Rarity();
    answer.data = {userId, userId == sender, rarity.players};
    for (const AchievementDef& def : AchievementCatalog::All())
      answer.data->achievements.push_back(EntryOf(def, page, rarity, _parts.book.HiddenChampions()));
  }
  _parts.connections.Send(sender, answer);
}

// Bots and strangers get an empty one, so that nobody asks for them again.
void AchievementDesk::TellDisplays(const UserId& sender, const Request& ask) {
  // Checked before a page is opened, since each id costs a lookup in the store and may create a
  // page.
  if (ask.userIds.size() > mostDisplays) throw Ignored("too many players at once");
  AchievementRarity rarity = _parts.book.Rarity();
  net::PlayerDisplayList answer;
  for (const UserId& id : ask.userIds) answer.players.push_back(DisplayOf(id, _parts.book.PageOf(id), rarity));
  _parts.connections.Send(sender, answer);
}

void AchievementDesk::SetDisplay(const UserId& sender, const Request& ask) {
  std::string refusal = WhyNotShown(_parts.book.PageOf(sender), ask.titleApi, ask.showcase);
  if (!refusal.empty()) return _parts.connections.Send(sender, net::AchievementDisplay{.error = refusal});
  // Replaces title and pins together: a request that leaves one out clears it. A refused request
  // has returned by now, so the old display stays as it was.
  _parts.book.SaveDisplay(sender, ask.titleApi, ask.showcase);
  _parts.connections.Send(sender, net::AchievementDisplay{.titleApi = ask.titleApi, .showcase = ask.showcase});
}

void AchievementDesk::TakeReport(const UserId& sender, const Request& ask) {
  const AchievementDef* def = AchievementCatalog::Find(ask.id);
  if (!def || !def->ClientReported) throw Ignored("that is not for a client to say");
  // Asks for at least 1 instead of adding 1, so that repeated reports don't pile up. The level
  // itself is unlocked at the next Settle.
  _parts.book.Raise(sender, def->Stat, 1);
}

}  // namespace server
