#pragma once
// The search field over a list. It waits until the player pauses.

#include "features/community/lists/puzzle_list_view.h"

namespace features {

class PuzzleSearchBox {
 public:
  static constexpr float SearchDebounceSec = 0.35f;
  // The text is trimmed. Who types or submits the same text again may want another try.
  using Search = std::function<void(const std::string& text, bool mayRetry)>;

  PuzzleSearchBox(PuzzleListView& view, Search search);
  void Frame();
  void Cancel() { _searchAt.reset(); }
  void RefreshBorder();

 private:
  void Apply(bool mayRetry);

  PuzzleListView& _view;
  Search _search;
  std::optional<double> _searchAt;
};

}  // namespace features
