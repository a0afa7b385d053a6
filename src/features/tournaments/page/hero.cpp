/*
 * Draws the head of the chosen tournament and decides which one call to action it offers. Render
 * paints theme, name, status and facts, then RenderCall picks timer and button by status:
 * registration, a lobby waiting for the player, a tournament in progress, or its end. What the
 * main button does is stored in _mainAction while drawing and run later by PressMain. _shift
 * remembers how far the prize box has pushed the layout, so drawing again doesn't push it twice.
 */
#include "features/tournaments/page/hero.h"

#include "features/tournaments/page/overview_pane.h"
#include "features/tournaments/registration.h"
#include "ui/tooltip/reward_tooltip.h"

namespace features::tournament_page {
namespace {

void ApplyTheme(TournamentPageView& view, const ui::TournamentTheme& theme) {
  SetColor(view.heroFill, theme.Background);
  for (auto panel : {view.heroBorder, view.panelBorder}) SetBorder(panel, theme.Deep);
  SetBorder(view.emblemRing, theme.Accent);
  SetColor(view.emblemRays, theme.AccentA(0.35f));
  SetColor(view.kickerText, theme.Accent);
  for (Ref<Graphic> title : view.themedTitles) SetColor(title, theme.Accent);
  SetColor(view.nameText, theme.Text);
  for (Ref<ui::MenuTab> tab : view.detailTabs) {
    tab->activeBorder = tab->activeText = theme.Accent;
    SetColor(tab->glow, theme.AccentA(0.12f));
    // Selecting the tab as it already was makes it take up the colours just set.
    tab->SetSelected(tab->Selected());
  }
}

// A narrow fact may still fit behind a wide one that didn't.
void HideFactsBeyond(Object& row) {
  // Widths are read below, so the layout must be up to date first.
  engine::RebuildLayout(row);
  const auto* layout = row.Get<engine::Row>();
  float spacing = layout ? layout->spacing : 8, taken = 0;
  for (Object* fact : row.Children()) {
    float width = engine::PreferredSize(fact).x;
    // In a row of 300 with spacing 8, facts of 120, 200 and 100 keep the first and the last: 128 +
    // 200 is too much, 128 + 100 fits. The extra 1 tolerates a slight overshoot.
    if (taken + width > row.transform().Size().x + 1) fact->SetActive(false);
    else taken += width + spacing;
  }
}

void RenderFacts(const Drawing& page) {
  if (!page.view.factsRow) return;
  WriteFacts(page.view.factTemplate, page.view.factsRow, ShortFacts(page.summary));
  HideFactsBeyond(*page.view.factsRow);
}

// Shows only that one.
void SetCta(TournamentPageView& view, Part which, const std::string& label = {}) {
  const std::pair<Part, Ref<Text>> calls[] = {{view.ctaMain, view.ctaMainLabel},
                                              {view.ctaSecondary, view.ctaSecondaryLabel},
                                              {view.ctaOff, view.ctaOffLabel},
                                              {view.ctaDone, view.ctaDoneLabel}};
  for (const auto& [call, words] : calls) {
    SetActive(call, call.Get() == which.Get());
    if (call.Get() == which.Get()) SetText(words, Upper(label));
  }
}

void SetTimer(const Drawing& page, const std::string& label, const std::string& value) {
  SetText(page.view.timerLabel, Upper(label));
  Write(page.view.timerValue, value, page.theme.Text);
}

void SetCountdown(const Drawing& page, const std::string& label, std::int64_t deadline) {
  // The empty value also resets the colour to that of the theme, so a caller that wants another
  // must set it afterwards. Add then writes the time.
  SetTimer(page, label, {});
  page.countdowns.Add(page.view.timerValue, deadline);
}

void RenderProgress(const Drawing& page) {
  const Summary& summary = page.summary;
  if (summary.format == "swiss")
    SetTimer(page, Loc::TOr("tournament.timer.round", "Ronde"),
             base::Format("{0} / {1}", summary.currentSwissRound, summary.swissRounds));
  else SetTimer(page, Loc::TOr("tournament.timer.live", "Matches en cours"), std::to_string(summary.liveMatchCount));
  // Without details, or with nothing to watch, no call is shown, as RenderCall has hidden them
  // before.
  if (page.detail && std::ranges::any_of(page.detail->matches, IsWatchable))
    SetCta(page.view, page.view.ctaSecondary, Loc::TOr("tournament.watch_a_match", "Regarder un match"));
}

// A status other than finished shows no number. A finished tournament shows the player's place, as
// a rank label followed by the player count, or the count alone when finalRank is below 1.
void RenderEnd(const Drawing& page) {
  const Summary& summary = page.summary;
  std::string players = std::to_string(summary.playerCount);
  if (summary.status != "finished") return SetTimer(page, Loc::TOr("tournament.cancelled", "Annulé"), {});
  if (summary.finalRank < 1) return SetTimer(page, Loc::TOr("tournament.side.players", "Inscrits"), players);
  SetTimer(page, Loc::TOr("tournament.timer.your_place", "Ta place"),
           TournamentClient::RankLabel(summary.finalRank, summary.finalRankTo) + " / " + players);
  SetColor(page.view.timerValue, page.theme.Accent);
}

}  // namespace

void Hero::Render(const Drawing& page) {
  TournamentPageView& view = page.view;
  const Summary& summary = page.summary;
  ApplyTheme(view, page.theme);
  SetText(view.nameText, match::DisplayName(summary));
  SetAlpha(view.emblemGroup, IsOver(summary) ? 0.5f : 1);
  PaintStatus(summary, view.statusChip);
  bool isInRounds = summary.status == "running" && summary.format == "swiss";
  SetText(view.kickerText, Upper(isInRounds ? RoundLabel(summary) : DateAndTime(summary.startAt)));
  RenderFacts(page);
  RenderCall(page);
  RenderHighlight(page);
}

// The action may draw the page, and so replace itself.
void Hero::PressMain() const {
  // The copy keeps the running function alive while _mainAction is replaced, and an empty action
  // does nothing.
  if (std::function<void()> action = _mainAction) action();
}

void Hero::RenderCall(const Drawing& page) {
  TournamentPageView& view = page.view;
  // Starts with no call and no link, so the branches below switch on just what they need.
  SetCta(view, nullptr);
  SetActive(view.subLink, false);
  if (page.summary.status == "registration") return RenderRegistration(page);
  if (page.summary.status != "running") return RenderEnd(page);
  TournamentClient::Lobby lobby = MyLobby(page.summary, page.detail);
  if (!lobby) return RenderProgress(page);
  SetCountdown(page, Loc::TOr("tournament.timer.forfeit", "Avant forfait"), lobby->match.lobbyDeadline);
  SetColor(view.timerValue, urgentInk);
  SetCta(view, view.ctaMain, Loc::TOr("tournament.go_to_match", "Aller au match"));
  // Captured by value, since the button may be pressed after this drawing has ended.
  _mainAction = [lobby] { TournamentClient::GoToMatch(lobby); };
}

void Hero::RenderRegistration(const Drawing& page) {
  TournamentPageView& view = page.view;
  const Summary& summary = page.summary;
  if (match::RegistrationPending(summary)) {
    SetCountdown(page, Loc::TOr("tournament.timer.reg_opens", "Inscriptions dans"), summary.registrationOpensAt);
    // Lets Countdowns::HasOpened tell when this opening has passed.
    page.countdowns.WatchOpening(summary.registrationOpensAt);
    return SetCta(view, view.ctaOff,
                  Loc::TOr("tournament.reg_at", "Inscriptions à {0}", DateAndTime(summary.registrationOpensAt)));
  }
  SetCountdown(page, Loc::TOr("tournament.timer.starts", "Début dans"), summary.startAt);
  if (summary.registered) {
    SetCta(view, view.ctaDone, Loc::TOr("tournament.registered", "Inscrit"));
    SetActive(view.subLink, true);
    return SetText(view.subLinkLabel, Loc::TOr("tournament.unregister", "Se désinscrire"));
  }
  SetCta(view, view.ctaMain, Loc::TOr("tournament.register", "S'inscrire"));
  // Copies the whole summary, because page only refers to it and may be gone when the button is
  // pressed.
  _mainAction = [summary] { AskToRegister(summary); };
}

void Hero::RenderHighlight(const Drawing& page) {
  TournamentPageView& view = page.view;
  if (!view.highlightBox) return;
  const std::string& itemId = page.summary.highlightItemId;
  ui::CosmeticInfo item = itemId.empty() ? ui::CosmeticInfo() : ui::CosmeticIconResolver::Resolve(itemId);
  // Without an id the info stays empty and has no icon, which hides the box.
  bool isShown = item.Icon && page.summary.status != "cancelled";
  SetActive(view.highlightBox, isShown);
  // Called before the early return, so that the room is given back when the box is hidden.
  ShiftForHighlight(view, isShown ? view.highlightExtraHeight : 0);
  if (!isShown) return;

  using content::CosmeticRarityInfo;
  Color color = item.Rarity ? CosmeticRarityInfo::Border(*item.Rarity) : page.theme.Accent;
  SetSprite(view.highlightIcon, item.Icon);
  SetBorder(view.highlightBorder, color);
  SetColor(view.highlightGlow, color.WithAlpha(0.3f));
  std::string rarity = item.Rarity ? " · " + CosmeticRarityInfo::Name(*item.Rarity) : "";
  Write(view.highlightKicker, Upper(Loc::TOr("tournament.highlight.kicker", "À gagner") + rarity), color);
  std::string name = Loc::TOr("text.quoted", "« {0} »", item.Name);
  SetText(view.highlightName,
          item.TypeLabel.empty() ? item.Name : Loc::TOr("tournament.highlight.item", "{0} {1}", item.TypeLabel, name));
  std::string text = match::HighlightText(page.summary).value_or("");
  SetText(view.highlightText, text);
  SetActive(view.highlightText, !text.empty());
  ui::RewardChipHover::Attach(*view.highlightBox, itemId, false);
}

// The hero grows, strip and tabs move, the panel shrinks.
void Hero::ShiftForHighlight(TournamentPageView& view, float extra) {
  // Only the difference to the last shift is applied. With y pointing up, going from 0 to 60 gives
  // -60, drawing again with 60 gives 0, and going back to 0 gives 60.
  Vec2 down{0, std::exchange(_shift, extra) - extra};
  auto move = [](Part part, Vec2 bottom, Vec2 top) {
    if (!part) return;
    engine::Transform& place = part->transform();
    place.SetOffsets(place.OffsetMin() + bottom, place.OffsetMax() + top);
  };
  // Moving only the bottom edge makes the hero taller, moving both keeps the height of strip and
  // tabs, and moving only the top makes the panel shorter.
  move(view.heroRect, down, {});
  move(view.stripRect, down, down);
  move(view.detailTabsRect, down, down);
  move(view.panelRect, {}, down);
}

}  // namespace features::tournament_page
