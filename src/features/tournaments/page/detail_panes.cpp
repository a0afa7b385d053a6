#include "features/tournaments/page/detail_panes.h"

#include "features/tournaments/page/bracket_panes.h"
#include "features/tournaments/page/player_painting.h"

namespace features::tournament_page {
namespace {

void PaintSide(const Detail& detail, const std::string& userId, Ref<ui::PlayerFace> face, Ref<Text> name) {
  const Player* listed = FindPlayer(detail, userId);
  PaintPlayer(listed ? *listed : Player{.userId = userId, .pseudo = match::Pseudo(detail, userId)}, face, name);
}

void AddLiveCard(const Drawing& page, const Match& match) {
  TournamentLiveCardView* card = ShowCopy(page.view.liveCardTemplate, page.view.liveContent, "Live_" + match.matchId);
  if (!card) return;
  bool isLive = match.status == "ingame";
  SetText(card->stageText, StageAndBo(*page.detail, match));
  WriteMatchStatus(page, card->phaseText, match);
  SetText(card->scoreText, match.bo <= 1 && !isLive ? "VS" : base::Format("{0} - {1}", match.score1, match.score2));
  PaintSide(*page.detail, match.p1, card->avatar1, card->name1);
  PaintSide(*page.detail, match.p2, card->avatar2, card->name2);
  SetBorder(card->border, IsMine(match) ? ownBorder : isLive ? Rgb(0x7A2A3A) : boxBorder);
  SetActive(card->watchButton, !IsMine(match));
  SetInteractable(card->watchButton, IsWatchable(match));
  SetText(card->watchLabel, Upper(page.summary.isCaster ? Loc::TOr("tournament.cast", "Caster")
                                                        : Loc::TOr("tournament.watch", "Regarder")));
  WhenClicked(card->watchButton, *card, [gameId = match.currentGameId] { Spectate(gameId); });
}

std::string PlayersNote(const Summary& summary) {
  if (summary.status != "registration")
    return Loc::TOr("tournament.players.note_seed", "Têtes de série selon l'ELO 1v1 au moment de l'inscription.");
  if (summary.maxPlayers < 1) return PlayersLabel(summary);
  return Loc::TOr("tournament.players.note_open", "{0} inscrits sur {1}.", summary.playerCount, summary.maxPlayers);
}

std::string FateOf(const Player& player, const Summary& summary) {
  if (player.disqualified) return Loc::TOr("tournament.players.dq", "Disqualifié");
  if (player.finalRank >= 1 && summary.status == "finished")
    return TournamentClient::RankLabel(player.finalRank, player.finalRankTo);
  if (player.eliminated) return Loc::TOr("tournament.players.out", "Éliminé");
  return player.seed < 1 ? "" : Loc::TOr("tournament.players.seed", "Tête de série {0}", player.seed);
}

bool ComesBefore(const Player& one, const Player& other) {
  auto seedOf = [](const Player& player) { return player.seed < 1 ? INT_MAX : player.seed; };
  if (seedOf(one) != seedOf(other)) return seedOf(one) < seedOf(other);
  return base::CompareAlphabetically(one.pseudo, other.pseudo) < 0;
}

void AddPlayerRow(const Drawing& page, const Player& player) {
  TournamentPlayerRowView* row = ShowCopy(page.view.playerRowTemplate, page.view.playersContent);
  if (!row) return;
  PaintPlayer(player, row->avatar, row->nameText);
  std::string fate = FateOf(player, page.summary);
  SetText(row->subText, fate);
  SetActive(row->subText, !fate.empty());
  PaintRow(*row, IsMe(player.userId));
  SetAlpha(row->group, (player.eliminated || player.disqualified) && page.summary.status == "running" ? 0.55f : 1);
}

}  // namespace

void RenderLive(const Drawing& page) {
  Clear(page.view.liveContent);
  SetText(page.view.liveNote,
          Loc::TOr("tournament.live.note",
                   "Les spectateurs voient la draft et les tours résolus, jamais les plans du tour en cours."));
  if (!page.detail) return;
  std::vector<const Match*> matches = MatchesOf(*page.detail, IsUnderWay);
  if (matches.empty()) return SetText(page.view.liveNote, Loc::TOr("tournament.no_live", "Aucun match en cours."));
  std::ranges::stable_sort(matches, {}, [](const Match* one) { return std::pair(one->status != "ingame", one->wave); });
  for (const Match* match : matches) AddLiveCard(page, *match);
}

void PlayersPane::Render(const Drawing& page) {
  SetText(page.view.playersNote, PlayersNote(page.summary));
  std::string signature = page.detail ? PlayersSig(*page.detail) + "|" + page.summary.status : "";
  if (std::exchange(_playersSig, signature) == signature) return;
  Clear(page.view.playersContent);
  if (!page.detail) return;
  std::vector<Player> players = page.detail->players;
  std::ranges::stable_sort(players, ComesBefore);
  for (const Player& player : players) AddPlayerRow(page, player);
}

void DetailPanes::Render(const Drawing& page) {
  TournamentPageView& view = page.view;
  std::vector<Pane> offered = PanesFor(page.summary, page.detail);
  if (!_paneChosen || !std::ranges::count(offered, _pane)) _pane = offered.front();
  RenderTabs(page, offered);
  int index = 0;
  for (Ref<Object> pane :
       {view.bracketPane, view.standingsPane, view.livePane, view.overviewPane, view.playersPane, view.resultsPane})
    SetActive(pane, static_cast<Pane>(index++) == _pane);

  switch (_pane) {
    case Pane::Bracket: return RenderBracket(page);
    case Pane::Standings: return RenderStandings(page);
    case Pane::Live: return RenderLive(page);
    case Pane::Overview: return _overview.Render(view, page.summary);
    case Pane::Players: return _players.Render(page);
    case Pane::Results: return _results.Render(page);
  }
}

void DetailPanes::RenderTabs(const Drawing& page, const std::vector<Pane>& offered) const {
  const Detail* detail = page.detail;
  auto live = detail ? std::ranges::count(detail->matches, "ingame", &Match::status) : page.summary.liveMatchCount;
  auto players = detail ? std::ssize(detail->players) : page.summary.playerCount;
  const std::string labels[] = {Loc::TOr("tournament.tab.bracket", "Arbre"),
                                Loc::TOr("tournament.tab.standings", "Classement"),
                                Loc::TOr("tournament.tab.live", "En direct") + " · " + std::to_string(live),
                                Loc::TOr("tournament.tab.overview", "Aperçu"),
                                Loc::TOr("tournament.tab.players", "Joueurs") + " · " + std::to_string(players),
                                Loc::TOr("tournament.tab.results", "Résultats")};
  const auto& tabs = page.view.detailTabs;
  for (std::size_t i = 0; i < std::min(tabs.size(), std::size(labels)); ++i) {
    SetActive(tabs[i], std::ranges::count(offered, static_cast<Pane>(i)) > 0);
    tabs[i]->SetLabel(Upper(labels[i]));
    tabs[i]->SetSelected(static_cast<Pane>(i) == _pane);
  }
  for (std::size_t place = 0; place < offered.size(); ++place)
    if (auto i = static_cast<std::size_t>(offered[place]); i < tabs.size()) tabs[i]->object().SetSiblingIndex(place);
  for (Ref<Object> pip : page.view.livePips) SetActive(pip, live > 0);
}

}  // namespace features::tournament_page
