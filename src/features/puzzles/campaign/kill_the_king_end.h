#pragma once
// What the end screen says after a level of the campaign: a title, a line of advice, the gauge, three buttons.

#include "features/puzzles/campaign/campaign_record.h"
#include "features/puzzles/play/puzzle_end_panels.h"
#include "match/end/end_request.h"

namespace features {

struct KillTheKingEnd {
  struct Ways {
    std::function<void()> onRetry, onNext, onList;
  };
  // False for what is no level of the campaign.
  static bool TryShow(const PuzzleResult& result, const PuzzleListSO* list, const Ways& ways);

  static match::EndRequest RequestFor(const PuzzleResult& result, const Ways& ways);  // without the campaign's figures
  static std::string BuildLine(const PuzzleResult& result);
  static void FillCampaign(match::KtkEnd& end, std::span<const CampaignTier> tiers,
                           const std::function<bool(int stars)>& isPending);
};

}  // namespace features
