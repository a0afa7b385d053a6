/*
 * Keeps achievement pages in the store and turns counted totals into reached levels. The counting
 * calls open a page, change its totals, save it and mark the player as touched; Settle later takes
 * the marked players, and Unlock compares their totals with the catalogue. One rarity record,
 * shared by all players, follows along: it grows by a player when a page is made and by a holder
 * when a level is unlocked. The marks live in memory, outside the store.
 */
#include "server/achievements/achievement_book.h"

#include "net/wire/achievement_records.h"
#include "server/achievements/achievement_stats.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/users.h"
#include "server/profiles/careers.h"
#include "server/store.h"

namespace server {
namespace {

using core::AchievementCatalog;

constexpr std::string_view pageKind = "achievements", rarityKind = "achievement rarity", everybody = "all";

}  // namespace

// Counts reached levels instead of looking for the highest: two of three gives 2. Callers use the
// count as a position, which fits as long as levels are reached in their order.
int AchievementPage::LevelOf(const core::AchievementDef& def) const {
  auto isReached = [this](const core::AchievementLevel& level) { return unlockedAt.contains(level.Api); };
  return static_cast<int>(std::ranges::count_if(def.Levels, isReached));
}

// With 3 holders among 12 players this gives 25. A level without holders returns before the
// division, and Open counts a player before Unlock can add a holder, so `players` isn't 0 when it
// divides.
float AchievementRarity::PercentOf(const std::string& api) const {
  auto found = holders.find(api);
  return found == holders.end() ? 0 : 100 * static_cast<float>(found->second) / static_cast<float>(players);
}

AchievementBook::AchievementBook(const Parts& parts) : _parts(parts) {
  for (const std::string& id : parts.data.shop.commonItems.hiddenChampions) _hiddenChampions.insert(id);
}

// Not a pure read: asking for the page of a named player who has none creates and saves it.
// Someone without a name gets an empty page that isn't stored.
AchievementPage AchievementBook::PageOf(const UserId& userId) {
  return Open(_parts.users.Get(userId)).value_or(AchievementPage());
}

AchievementRarity AchievementBook::Rarity() {
  return _parts.store.Load<AchievementRarity>(rarityKind, everybody).value_or(AchievementRarity());
}

// None for who has no name yet. What a player starts with is written on a new page without a word.
std::optional<AchievementPage> AchievementBook::Open(const User& user) {
  auto page = _parts.store.Load<AchievementPage>(pageKind, user.id);
  if (page || !user.Exists()) return page;
  AchievementRarity rarity = Rarity();
  ++rarity.players;
  // Saved before Unlock, which loads and saves the same record itself. Saving this copy afterwards
  // would wipe out the holders added there. The page needs no save here, because Unlock does it.
  _parts.store.Save(rarityKind, everybody, rarity);
  CountMedalStats(page.emplace().totals, _parts.users.MedalsOf(user.id));
  Unlock(user, *page);
  return page;
}

void AchievementBook::SaveDisplay(const UserId& userId, const std::string& titleApi,
                                  const std::vector<std::string>& showcase) {
  auto page = Open(_parts.users.Get(userId));
  if (!page) return;
  page->titleApi = titleApi;
  page->showcase = showcase;
  _parts.store.Save(pageKind, userId, *page);
}

// --- counting ---

void AchievementBook::Count(const UserId& userId, const std::function<void(core::StatTotals&)>& count) {
  auto page = Open(_parts.users.Get(userId));
  if (!page) return;
  // Open comes first, so a new page has its starting levels before this count is added. What the
  // count itself reaches is then left for Settle to announce.
  count(page->totals);
  _parts.store.Save(pageKind, userId, *page);
  Touch(userId);
}

void AchievementBook::Add(const UserId& userId, const std::string& stat) {
  Count(userId, [&stat](core::StatTotals& totals) { ++totals[stat]; });
}

void AchievementBook::AddOnce(const UserId& userId, const std::string& stat, const std::string& thing) {
  // The mark is stored per stat and player, with the thing as its key, so the same thing can still
  // count for another stat or another player.
  std::string counted = stat + " of " + userId;
  if (_parts.store.Load<bool>(counted, thing)) return;
  _parts.store.Save(counted, thing, true);
  Add(userId, stat);
}

void AchievementBook::Raise(const UserId& userId, const std::string& stat, std::int64_t atLeast) {
  Count(userId, [&](core::StatTotals& totals) { RaiseStat(totals, stat, atLeast); });
}

// --- unlocking ---

void AchievementBook::Settle(Telling telling) {
  // Takes the whole set and leaves an empty one, so a Touch during the loop waits for the next
  // Settle instead of changing the set being walked. A player touched many times is handled once.
  for (const UserId& userId : std::exchange(_touched, {})) {
    User user = _parts.users.Get(userId);
    auto page = Open(user);
    if (!page) continue;
    std::vector<net::AchievementUnlock> unlocks = Unlock(user, *page);
    if (!unlocks.empty() && telling == Telling::Aloud) Tell(userId, std::move(unlocks));
  }
}

std::vector<net::AchievementUnlock> AchievementBook::Unlock(const User& user, AchievementPage& page) {
  // Brings in what follows from the player's account and career before comparing. This is why
  // Touch is enough when no total was counted.
  CountStandingStats(page.totals, user, _parts.careers.Get(user.id), _parts.data.shop.commonItems);
  AchievementCatalog::Ids known;
  for (const auto& [api, moment] : page.unlockedAt) known.insert(api);

  std::vector<net::AchievementUnlock> unlocks;
  for (std::string_view api : AchievementCatalog::NewlyReached(page.totals, known, _hiddenChampions)) {
    auto [def, index] = AchievementCatalog::TryFindLevel(api);
    unlocks.push_back({def->Id, std::string(api), index + 1});
    page.unlockedAt[std::string(api)] = _parts.clock.Now();
  }
  // Saved even without a new level, since the totals may have changed above and Open relies on
  // this save for a new page.
  _parts.store.Save(pageKind, user.id, page);
  if (unlocks.empty()) return unlocks;

  AchievementRarity rarity = Rarity();
  for (const net::AchievementUnlock& unlock : unlocks) ++rarity.holders[unlock.api];
  _parts.store.Save(rarityKind, everybody, rarity);
  return unlocks;
}

// Where the rewards of a match are late, this stays behind them.
void AchievementBook::Tell(const UserId& userId, std::vector<net::AchievementUnlock> unlocks) {
  net::AchievementsUnlocked notice{std::move(unlocks)};
  if (int late = _parts.data.rules.waits.rewards) _parts.connections.SendIn(late, userId, notice);
  else _parts.connections.Send(userId, notice);
}

}  // namespace server
