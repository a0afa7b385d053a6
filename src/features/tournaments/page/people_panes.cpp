/*
 * Draws the cards of the matches under way and the list of players. RenderLive builds its cards
 * anew on each call, because the countdowns of the page start empty with each drawing and
 * WriteMatchStatus must register the new labels. PlayersPane has no ticking labels, so it can skip
 * the work while its signature stays the same. Both need the details of the tournament and show
 * just their note until these have come.
 */
#include "features/tournaments/page/people_panes.h"

#include "features/tournaments/page/player_painting.h"

namespace features::tournament_page {
namespace {

void PaintSide(const Detail& detail, const std::string& userId, Ref<TournamentFace> face, Ref<Text> name) {
  const Player* listed = FindPlayer(detail, userId);
  // A player missing from the list still gets id and name; with no avatar set, PaintPlayer stops
  // at the coloured initial.
  PaintPlayer(listed ? *listed : Player{.userId = userId, .pseudo = match::Pseudo(detail, userId)}, face, name);
}

void AddLiveCard(const Drawing& page, const Match& match) {
  TournamentLiveCardView* card = ShowCopy(page.view.liveCardTemplate, page.view.liveContent, "Live_" + match.matchId);
  if (!card) return;
  bool isLive = match.status == "ingame";
  SetText(card->stageText, StageAndBo(*page.detail, match));
  WriteMatchStatus(page, card->phaseText, match);
  // A single game that hasn't begun shows VS, while a series keeps its score between games, such
  // as 1 - 0.
  SetText(card->scoreText, match.bo <= 1 && !isLive ? "VS" : base::Format("{0} - {1}", match.score1, match.score2));
  PaintSide(*page.detail, match.p1, card->avatar1, card->name1);
  PaintSide(*page.detail, match.p2, card->avatar2, card->name2);
  SetBorder(card->border, IsMine(match) ? ownBorder : isLive ? Rgb(0x7A2A3A) : boxBorder);
  SetActive(card->watchButton, !IsMine(match));
  SetInteractable(card->watchButton, IsWatchable(match));
  SetText(card->watchLabel, Upper(page.summary.isCaster ? Loc::TOr("tournament.cast", "Caster")
                                                        : Loc::TOr("tournament.watch", "Regarder")));
  // The id is copied, as the click comes after this drawing and match may be gone by then.
  WhenClicked(card->watchButton, *card, [gameId = match.currentGameId] { Spectate(gameId); });
}

std::string PlayersNote(const Summary& summary) {
  if (summary.status != "registration")
    return Loc::TOr("tournament.players.note_seed", "Têtes de série selon l'ELO 1v1 au moment de l'inscription.");
  if (summary.maxPlayers < 1) return PlayersLabel(summary);
  return Loc::TOr("tournament.players.note_open", "{0} inscrits sur {1}.", summary.playerCount, summary.maxPlayers);
}

// The order decides: a disqualification hides a rank, and a rank counts only once the tournament
// is finished. Before that the player reads as eliminated or by seed.
std::string FateOf(const Player& player, const Summary& summary) {
  if (player.disqualified) return Loc::TOr("tournament.players.dq", "Disqualifié");
  if (player.finalRank >= 1 && summary.status == "finished")
    return TournamentClient::RankLabel(player.finalRank, player.finalRankTo);
  if (player.eliminated) return Loc::TOr("tournament.players.out", "Éliminé");
  return player.seed < 1 ? "" : Loc::TOr("tournament.players.seed", "Tête de série {0}", player.seed);
}

bool ComesBefore(const Player& one, const Player& other) {
  // Without a seed a player goes behind all seeded ones: seeds 2, 0 and 1 come out as 1, 2, 0.
  // Equal seeds go by name.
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
  // false sorts before true, so matches in game come first, and a lobby of wave 1 stands behind a
  // game of wave 2.
  std::ranges::stable_sort(matches, {}, [](const Match* one) { return std::pair(one->status != "ingame", one->wave); });
  for (const Match* match : matches) AddLiveCard(page, *match);
}

void PlayersPane::Render(const Drawing& page) {
  SetText(page.view.playersNote, PlayersNote(page.summary));
  // FateOf and the fading depend on the status, so it belongs to the signature. Missing details
  // give an empty one, which clears rows drawn before.
  std::string signature = page.detail ? PlayersSig(*page.detail) + "|" + page.summary.status : "";
  if (std::exchange(_playersSig, signature) == signature) return;
  Clear(page.view.playersContent);
  if (!page.detail) return;
  std::vector<Player> players = page.detail->players;
  std::ranges::stable_sort(players, ComesBefore);
  for (const Player& player : players) AddPlayerRow(page, player);
}

}  // namespace features::tournament_page
