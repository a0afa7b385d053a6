#pragma once
// What the server plays by and gives away, from the files in assets/server.

#include <map>
#include <string>
#include <vector>

#include "base/descriptor.h"
#include "net/wire/economy_records.h"
#include "net/wire/puzzle_records.h"
#include "net/wire/ranking_records.h"
#include "net/wire/tournament_records.h"

namespace server {

struct Waits {  // in milliseconds
  int botForLonely = 10'000;        // who waits alone for a match gets a bot
  int introAfterFirst = 50'000;     // the first turn's clock waits this long for the other players
  int versusIntro = 25'000;         // in tower defence, where nobody says when it is over
  int versusAbsence = 10'000;       // so long the others wait there for who has lost the connection
  int playbackAfterFirst = 30'000;  // and those of later turns
  int playbackAtMost = 150'000;
  int latePlans = 1'000;            // clients send their plans when the clock has run out
  int botShowsFrom = 2'000;         // bots have planned at once, but take their time to say so
  int botShowsUntil = 6'000;
  int silence = 30'000;             // a player who isn't heard of for so long has lost the connection
  int comeBack = 90'000;
  int emotesAfterEnd = 180'000;
  int awayFromLobby = 60'000;
  int invitation = 120'000;
  int versusGathering = 20'000;     // then a search for tower defence makes do with those that are there
  int searchSilence = 30'000;       // a search that isn't heard of for so long ends
  int acceptance = 15'000;
  int draftIntro = 25'000;          // the first phase waits this long for the players
  int lateChoices = 2'000;          // clients send them when the clock has run out
  int rewards = 0;                  // after the end of a match
  int balancesAfterQuest = 1'500;
  FIELDS(Waits, botForLonely, introAfterFirst, versusIntro, versusAbsence, playbackAfterFirst, playbackAtMost,
         latePlans, botShowsFrom, botShowsUntil, silence, comeBack, emotesAfterEnd, awayFromLobby, invitation,
         versusGathering, searchSilence, acceptance, draftIntro, lateChoices, rewards, balancesAfterQuest)
};

struct Rules {  // rules.json
  std::string minVersion;
  std::string guestDomain;  // of the addresses that clients invent for guests
  std::string duelMap, arenaMap;  // the second, for tournaments, has the tiles of the first
  int startEnergy = 50;
  int turnSeconds = 45;
  std::vector<std::string> starters;  // champions of a new player, and of who plays without a draft
  std::vector<std::string> botNames;
  Waits waits;
  FIELDS(Rules, minVersion, guestDomain, duelMap, arenaMap, startEnergy, turnSeconds, starters, botNames, waits)
};

struct LevelGift {
  int every = 1;  // levels
  int gold = 0;
  int diamonds = 0;
  std::vector<std::string> chests;
  std::vector<std::string> items;  // those that the player doesn't have yet
  FIELDS(LevelGift, every, gold, diamonds, chests, items)
};

struct Prize {
  int weight = 1;
  std::string type;                // "GOLD", "DIAMONDS", "XP", or that of its items
  std::vector<std::string> items;  // all equally likely
  int least = 0, most = 0;         // how much of it; for an item, the gold that stands in for one that is owned
  FIELDS(Prize, weight, type, items, least, most)
};

struct LootTable {
  std::map<std::string, std::vector<std::string>> chests;  // for each card the pool that it is drawn from
  std::map<std::string, std::vector<Prize>> pools;
  FIELDS(LootTable, chests, pools)
};

struct Economy {  // economy.json
  int firstLevelXp = 40;
  int moreXpEachLevel = 10;
  int mostLevelXp = 300;
  int lastLevel = 100;
  std::vector<LevelGift> levelGifts;
  int goldForWin = 30;
  int goldForDraw = 20;
  int goldForLoss = 10;
  int starterGold = 500;  // of an account that is no guest's
  LootTable loot;
  std::vector<net::TDRewardInfo> tdRewards;  // of first wins in solo tower defence
  std::array<std::string, 4> tdChests;       // which kind their chests are, by tier
  FIELDS(Economy, firstLevelXp, moreXpEachLevel, mostLevelXp, lastLevel, levelGifts, goldForWin, goldForDraw,
         goldForLoss, starterGold, loot, tdRewards, tdChests)
};

struct CommonItems {  // by the keys of "inventoryResult"
  std::vector<std::string> hiddenChampions;
  std::vector<std::string> freeAvatars, freeBorders, freeNameStyles, freePlates, freeVoices;
  std::vector<std::string> secretBorders, secretNameStyles, secretPlates, secretVoices;  // until they are owned
  std::string defaultAvatarId, defaultBorderId, defaultNameStyleId, defaultPlateId;
  FIELDS(CommonItems, hiddenChampions, freeAvatars, freeBorders, freeNameStyles, freePlates, freeVoices, secretBorders,
         secretNameStyles, secretPlates, secretVoices, defaultAvatarId, defaultBorderId, defaultNameStyleId,
         defaultPlateId)
};

struct Offer {
  std::string type;  // "PAWN_UNLOCK", "PAWN_SKIN", "__KING_SKIN", "RIDOZ", "BOAT" or "EMOTE"
  std::string id;
  int gold = 0, diamonds = 0;  // 0: not sold for that
  int discount = 0;            // percent
  FIELDS(Offer, type, id, gold, diamonds, discount)
};

struct Shop {  // shop.json
  std::vector<Offer> offers;
  std::vector<std::string> freeRotation;  // champions that anybody may play now
  CommonItems commonItems;
  FIELDS(Shop, offers, freeRotation, commonItems)
};

struct TournamentPlan {
  std::string id;
  int everyMinutes = 0;  // 0: only on a developer's command
  int atMinute = 0;      // of that period, counted from midnight in UTC
  int opensMinutesBefore = 30;
  net::TournamentSummaryInfo terms;
  FIELDS(TournamentPlan, id, everyMinutes, atMinute, opensMinutesBefore, terms)
};

struct TournamentBots {  // who take the free places
  std::vector<std::string> names, avatars, borders;
  int leastRating = 60, mostRating = 160;
  int gameSeconds = 45;  // between two of them; then a coin decides
  FIELDS(TournamentBots, names, avatars, borders, leastRating, mostRating, gameSeconds)
};

struct TournamentCalendar {  // tournaments.json
  std::vector<TournamentPlan> plans;
  TournamentBots bots;
  FIELDS(TournamentCalendar, plans, bots)
};

struct Campaign {  // campaigns.json
  std::string campaignId, displayName;
  std::vector<std::string> puzzleIds;  // its levels; those of the list follow them
  std::string listId;
  std::string metric = "stars";  // or "completions"
  std::string source = "campaign";  // of its prizes, as players are told it
  std::vector<net::PuzzleCampaignMilestoneInfo> milestones;
  FIELDS(Campaign, campaignId, displayName, puzzleIds, listId, metric, source, milestones)
};

struct QuestTemplate {
  std::string id;
  std::string condition;  // see quests/quest_book.cpp
  int target = 1;
  std::string reward;     // "GOLD", "DIAMONDS", "XP" or "CHEST"
  int amount = 1;
  std::string chest;
  std::map<std::string, std::string> text;  // by language
  FIELDS(QuestTemplate, id, condition, target, reward, amount, chest, text)
};

struct Quests {  // quests.json
  std::vector<std::vector<QuestTemplate>> daily, weekly;  // for each card, the quests that take turns on it
  FIELDS(Quests, daily, weekly)
};

struct LadderCrowd {  // what made-up players are made of
  std::vector<std::string> firstWords, lastWords, borders, nameStyles;
  int avatars = 1;  // "avatar_1" and so many more
  FIELDS(LadderCrowd, firstWords, lastWords, borders, nameStyles, avatars)
};

struct LadderRules {  // ladder.json
  int seasonDays = 28;
  std::map<std::string, std::string> seasonNames;  // by language; they take the season's number
  std::vector<net::SeasonTierInfo> tiers;
  LadderCrowd crowd;
  FIELDS(LadderRules, seasonDays, seasonNames, tiers, crowd)
};

struct Apologies {  // apologies.json, for what the store could not keep
  std::map<std::string, std::string> text;     // by language
  std::map<std::string, std::string> answers;  // by action, the message whose refusal the player's screen understands
  FIELDS(Apologies, text, answers)
};

struct Data {
  Rules rules;
  Economy economy;
  Shop shop;
  TournamentCalendar tournaments;
  LadderRules ladder;
  std::vector<Campaign> campaigns;
  std::map<std::string, std::map<std::string, std::string>> friendRefusals;  // by reason and language
  std::map<std::string, std::map<std::string, std::string>> puzzleRefusals;
  Apologies apologies;
  std::string folder;  // for files that are seldom needed
  Quests quests;
};

Data ReadData(const std::string& folder);  // throws for a file that cannot be read, and names the place

struct PuzzleFixture;
std::vector<PuzzleFixture> ReadDrawnFixtures(const std::string& file);

}  // namespace server
