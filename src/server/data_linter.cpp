/*
 * Reads the data folder and looks up the names that its files use for maps, items, chests, loot
 * pools and currencies, in the catalogues or in the economy's own tables. LintData builds a linter
 * and calls FindFaults once, which goes through the files one after another. The checks pass what
 * they find to Expect, and Complain adds a line to the shared list of faults. An unknown name
 * doesn't stop the run, so one pass gathers them, while a file that can't be read leaves a single
 * line.
 */
#include "server/data_linter.h"

#include <algorithm>
#include <stdexcept>

#include "base/text.h"
#include "content/catalogues.h"
#include "content/cosmetics/champion_voice_catalog.h"
#include "server/data.h"
#include "server/puzzles/puzzle_fixtures.h"
#include "server/shop/goods.h"

namespace server {
namespace {

using Ids = std::vector<std::string>;

constexpr std::string_view voice = content::ChampionVoiceCatalog::ItemType;
// The types tried for a gift's item, which comes as a bare id. If a type is missing here,
// CheckGifts reports its items as unknown, even when the catalogues have them.
constexpr std::string_view itemTypes[] = {championType, "PAWN_SKIN", "__KING_SKIN", "RIDOZ", "BOAT", "EMOTE",
                                          "AVATAR",     "BORDER",    "NAMESTYLE",   "PLATE", voice};

class DataLinter {
 public:
  // Keeps a reference to the folder's name, so that string has to outlive the linter.
  explicit DataLinter(const std::string& folder) : _folder(folder), _data(ReadData(folder)) {
    // Nothing is kept of the fixtures. They are read so that a failure to read them ends the run
    // here, like one in the data.
    ReadPuzzleFixtures(folder);
  }

  std::vector<std::string> FindFaults() {
    CheckRules("rules.json");
    CheckEconomy("economy.json");
    CheckShop("shop.json");
    CheckQuests("quests.json");
    for (const TournamentPlan& plan : _data.tournaments.plans)
      for (const net::Prizes& prizes : plan.terms.rewards) CheckGifts("tournaments.json", prizes.chests, prizes.items);
    for (const net::Prizes& prizes : _data.ladder.tiers) CheckGifts("ladder.json", prizes.chests, prizes.items);
    for (const Campaign& campaign : _data.campaigns)
      for (const net::Prizes& prizes : campaign.milestones) CheckGifts("campaigns.json", prizes.chests, prizes.items);
    // Moves the list out, so a linter is good for one call.
    return std::move(_faults);
  }

 private:
  void CheckRules(std::string_view file) {
    const Rules& rules = _data.rules;
    for (const std::string& map : {rules.duelMap, rules.arenaMap})
      Expect(content::Get().FindMap(base::Name::Find(map)), file, "map", map);
    CheckItems(file, championType, rules.starters);
  }

  void CheckEconomy(std::string_view file) {
    const Economy& economy = _data.economy;
    for (const auto& [chest, pools] : economy.loot.chests)
      for (const std::string& pool : pools) Expect(economy.loot.pools.contains(pool), file, "pool of loot", pool);
    // A prize without items is money, and its type has to be a currency. With items, the type says
    // what they are: "EMOTE" with two ids makes two look-ups among emotes.
    for (const auto& [name, pool] : economy.loot.pools)
      for (const Prize& prize : pool)
        if (prize.items.empty()) CheckCurrency(file, prize.type);
        else CheckItems(file, prize.type, prize.items);
    for (const LevelGift& gift : economy.levelGifts) CheckGifts(file, gift.chests, gift.items);
    for (const net::TDRewardInfo& reward : economy.tdRewards) CheckGifts(file, {}, reward.items);
    CheckGifts(file, Ids(economy.tdChests.begin(), economy.tdChests.end()), {});
  }

  void CheckShop(std::string_view file) {
    const Shop& shop = _data.shop;
    for (const Offer& offer : shop.offers) {
      CheckItems(file, offer.type, {offer.id});
      // Counts over the whole list for each offer, so an id that is offered twice gives two lines,
      // and one offered three times gives three.
      if (std::ranges::count(shop.offers, offer.id, &Offer::id) > 1)
        Complain(file, base::Format("\"{0}\" is offered twice", offer.id));
    }
    CheckItems(file, championType, shop.freeRotation);
    const CommonItems& common = shop.commonItems;
    CheckItems(file, championType, common.hiddenChampions);
    CheckItems(file, "AVATAR", common.freeAvatars);
    for (const Ids& borders : {common.freeBorders, common.secretBorders}) CheckItems(file, "BORDER", borders);
    for (const Ids& styles : {common.freeNameStyles, common.secretNameStyles}) CheckItems(file, "NAMESTYLE", styles);
    for (const Ids& plates : {common.freePlates, common.secretPlates}) CheckItems(file, "PLATE", plates);
    for (const Ids& lines : {common.freeVoices, common.secretVoices}) CheckItems(file, voice, lines);
  }

  void CheckQuests(std::string_view file) {
    for (const auto& cards : {_data.quests.daily, _data.quests.weekly})
      for (const std::vector<QuestTemplate>& turns : cards)
        for (const QuestTemplate& quest : turns)
          if (quest.reward == "CHEST") CheckGifts(file, {quest.chest}, {});
          else CheckCurrency(file, quest.reward);
  }

  void CheckCurrency(std::string_view file, const std::string& reward) {
    Expect(reward == "GOLD" || reward == "DIAMONDS" || reward == "XP", file, "reward", reward);
  }
  void CheckItems(std::string_view file, std::string_view type, const Ids& ids) {
    for (const std::string& id : ids) Expect(LookUp(type, id).isKnown, file, type, id);
  }
  void CheckGifts(std::string_view file, const Ids& chests, const Ids& items) {
    for (const std::string& id : chests) Expect(_data.economy.loot.chests.contains(id), file, "chest", id);
    // One type that knows the id is enough, and the search stops there. The message says "item",
    // since no single type can be blamed.
    for (const std::string& id : items)
      Expect(std::ranges::any_of(itemTypes, [&](auto type) { return LookUp(type, id).isKnown; }), file, "item", id);
  }

  void Expect(bool isKnown, std::string_view file, std::string_view what, const std::string& id) {
    if (!isKnown) Complain(file, base::Format("unknown {0} \"{1}\"", what, id));
  }
  void Complain(std::string_view file, const std::string& problem) {
    // For the folder "assets/server", an unknown chest "X" in the quests reads:
    // assets/server/quests.json: unknown chest "X".
    _faults.push_back(base::Format("{0}/{1}: {2}", _folder, file, problem));
  }

  const std::string& _folder;
  Data _data;
  std::vector<std::string> _faults;
};

}  // namespace

std::vector<std::string> LintData(const std::string& folder) {
  try {
    // The linter is a temporary that dies with this statement, while the folder it refers to lives
    // until the function returns. Errors that aren't a runtime_error pass on to the caller.
    return DataLinter(folder).FindFaults();
  } catch (const std::runtime_error& unreadable) { return {unreadable.what()}; }
}

}  // namespace server
