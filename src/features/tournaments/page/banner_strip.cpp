#include "features/tournaments/page/banner_strip.h"

namespace features::tournament_page {
namespace {

using match::Pseudo;
using Tone = StripLine::Tone;

const Match* SourceOf(const Detail& detail, const std::string& origin) {
  std::size_t colon = origin.find(':');
  return colon == origin.npos ? nullptr : FindMatch(detail, std::string_view(origin).substr(colon + 1));
}

bool SendsMe(const Detail& detail, const std::string& origin) {
  const Match* source = SourceOf(detail, origin);
  if (!source || source->status != "done") return false;
  if (origin.starts_with("W:")) return IsMe(source->winnerId);
  return origin.starts_with("L:") && IsMine(*source) && !IsMe(source->winnerId);
}

bool IsFirstSideMine(const Detail& detail, const Match& match) {
  return IsMe(match.p1) || SendsMe(detail, match.p1From);
}

const Match* NextMatch(const Detail& detail) {
  auto ahead = MatchesOf(detail, [&](const Match& one) {
    return one.status != "done" && (IsFirstSideMine(detail, one) || IsMe(one.p2) || SendsMe(detail, one.p2From));
  });
  return ahead.empty() ? nullptr : std::ranges::min(ahead, {}, &Match::wave);
}

bool AreOfOneRound(const Match& one, const Match& other) {
  bool isOfTree = one.stage == "upper" || one.stage == "lower";
  return isOfTree ? one.stage == other.stage && one.round == other.round : one.matchId == other.matchId;
}

std::vector<const Match*> BlockingMatches(const Detail& detail, const Match& next) {
  auto feedsRound = [&](const Match& source) {
    return std::ranges::any_of(detail.matches, [&](const Match& fed) {
      return fed.status != "done" && AreOfOneRound(next, fed) &&
             (SourceOf(detail, fed.p1From) == &source || SourceOf(detail, fed.p2From) == &source);
    });
  };
  return MatchesOf(detail, [&](const Match& one) {
    return one.status != "done" && (IsOfTable(next) ? one.wave < next.wave : feedsRound(one));
  });
}

std::string NextMatchText(const Detail& detail, const Match& next) {
  constexpr std::size_t mostNamed = 2;
  bool isFirst = IsFirstSideMine(detail, next);
  const std::string& rival = isFirst ? next.p2 : next.p1;
  std::string opponent = rival.empty() ? FromLabel(detail, isFirst ? next.p2From : next.p1From) : Pseudo(detail, rival);
  std::vector<const Match*> blocking = BlockingMatches(detail, next);
  if (blocking.empty())
    return Loc::TOr("tournament.banner.next", "Prochain match : {0} contre {1}.", MatchLabel(detail, next), opponent);

  std::ranges::stable_sort(blocking, {}, &Match::wave);
  blocking.resize(std::min(blocking.size(), mostNamed));
  std::string awaited = base::Join(blocking, ", ", [&](const Match* one) {
    auto side = [&](const std::string& id) { return id.empty() ? "?" : Pseudo(detail, id); };
    std::string game = one->status == "ingame" && one->bo > 1 ? ", game " + std::to_string(one->gameNumber) : "";
    return base::Format("{0} - {1} ({2}{3})", side(one->p1), side(one->p2), MatchLabel(detail, *one), game);
  });
  return Loc::TOr("tournament.banner.next_waiting", "Prochain match : {0} contre {1}. Il attend la fin de : {2}.",
                  MatchLabel(detail, next), opponent, awaited);
}

std::string BetweenMatchesText(const Detail& detail) {
  const Player* me = FindPlayer(detail, TournamentClient::LocalUserId());
  if (!me)
    return Loc::TOr("tournament.banner.spectator",
                    "Tu ne participes pas à ce tournoi. Les matches en cours peuvent être regardés.");
  if (me->disqualified || me->eliminated)
    return Loc::TOr("tournament.banner.eliminated", "Tu es éliminé. Tu peux suivre la suite du tournoi.");
  auto live = std::ranges::count_if(detail.matches, IsUnderWay);
  bool isLastRound = detail.summary.currentSwissRound >= detail.summary.swissRounds;
  for (const net::SwissStandingInfo& standing : net::OrEmpty(detail.swissStandings))
    if (IsMe(standing.userId))
      return isLastRound
                 ? Loc::T("tournament.outcome.swiss", standing.wins, standing.losses)
                 : Loc::TOr("tournament.banner.waiting_swiss",
                            "Bilan {0} - {1}. La ronde suivante part quand les {2} matches restants sont terminés.",
                            standing.wins, standing.losses, live);
  if (const Match* next = NextMatch(detail)) return NextMatchText(detail, *next);
  return Loc::TOr("tournament.banner.waiting", "En attente de ton prochain match. {0} matches en cours.", live);
}

StripLine RunningText(const Detail& detail) {
  auto own = std::ranges::find_if(detail.matches, [](const Match& one) { return IsMine(one) && IsUnderWay(one); });
  if (own == detail.matches.end()) return {BetweenMatchesText(detail)};
  if (own->status == "ingame") return {Loc::TOr("tournament.banner.ingame", "Ton match est en cours.")};
  return {Loc::T("tournament.banner.ready_plain", Pseudo(detail, IsMe(own->p1) ? own->p2 : own->p1),
                 MatchLabel(detail, *own)),
          Tone::Gold};
}

std::string RegistrationText(const Summary& summary) {
  if (summary.registered)
    return Loc::TOr("tournament.banner.registered_plain",
                    "Tu es inscrit. Une pop-up te prévient quand ton match est prêt, même en plein puzzle.");
  if (summary.isPrivate)
    return Loc::TOr("tournament.banner.private",
                    "Tournoi privé : il faut le mot de passe donné par l'organisateur pour s'inscrire.");
  if (summary.startWhenFull && summary.maxPlayers > 0)
    return Loc::TOr("tournament.banner.open_full",
                    "Inscriptions ouvertes. Début dès que c'est complet, ou à l'heure prévue.");
  return Loc::TOr("tournament.banner.open_plain", "Inscriptions ouvertes.");
}

std::string FinishedText(const Summary& summary) {
  if (summary.finalRank < 1) return Loc::TOr("tournament.banner.finished", "Tournoi terminé.");
  return Loc::TOr("tournament.banner.finished_rank", "Tournoi terminé. Tu finis {0} sur {1}.",
                  TournamentClient::RankLabel(summary.finalRank, summary.finalRankTo), summary.playerCount);
}

}  // namespace

StripLine StripText(const Summary& summary, const Detail* detail) {
  if (match::RegistrationPending(summary))
    return {base::Replace(Loc::T("tournament.banner.announced_plain"), "30",
                          std::to_string(MinutesOfRegistration(summary)))};
  if (summary.status == "registration") return {RegistrationText(summary), Tone::GoldSoft};
  if (summary.status == "finished") return {FinishedText(summary)};
  if (summary.status == "cancelled") return {Loc::TOr("tournament.banner.cancelled", "Ce tournoi a été annulé.")};
  return detail ? RunningText(*detail) : StripLine{Loc::TOr("tournament.loading", "Chargement...")};
}

void RenderStrip(const Drawing& page) {
  auto [text, tone] = StripText(page.summary, page.detail);
  const ui::TournamentTheme& theme = page.theme;
  SetText(page.view.stripText, text);
  SetColor(page.view.stripFill,
           tone == Tone::Blue ? Rgb(0x070C26, 224) : theme.Background.WithAlpha(tone == Tone::Gold ? 0.95f : 0.8f));
  SetBorder(page.view.stripBorder, tone == Tone::Gold ? theme.Accent : theme.Deep);
  SetColor(page.view.stripIcon, theme.Accent);
}

}  // namespace features::tournament_page
