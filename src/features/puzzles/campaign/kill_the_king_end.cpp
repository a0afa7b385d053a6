/*
 * Turns the result of a campaign level into a request for the match end screen. RequestFor builds
 * title, outcome, text and buttons from the result alone. TryShow then adds the star totals, and
 * FillCampaign works out the reward tiers from them, so the totals must be set before it runs. The
 * whole build sits in one closure that also travels with the request, so it can be repeated with
 * newer stars and a newer server record.
 */
#include "features/puzzles/campaign/kill_the_king_end.h"

#include "features/puzzles/campaign/campaign_record.h"
#include "features/puzzles/campaign/kill_the_king_panel.h"
#include "match/end/match_end_screen.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using match::KtkEnd, match::MatchEndScreen, ui::Loc, ui::LocFormat;
using Outcome = match::GameOverResult;

// The index counts from 0 and players count from 1: after index 0 the next level is number 2.
int NextNumber(const PuzzleResult& result) { return result.index + 2; }

// The order of the tests matters: three stars win over a first success or a record, and bestBefore
// is compared only once 0 and 3 stars are ruled out. With 2 stars after a best of 1 it is a
// record; with 2 after 2 it is the plain title, shown as a draw.
std::pair<std::string, Outcome> TitleFor(const PuzzleResult& result) {
  if (!result.success) return {Loc::TOr("ktkend.title_fail", "ÉCHEC"), Outcome::Defeat};
  if (result.stars == 3) return {Loc::TOr("ktkend.title_perfect", "PARFAIT !"), Outcome::Victory};
  if (result.stars == 0) return {Loc::TOr("ktkend.title_slow", "TROP LENT"), Outcome::Draw};
  if (result.bestBefore == 0) return {Loc::TOr("ktkend.title_success", "NIVEAU RÉUSSI !"), Outcome::Victory};
  if (result.stars > result.bestBefore) return {Loc::TOr("ktkend.title_record", "NOUVEAU RECORD !"), Outcome::Victory};
  return {Loc::TOr("ktkend.title_success_plain", "NIVEAU RÉUSSI"), Outcome::Draw};
}

std::string OpeningFor(const PuzzleResult& result) {
  if (!result.success) return Loc::TOr("ktkend.failed", "<b>Niveau raté.</b>");
  // Only a first medal of one or two stars gets this opening; three stars and a solve without
  // stars both fall through to the number of turns.
  if (result.bestBefore == 0 && result.stars > 0 && result.stars < 3)
    return Loc::TOr("ktkend.first", "<b>Première étoile !</b>");
  return LocFormat::Plural(result.turns, "ktkend.solved_in");
}

std::string AdviceFor(const PuzzleResult& result) {
  int bronze = result.puzzle.bronzeNbTurns;
  // Tested first, so a weaker attempt is told of the medal it keeps. Past this line stars is at
  // least bestBefore, which is why a bestBefore of 3 below means three stars again.
  if (result.stars < result.bestBefore)
    return Loc::TOr("ktkend.record_kept", "Ton record reste {0}.", MedalName(result.bestBefore));
  if (result.bestBefore == 3) return Loc::TOr("ktkend.all_again", "Toujours les 3 étoiles !");
  if (result.stars == 3) return Loc::TOr("ktkend.all", "Les 3 étoiles, niveau maîtrisé !");
  if (result.stars > 0 && result.bestBefore == 0 && result.hasNext)
    return Loc::TOr("ktkend.unlocked", "Le niveau {0} est débloqué.", NextNumber(result));
  // One or two stars are left here, either without a next level to announce or with an earlier
  // star that had already opened it.
  if (result.stars > 0) return LocFormat::Plural(result.TurnsToSave(), "ktkend.next_star");
  // No star now and none before. The number of turns for bronze is the goal, and the last return
  // adds the level it would open when the puzzle was solved too slowly.
  if (!result.success || !result.hasNext) return LocFormat::Plural(bronze, "ktkend.first_star");
  return Loc::TOr("ktkend.slow_unlock", "{0} pour débloquer le niveau {1}.",
                  LocFormat::Plural(bronze, "ktkend.finish_in"), NextNumber(result));
}

std::optional<KtkEnd::Btn> NextButton(const PuzzleResult& result, std::function<void()> onNext) {
  if (!result.hasNext) return std::nullopt;
  // An earlier star keeps the next level open even if this attempt earned none; the chevrons
  // appear only when this attempt earned one.
  if (std::max(result.stars, result.bestBefore) > 0)
    return KtkEnd::Btn{
        .label = Loc::TOr("ktkend.next", "NIVEAU SUIVANT"), .chevrons = result.stars > 0, .onClick = onNext};
  // The locked button shows the level's number and gets no onClick.
  return KtkEnd::Btn{.label = Loc::TOr("ktkend.level_n", "NIVEAU {0}", NextNumber(result)),
                     .icon = KtkEnd::Icon::Lock,
                     .locked = true};
}

void PlaceButtons(KtkEnd& end, const PuzzleResult& result, const KillTheKingEnd::Ways& ways) {
  using Btn = std::optional<KtkEnd::Btn>;
  Btn retry{{.label = Loc::TOr("ktkend.retry", "RÉESSAYER"), .icon = KtkEnd::Icon::Retry, .onClick = ways.onRetry}};
  Btn list{{.label = Loc::TOr("ktkend.all_levels", "TOUS LES NIVEAUX"),
            .icon = KtkEnd::Icon::List,
            .isList = true,
            .onClick = ways.onList}};
  Btn next = NextButton(result, ways.onNext), none;
  // Without a star, retrying takes the main place; with one, the next level does, or the list
  // after the last level. The three ties must have the same type for the conditional, hence the
  // named empty button none. They hold references, so the buttons are copied into end.
  std::tie(end.left, end.main, end.right) = result.stars == 0 ? std::tie(list, retry, next)
                                            : next            ? std::tie(retry, next, list)
                                                              : std::tie(retry, list, none);
}

}  // namespace

