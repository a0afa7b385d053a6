/*
 * Draws the list side of the page from a Listing: the group tabs, the text for an empty group and
 * one card per tournament. RenderList throws the old cards away and builds new ones on each call,
 * so no state lives here. Labels that show a remaining time are handed to Countdowns, and a click
 * on a card goes back to the owner through the listing's `select`.
 */
#include "features/tournaments/page/tournament_list.h"

#include "ui/sound/ui_sfx.h"

namespace features::tournament_page {
namespace {

void RenderListTabs(TournamentPageView& view, ListGroup chosen) {
  // The index is cast to ListGroup below, so these labels must keep the order of that enum.
  const std::string labels[] = {Loc::TOr("tournament.tab.running", "En cours"),
                                Loc::TOr("tournament.tab.upcoming", "À venir"),
                                Loc::TOr("tournament.tab.finished", "Terminés")};
  // The smaller of the two sizes is the limit, so a view with fewer tabs is fine.
  for (std::size_t i = 0; i < std::min(view.listTabs.size(), std::size(labels)); ++i) {
    auto group = static_cast<ListGroup>(i);
    view.listTabs[i]->SetLabel(Upper(labels[i]));
    // The finished tab is given 0 instead of its real number.
    view.listTabs[i]->SetCount(group == ListGroup::Finished ? 0 : static_cast<int>(InGroup(group).size()));
    view.listTabs[i]->SetSelected(group == chosen);
  }
}

std::string EmptyText(ListGroup group) {
  if (group == ListGroup::Running) return Loc::TOr("tournament.empty_running", "Aucun tournoi en cours.");
  if (group == ListGroup::Upcoming)
    return Loc::TOr("tournament.empty_upcoming", "Aucun tournoi annoncé pour le moment.");
  return Loc::TOr("tournament.empty_finished", "Aucun tournoi terminé.");
}

// Writes the one time or progress line of a card. The order of the tests matters: pending
// registration comes first, whatever the status says, and the format only counts once the
// tournament is running.
void WriteWhen(Ref<Text> label, const Summary& one, Countdowns& countdowns) {
  if (match::RegistrationPending(one)) {
    countdowns.Add(label, one.registrationOpensAt, Loc::TOr("tournament.reg_opens_in", "Inscriptions dans {0}"));
    // The opening moment is watched as well as counted down to.
    countdowns.WatchOpening(one.registrationOpensAt);
  } else if (one.status == "registration") {
    countdowns.Add(label, one.startAt, Loc::TOr("tournament.starts_in", "Début dans {0}"));
  } else if (one.status != "running") {
    SetText(label, DateAndTime(one.startAt));
  } else if (one.format == "swiss") {
    SetText(label, RoundLabel(one));
  } else {
    SetText(label, Loc::TOr("tournament.live_matches", "{0} matches en cours", one.liveMatchCount));
  }
}

// Gives the pill's text when no match is waiting, or an empty string for no pill. Being registered
// outranks being private, so a player in a private tournament reads "Inscrit", not "Privé".
std::string PlainPill(const Summary& one) {
  if (one.status == "registration" && one.registered) return Loc::TOr("tournament.registered", "Inscrit");
  if (one.status == "registration" && one.isPrivate) return Loc::TOr("tournament.pill.private", "Privé");
  if (one.status == "running" && one.registered)
    return one.eliminated ? Loc::TOr("tournament.pill.out", "Éliminé") : Loc::TOr("tournament.pill.in", "En lice");
  // Finished tournaments have a pill only if the player was ranked in them; cancelled ones have
  // none.
  if (one.status != "finished" || one.finalRank < 1) return {};
  return Loc::TOr("tournament.you_finished", "Tu as fini {0}",
                  TournamentClient::RankLabel(one.finalRank, one.finalRankTo));
}

void PaintPill(TournamentCardView& card, const Summary& one) {
  // The list has only summaries, so the lobby is looked up without a detail, and only for running
  // tournaments. A waiting match replaces every other pill text and turns the pill bright.
  bool isReady = one.status == "running" && MyLobby(one, nullptr);
  std::string text = isReady ? Loc::TOr("tournament.pill.ready", "Ton match est prêt") : PlainPill(one);
  SetActive(card.pill, !text.empty());
  SetColor(card.pill, Rgb(isReady ? 0xF1C84B : 0x16205C));
  SetBorder(card.pill, Rgb(isReady ? 0xFFF0BE : 0xB8913F));
  Write(card.pillText, Upper(text), Rgb(isReady ? 0x1B1405 : 0xF0CF7A));
}

void BuildCard(TournamentPageView& view, Countdowns& countdowns, const Listing& listing, const Summary& one) {
  TournamentCardView* card = ShowCopy(view.cardTemplate, view.listContent, "Card_" + one.tournamentId);
  if (!card) return;
  bool isSelected = one.tournamentId == listing.selectedId;
  const ui::TournamentTheme& theme = ui::TournamentTheme::For(one.theme);
  SetBorder(card->border, isSelected ? theme.Accent : boxBorder);
  SetColor(card->fill, isSelected ? Rgb(0x1A2766) : Rgb(0x0E1640, 230));
  SetGlow(card->glow, theme.AccentA(0.45f), isSelected);
  SetBorder(card->ring, theme.Deep);
  Write(card->nameText, match::DisplayName(one), isSelected ? theme.Text : Rgb(0xE6EAFF));
  SetText(card->subText, TournamentClient::FormatLabel(one) + " · " + TournamentClient::BoLabel(one));
  SetText(card->playersText, PlayersLabel(one));
  SetAlpha(card->iconGroup, IsOver(one) ? 0.55f : 1);
  PaintStatus(one, card->statusChip);
  WriteWhen(card->whenText, one, countdowns);
  PaintPill(*card, one);
  // The selected card gets no click handler, as choosing it again would change nothing.
  if (isSelected) return;
  // The function and the id are copied into the handler because Listing holds mere references and
  // the click comes long after this call.
  WhenClicked(card->button, *card, [select = listing.select, id = one.tournamentId] {
    ui::UiSfx::Replace(&ui::Sounds::uiTab);
    select(id);
  });
}

}  // namespace

void RenderList(TournamentPageView& view, Countdowns& countdowns, const Listing& listing) {
  RenderListTabs(view, listing.group);
  Clear(view.listContent);
  // The text is written in either case, but shows only when the group has no tournaments.
  SetActive(view.listEmptyText, listing.items.empty());
  SetText(view.listEmptyText, EmptyText(listing.group));
  for (const Summary* one : listing.items) BuildCard(view, countdowns, listing, *one);
}

}  // namespace features::tournament_page
