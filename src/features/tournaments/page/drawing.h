/*
 * Holds what one drawing of the tournament page passes around: the view to fill, the data to show,
 * the theme, and the labels that must go on ticking. The parts of the page take a Drawing by const
 * reference and can still add to its Countdowns, since a const struct doesn't make const what its
 * reference members refer to. The colours and small painters here tell the player's own rows and
 * names from the others.
 */
#pragma once
// What all parts of the page are drawn with.

#include "features/parts.h"
#include "features/tournaments/page/queries.h"
#include "features/tournaments/page/tournament_views.h"
#include "ui/loc/loc.h"
#include "ui/widgets/tournament_theme.h"

namespace features::tournament_page {

using base::Upper, ui::Loc, ui::Rgb;

// The labels that count down, and the next registration to open. Each drawing of the page begins anew.
class Countdowns {
 public:
  void Add(Ref<Text> label, std::int64_t deadline, std::string format = "{0}");
  void WatchOpening(std::int64_t at);
  void Tick() const;
  bool HasOpened() const { return _openingAt > 0 && TournamentClient::ServerNowMs() >= _openingAt; }

 private:
  struct Countdown {
    Ref<Text> label;
    std::int64_t deadline;
    std::string format;
    void Write() const;
  };
  std::vector<Countdown> _all;
  std::int64_t _openingAt = 0;
};

// Refers to its data without owning them, so it must not outlive them.
struct Drawing {
  TournamentPageView& view;
  Countdowns& countdowns;
  const Summary& summary;
  const Detail* detail;  // none until it has come
  // Looked up from summary, which must therefore be declared before it: members are initialized in
  // the order of declaration.
  const ui::TournamentTheme& theme = ui::TournamentTheme::For(summary.theme);
};

constexpr Color ownInk = Rgb(0x9FC0FF), ownBorder = Rgb(0x4F8BFF), ownFill = Rgb(0x1C2F78);
constexpr Color rowBorder = Rgb(0x22306A), rowFill = Rgb(0x17234C), boxBorder = Rgb(0x2B3A7A);
constexpr Color goldInk = Rgb(0xF4D98C), urgentInk = Rgb(0xFFD36B), liveInk = Rgb(0xFF8A9B), faintInk = Rgb(0x8F9BD0);
inline Color InkOf(const std::string& userId) { return IsMe(userId) ? ownInk : Color{}; }

inline void Clear(Part container) {
  if (container) container->ClearChildren();
}
inline void SetGlow(Ref<Graphic> glow, Color color, bool isOn) {
  SetColor(glow, color);
  if (glow) glow->isVisible = isOn;
}
template <class RowView>
void PaintRow(RowView& row, bool isOwn) {
  SetColor(row.fill, isOwn ? ownFill : rowFill);
  SetBorder(row.border, isOwn ? ownBorder : rowBorder);
}

void PaintStatus(const Summary& tournament, Ref<TournamentStatusView> status);
void WriteMatchStatus(const Drawing& page, Ref<Text> label, const Match& match);
void Spectate(const std::string& gameId);

}  // namespace features::tournament_page