std::string KillTheKingEnd::BuildLine(const PuzzleResult& result) {
  return OpeningFor(result) + " " + AdviceFor(result);
}

match::EndRequest KillTheKingEnd::RequestFor(const PuzzleResult& result, const Ways& ways) {
  auto [title, outcome] = TitleFor(result);
  KtkEnd end{
      .starsNow = result.stars, .bestBefore = result.bestBefore, .line = LocFormat::KeepPunctuation(BuildLine(result))};
  PlaceButtons(end, result, ways);
  return {.outcome = outcome, .resultText = title, .ktk = std::move(end)};
}

// Expects totalBefore, starsNow and bestBefore to be set in end, since the tiers are placed by the
// total before this attempt and the gain is added on top.
void KillTheKingEnd::FillCampaign(KtkEnd& end, std::span<const CampaignTier> unsorted,
                                  const std::function<bool(int)>& isPending) {
  // The span is read-only and may come in any order, while upper_bound needs ascending stars, so a
  // copy is sorted.
  std::vector<CampaignTier> tiers(unsorted.begin(), unsorted.end());
  std::ranges::stable_sort(tiers, {}, &CampaignTier::stars);
  // The first tier strictly above the old total; a tier equal to it counts as passed. With tiers
  // 5, 10 and 20 and a total of 10, next is 20 and the previous milestone is 10.
  auto next = std::ranges::upper_bound(tiers, end.totalBefore, {}, &CampaignTier::stars);
  auto waits = [&](const CampaignTier& tier) { return isPending(tier.stars); };
  end.prevMilestone = next == tiers.begin() ? 0 : std::prev(next)->stars;
  end.nextMilestone = next == tiers.end() ? -1 : next->stars;
  // Only tiers passed before this attempt are counted, not one that it reaches now.
  end.pendingCount = static_cast<int>(std::count_if(tiers.begin(), next, waits));

  TierReward ahead = next == tiers.end() ? TierReward() : MilestoneReward(*next);
  bool showsPending = end.pendingCount > 0 && !end.Reaches();
  // A pendingCount above zero means find_if has a match in the same range, so its result can be
  // dereferenced. The lowest pending tier lends its chest; otherwise the chest is that of the tier
  // ahead.
  TierReward shown = showsPending ? MilestoneReward(*std::find_if(tiers.begin(), next, waits)) : ahead;
  end.chestClosed = shown.closed;
  end.chestOpened = shown.opened;

  end.captionReaching = Loc::TOr("ktkend.next_tier", "PROCHAIN PALIER");
  end.captionReached = Loc::TOr("ktkend.claim_in_list", "À récupérer dans la liste des niveaux");
  // With the next tier at 20, an old total of 14 and a gain of 2, 4 stars are left. Without tiers
  // this caption is not set.
  if (next != tiers.end())
    end.captionRemaining = LocFormat::Plural(next->stars - end.totalBefore - end.Gain(), "ktkend.stars_left");
  else if (!tiers.empty()) end.captionRemaining = Loc::TOr("ktkend.all_tiers", "Tous les paliers sont atteints");
  end.reachedChip = ahead.parts.empty() ? Loc::TOr("ktkend.tier_unlocked_plain", "PALIER DÉBLOQUÉ")
                                        : Loc::TOr("ktkend.tier_unlocked", "PALIER DÉBLOQUÉ · {0}", ahead.Label());
  end.pendingChip = LocFormat::Plural(end.pendingCount, "ktkend.pending");
}

bool KillTheKingEnd::TryShow(const PuzzleResult& result, const PuzzleListSO* list, const Ways& ways) {
  if (!result.puzzle.HasMedals() || !KillTheKingPanel::Handles(list) || !MatchEndScreen::IsAvailable()) return false;
  // The closure outlives this call inside the request, so result and ways are captured by value.
  // The list is kept as a pointer and must stay alive as long.
  auto ask = [result, list, ways] {
    match::EndRequest request = RequestFor(result, ways);
    request.resultColor = MatchEndScreen::Config()->ThemeFor(request.outcome).accent;
    KtkEnd& end = *request.ktk;
    CampaignStars stars = CampaignStars::Of(*list);  // with those of this attempt
    end.totalMax = stars.MaxStars();
    // The stored medals already include this attempt, so its gain is taken off again: a total of
    // 14 with a gain of 2 gives 12 before.
    end.totalBefore = std::max(0, stars.TotalStars() - end.Gain());
    const CampaignRecord& record = KillTheKingPanel::Instance().Record();
    FillCampaign(end, record.Tiers(), [&record](int tier) { return record.IsMilestonePending(tier); });
    return request;
  };
  match::EndRequest request = ask();
  // Calling it later computes the request afresh from the stars and the record of that moment,
  // while the first request uses what is known before the server is asked again.
  request.anew = ask;
  KillTheKingPanel::Instance().RequestCampaign();
  return MatchEndScreen::Show(std::move(request));
}

}  // namespace features
