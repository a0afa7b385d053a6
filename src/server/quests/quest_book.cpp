/*
 * Works out a player's current quests from the time and the offered templates, and keeps their
 * progress in the user. A book is built for one moment: the constructor lists the current quests,
 * sets aside earlier ones that were finished but not claimed, and drops the rest from the user.
 * Advance and Claim change the list and the user alike, and saving is left to the caller.
 */
#include "server/quests/quest_book.h"

#include "core/achievements/achievement_tally.h"
#include "server/match/duel.h"

namespace server {
namespace {

constexpr std::int64_t dayLength = 86'400'000;
// 1970 began on a Thursday. Day 3, a Sunday, gives (3 + 3) / 7 = 0, and day 4 gives 7 / 7 = 1, so
// weeks turn on Mondays.
constexpr int daysFromMondayTo1970 = 3;

bool Has(const std::vector<core::QuestInfo>& quests, std::string_view key) {
  return std::ranges::find(quests, key, &core::QuestInfo::QuestKey) != quests.end();
}

}  // namespace

// Giving up at once is no match played.
Deeds DeedsOfMatch(int turns, bool hasWon) {
  if (!turns) return {};
  return {{"PLAY_GAMES", 1}, {"WIN_GAMES", hasWon}, {"PLAY_TURNS", turns}};
}

Deeds DeedsOnBoard(const Duel& duel, const core::AchievementTally& tally, bool hasWon) {
  if (duel.turns.empty()) return {};
  bool isTournament = duel.state.MatchType == core::MatchType::Tournament;
  Deeds deeds{{"WIN_DUELS", static_cast<int>(tally.Get("duels_won"))},
              {"EVOLVE", static_cast<int>(tally.Get("evolves"))},
              {"TOURNAMENT_PLAY", isTournament},
              {"TOURNAMENT_WIN", isTournament && hasWon}};
  // Kills of all sorts add up: 2 and 1 under "kills." and 1 in king_duel_kills make 4.
  for (const auto& [stat, count] : tally.Add)
    if (stat.starts_with("kills.") || stat == "king_duel_kills") deeds["KILL_PAWNS"] += static_cast<int>(count);
  return deeds;
}

QuestBook::QuestBook(User& user, const Quests& quests, std::int64_t now) : _user(user) {
  std::int64_t day = now / dayLength, week = (day + daysFromMondayTo1970) / 7;
  // Each inner list is a slot whose templates take turns, and must not be empty: of three, day
  // 20000 takes index 20000 % 3 = 2. FindOverdue has to wait for the current quests, as it leaves
  // them out.
  for (const auto& turns : quests.daily) Add(turns.at(static_cast<std::size_t>(day) % turns.size()), "DAILY", day);
  for (const auto& turns : quests.weekly) Add(turns.at(static_cast<std::size_t>(week) % turns.size()), "WEEKLY", week);
  FindOverdue(quests.daily, "DAILY");
  FindOverdue(quests.weekly, "WEEKLY");
  std::erase_if(user.quests,
                [this](const auto& kept) { return !Has(_list, kept.first) && !Has(_overdue, kept.first); });
}

void QuestBook::Add(const QuestTemplate& quest, const std::string& period, std::int64_t number) {
  std::string key = quest.id + "_" + std::to_string(number);
  // Leaves the progress alone if the user already has this quest.
  _user.quests.try_emplace(key);
  _list.push_back(Describe(quest, period, key));
}

void QuestBook::FindOverdue(const std::vector<std::vector<QuestTemplate>>& offered, const std::string& period) {
  // Cutting a key at its last underscore lets ids hold some themselves: a_b_20000 belongs to a_b.
  // Looking in _overdue keeps a template offered in two slots from being owed twice.
  for (const auto& turns : offered)
    for (const QuestTemplate& quest : turns)
      for (const auto& [key, kept] : _user.quests)
        if (key.substr(0, key.rfind('_')) == quest.id && !kept.isClaimed && kept.progress >= quest.target &&
            !Has(_list, key) && !Has(_overdue, key))
          _overdue.push_back(Describe(quest, period, key));
}

core::QuestInfo QuestBook::Describe(const QuestTemplate& quest, const std::string& period,
                                    const std::string& key) const {
  const QuestProgress& kept = _user.quests.at(key);
  // A template that lacks the user's language must have French, or this throws.
  std::string text = quest.text.at(quest.text.contains(_user.language) ? _user.language : "fr");
  return {.QuestKey = key,
          .TemplateId = quest.id,
          .DisplayName = text,
          .Description = text,
          .ConditionType = quest.condition,
          .Progress = kept.progress,
          .Target = quest.target,
          .Claimed = kept.isClaimed,
          .RewardType = quest.reward,
          .RewardAmount = quest.amount,
          .RewardChestId = quest.chest,
          .QuestPeriod = period,
          .GameMode = quest.condition.starts_with("TOURNAMENT_") ? "TOURNAMENT" : "ANY"};
}

std::vector<net::CompletedQuestInfo> QuestBook::Advance(const Deeds& deeds) {
  std::vector<net::CompletedQuestInfo> completed;
  for (core::QuestInfo& quest : _list) {
    auto deed = deeds.find(quest.ConditionType);
    if (deed == deeds.end() || quest.Progress >= quest.Target) continue;
    // Adds no more than is missing, and nothing for a negative count: 8 of 10 with a deed of 5
    // becomes 10. Finished quests are skipped above, so none is reported again.
    quest.Progress += std::clamp(deed->second, 0, quest.Target - quest.Progress);
    _user.quests[quest.QuestKey].progress = quest.Progress;
    if (quest.Progress == quest.Target)
      completed.push_back({quest.QuestKey, quest.DisplayName, quest.RewardType, quest.RewardAmount});
  }
  return completed;
}

std::optional<core::QuestInfo> QuestBook::Claim(const std::string& questKey) {
  auto quest = std::ranges::find(_list, questKey, &core::QuestInfo::QuestKey);
  if (quest == _list.end() || quest->Claimed || quest->Progress < quest->Target) return std::nullopt;
  quest->Claimed = _user.quests[questKey].isClaimed = true;
  return *quest;
}

std::vector<core::QuestInfo> QuestBook::ClaimOverdue() {
  // Once the user is saved without them, no later book can find them owed.
  for (const core::QuestInfo& quest : _overdue) _user.quests.erase(quest.QuestKey);
  return std::exchange(_overdue, {});
}

}  // namespace server
