/*
 * Fills the pane that tells what a tournament pays out and how it is played, and builds the fact
 * lists shown there and in the hero. Both lists start from FormatAndMatches and end with
 * AddPlayersAndAccess; the pane adds more timing facts in between, some of them only when they
 * apply. Render rewrites the facts on each call, while RenderRewards compares a signature of the
 * tiers and leaves the rows alone when it is unchanged.
 */
#include "features/tournaments/page/overview_pane.h"

#include <cmath>

#include "base/json.h"
#include "features/tournaments/page/reward_displays.h"

namespace features::tournament_page {
namespace {

std::vector<Fact> FormatAndMatches(const Summary& summary) {
  std::string format = TournamentClient::FormatLabel(summary);
  if (summary.format == "swiss" && summary.swissRounds > 0) format += ", " + std::to_string(summary.swissRounds);
  return {{Loc::TOr("tournament.side.format", "Format"), format},
          {Loc::TOr("tournament.side.bo", "Matches"), TournamentClient::BoLabel(summary)}};
}

void AddPlayersAndAccess(std::vector<Fact>& facts, const Summary& summary) {
  facts.push_back({Loc::TOr("tournament.side.players", "Inscrits"), PlayersLabel(summary)});
  if (summary.isPrivate)
    facts.push_back(
        {Loc::TOr("tournament.side.access", "Accès"), Loc::TOr("tournament.side.access_password", "Sur mot de passe")});
}

// A turn length below 1 means no limit. The caller has already formatted length by then, so a text
// such as 0 s is thrown away here.
std::string UnlessUnlimited(const Summary& summary, std::string length) {
  return summary.turnDurationSec < 1 ? Loc::TOr("tournament.side.unlimited", "Illimitée") : length;
}

std::string Minutes(int count) { return Loc::TOr("quests.time.minutes", "{0} min", count); }

// 45 gives 45 min, 120 gives 2 h 00 and 95 gives 1 h 35.
std::string LengthOf(int minutes) {
  if (minutes < 60) return Minutes(minutes);
  if (minutes % 60 == 0) return Loc::TOr("tournament.side.full_hours", "{0} h 00", minutes / 60);
  return Loc::TOr("quests.time.hours", "{0} h {1:00}", minutes / 60, minutes % 60);
}

std::vector<Fact> AllFacts(const Summary& summary) {
  std::vector<Fact> facts = FormatAndMatches(summary);
  facts.push_back({Loc::TOr("tournament.side.turn", "Durée des tours"),
                   UnlessUnlimited(summary, base::Format("{0} s", summary.turnDurationSec))});
  // Rounded to whole minutes, with halves going to the even one by default: 90 s become 2 min, and
  // so do 150 s.
  facts.push_back({Loc::TOr("tournament.side.prep", "Délai pour rejoindre"),
                   Minutes(static_cast<int>(std::nearbyint(summary.prepDelaySec / 60.0)))});
  if (int minutes = summary.estimatedDurationMin; minutes > 0)
    facts.push_back({Loc::TOr("tournament.side.duration", "Durée estimée"), LengthOf(minutes)});
  if (summary.status == "registration" && summary.registrationOpensAt > 0)
    facts.push_back({Loc::TOr("tournament.side.registration", "Inscriptions"),
                     Loc::TOr("tournament.side.reg_opens", "{0} min avant le début", MinutesOfRegistration(summary))});
  if (summary.status == "registration" && summary.startWhenFull)
    facts.push_back(
        {Loc::TOr("tournament.side.start", "Départ"), Loc::TOr("tournament.side.start_full", "Dès que c'est complet")});
  AddPlayersAndAccess(facts, summary);
  return facts;
}

std::string PlacesOf(const Tier& tier) {
  // A maxRank below 1 leaves the tier open at the bottom, so only its first place is named,
  // followed by a plus.
  if (tier.maxRank >= 1) return TournamentClient::RankLabel(tier.minRank, tier.maxRank);
  return Loc::TOr("tournament.side.rank_from_short", "{0}+", ui::LocFormat::Ordinal(tier.minRank));
}

}  // namespace

void OverviewPane::RenderRewards(TournamentPageView& view, std::vector<Tier> tiers) {
  // tiers is a copy, so sorting it leaves the order in the summary alone.
  std::ranges::stable_sort(tiers, {}, &Tier::minRank);
  // The fixed start keeps the signature from being empty, so the first drawing and the one after
  // ForgetRewards always go through, even without tiers. The place labels are translated, so a
  // change of language can alter it too.
  std::string signature = "tiers";
  for (const Tier& tier : tiers) signature += PlacesOf(tier) + base::WriteJson(tier);
  if (std::exchange(_rewardsSig, signature) == signature) return;
  Clear(view.rewardsContent);
  std::vector<Ref<Object>> chipRows;
  for (const Tier& tier : tiers) {
    TournamentRewardRowView* row = ShowCopy(view.rewardRowTemplate, view.rewardsContent);
    if (!row) return;
    SetText(row->placeText, PlacesOf(tier));
    PaintPlace(*row, tier.minRank);
    FillRewards(view, row->items, &tier);
    chipRows.push_back(row->items);
  }
  // The chips are fitted last, when all rows are in place and laid out.
  engine::RebuildLayout(view.rewardsContent);
  for (Ref<Object> chips : chipRows) ShrinkToFit(chips, 0);
}

std::vector<Fact> ShortFacts(const Summary& summary) {
  std::vector<Fact> facts = FormatAndMatches(summary);
  // The short form: 90 seconds read 1:30 here, but 90 s in the pane.
  facts.push_back({Loc::TOr("tournament.side.turn_short", "Tours"),
                   UnlessUnlimited(summary, FormatSeconds(summary.turnDurationSec))});
  AddPlayersAndAccess(facts, summary);
  return facts;
}

void WriteFacts(Ref<TournamentFactView> line, Part container, const std::vector<Fact>& facts) {
  Clear(container);
  for (const Fact& fact : facts)
    if (TournamentFactView* copy = ShowCopy(line, container)) {
      SetText(copy->keyText, fact.key);
      SetText(copy->valueText, fact.value);
    }
}

void OverviewPane::Render(TournamentPageView& view, const Summary& summary) {
  RenderRewards(view, summary.rewards);
  SetActive(view.rewardsLegend, std::ranges::any_of(summary.rewards, [](auto& tier) { return !tier.items.empty(); }));
  SetText(view.rewardsLegend, Loc::TOr("tournament.rewards.exclusive",
                                       "Bordures, bandeaux et pseudos de tournoi : exclusifs, jamais en coffre."));
  WriteFacts(view.infoLineTemplate, view.formatContent, AllFacts(summary));
  SetText(view.tiebreakTitle, Upper(Loc::TOr("tournament.tiebreak.heading", "En cas d'égalité")));
  SetText(view.tiebreakText, TournamentClient::TiebreakRulesText());
  SetText(view.rulesNote, Loc::T("tournament.rules_note"));
}

}  // namespace features::tournament_page
