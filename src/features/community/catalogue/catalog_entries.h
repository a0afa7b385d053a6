/*
 * Declares the two writers of the catalogue: one fills list rows, the other the pane for the
 * selected puzzle. Both keep references to the view and the ratings, which therefore have to
 * outlive them.
 */
#pragma once
// How the catalogue shows a puzzle: as a row of its list, and in the pane beside it.

#include "features/community/catalogue/catalog_ratings.h"
#include "features/community/catalogue/community_catalog_view.h"
#include "features/social/moderation/report_target.h"

namespace features {

ReportTarget ReportTargetOf(const core::PuzzleData& puzzle);

class CatalogRowFiller {
 public:
  // An upper bound for both sides together; a row with fewer widgets shows fewer.
  static constexpr std::size_t MaxRowUnits = 5;

  CatalogRowFiller(const CommunityCatalogView& view, const CatalogRatings& ratings, PuzzleCast cast)
      : _view(view), _ratings(ratings), _cast(cast) {}
  void FillRow(CommunityCatalogRowView& row, const core::PuzzleData& puzzle, std::optional<std::size_t> rank) const;

 private:
  std::string SubLine(const core::PuzzleData& puzzle) const;
  void FillRank(CommunityCatalogRowView& row, std::optional<std::size_t> rank) const;
  void FillRowUnits(CommunityCatalogRowView& row, const core::PuzzleData& puzzle) const;
  void FillRatings(CommunityCatalogRowView& row, const core::PuzzleData& puzzle) const;

  const CommunityCatalogView& _view;
  const CatalogRatings& _ratings;
  PuzzleCast _cast;
};

class CatalogPreview {
 public:
  CatalogPreview(CommunityCatalogView& view, const CatalogRatings& ratings) : _view(view), _ratings(ratings) {}
  // Null hides the pane's content. The cast comes with each call, while the row filler keeps the
  // one it was built with.
  void RenderPreview(const core::PuzzleData* puzzle, PuzzleCast cast);

  PreviewedBoard& Board() { return _board; }

 private:
  void RenderFacts(const core::PuzzleData& puzzle);
  void OfferReport(const core::PuzzleData& puzzle);

  CommunityCatalogView& _view;
  const CatalogRatings& _ratings;
  // Its initialiser uses _view, so it has to stay declared after it.
  PreviewedBoard _board{_view, {400, 320}};
  // Set once the text beside the report button has been narrowed, which must happen only once.
  bool _mobileReportPlaced = false;
};

}  // namespace features
