#include "features/tournaments/page/bracket_panes.h"

#include <cmath>
#include <map>

#include "engine/assets/theme.h"
#include "engine/ui/layout.h"
#include "features/tournaments/page/tournament_views.h"

namespace features::tournament_page {
namespace {

using match::Pseudo;
using Matches = std::vector<const Match*>;

void AddTitle(const Drawing& page, Part parent, const std::string& text) {
  Write(ShowCopy(page.view.sectionTitleTemplate, parent), Upper(text), page.theme.Accent);
}

// --- the box of a match ---

struct BoxSide {
  const std::string &userId, &origin;
  int score;
  Ref<Text> nameText, scoreText;
};

void FillSide(const Detail& detail, const Match& match, const BoxSide& side) {
  bool isOpen = side.userId.empty(), isDone = match.status == "done";
  bool hasWon = !isOpen && isDone && side.userId != "BYE" && match.winnerId == side.userId;
  bool hasLost = !isOpen && isDone && match.winnerId != side.userId;
  Write(side.nameText, isOpen ? FromLabel(detail, side.origin) : Pseudo(detail, side.userId),
        IsMe(side.userId)   ? ownInk
        : hasWon            ? goldInk
        : isOpen || hasLost ? Rgb(0x7F8BBD)
                            : Color{});
  bool hasScore = isDone || match.status == "ingame" || (match.status == "lobby" && match.gameNumber > 1);
  Write(side.scoreText,
        isDone && match.doubleForfeit ? "F"
        : hasScore                    ? std::to_string(side.score)
                                      : "",
        hasWon ? goldInk : Rgb(0x9FB0E8));
}

void AddMatchBox(const Drawing& page, Part parent, const Match& match) {
  TournamentMatchView* box = ShowCopy(page.view.matchTemplate, parent, "Match_" + match.matchId);
  if (!box) return;
  bool isMine = IsMine(match), isLive = match.status == "ingame", isReady = isMine && match.status == "lobby";
  FillSide(*page.detail, match, {match.p1, match.p1From, match.score1, box->name1, box->score1});
  FillSide(*page.detail, match, {match.p2, match.p2From, match.score2, box->name2, box->score2});
  WriteMatchStatus(page, box->statusText, match);
  SetColor(box->statusText, isLive ? liveInk : isReady ? urgentInk : faintInk);
  SetActive(box->liveDot, isLive);
  SetBorder(box->border, isReady ? page.theme.Accent : isLive ? Rgb(0xFF5D73) : isMine ? ownBorder : boxBorder);
  SetColor(box->fill, isMine ? ownFill : rowFill);
  SetGlow(box->glow, page.theme.AccentA(0.6f), isReady);
  SetInteractable(box->button, isReady || IsWatchable(match));
  if (isReady)
    WhenClicked(box->button, *box,
                [lobby = MyLobby(page.summary, page.detail)] { TournamentClient::GoToMatch(lobby); });
  else WhenClicked(box->button, *box, [gameId = match.currentGameId] { Spectate(gameId); });
}

// --- trees ---

std::vector<Matches> ColumnsOf(const Matches& matches) {
  std::vector<Matches> columns;
  for (const Match* match : matches) {
    auto column = std::ranges::find_if(
        columns, [&](const Matches& one) { return one[0]->stage == match->stage && one[0]->round == match->round; });
    (column == columns.end() ? columns.emplace_back() : *column).push_back(match);
  }
  std::ranges::stable_sort(columns, {}, [](const Matches& column) { return column[0]->round; });
  return columns;
}

// Few boxes spread over the same height as many.
void AddColumn(const Drawing& page, Part parent, Matches matches, float height) {
  TournamentBracketColumnView* column = ShowCopy(page.view.bracketColumnTemplate, parent);
  if (!column) return;
  SetText(column->titleText, StageAndBo(*page.detail, *matches[0]));
  if (!column->matches) return;
  float gap = height / static_cast<float>(matches.size()) - MatchHeight;
  column->matches->spacing = std::max(gap, MatchGap);
  column->matches->padding = {.top = std::nearbyint(std::max(gap / 2, 0.0f))};
  auto& room = column->matches->object().GetOrAdd<engine::LayoutElement>();
  room.min.y = room.preferred.y = height;
  std::ranges::stable_sort(matches, {}, &Match::index);
  for (const Match* match : matches) AddMatchBox(page, column->matches, *match);
}

// A player's own way is golden.
void AddLines(Object& rounds, const Matches& matches) {
  auto boxOf = [&](std::string_view id) { return rounds.FindDeep(base::Format("Match_{0}", id)); };
  Object& layer = rounds.AddChild("Lines");
  layer.SetSiblingIndex(0);
  layer.GetOrAdd<engine::LayoutElement>().isIgnored = true;
  layer.transform().SetAnchors({0, 0}, {1, 1});
  layer.transform().SetOffsets({}, {});
  auto& lines = layer.Add<TournamentBracketLines>();
  for (const Match* match : matches)
    for (const std::string& origin : {match->p1From, match->p2From}) {
      if (!origin.starts_with("W:")) continue;
      auto before = std::ranges::find(matches, origin.substr(2), &Match::matchId);
      if (before == matches.end()) continue;
      bool isOwn = IsMine(**before) && ((*before)->status != "done" || IsMine(*match));
      lines.Add(boxOf((*before)->matchId), boxOf(match->matchId), engine::ThemeColor(isOwn ? "gold" : "border"));
    }
}

// The smallest letters of its longest name fit in.
float NarrowestWidth(TournamentBracketColumnView& column) {
  float width = 280;
  for (TournamentMatchView* box : column.object().AllInChildren<TournamentMatchView>())
    for (Ref<Text> name : {box->name1, box->name2}) {
      if (!name) continue;
      const engine::Transform& place = name->transform();
      float letters = name->PreferredSize().x * name->minSize / name->maxSize;
      width = std::max(width, std::ceil(letters + place.OffsetMin().x - place.OffsetMax().x));
    }
  return width;
}

// Eight players are seen at once, and the columns share the width.
void FitBracket(TournamentPageView& view) {
  constexpr float widest = 720, gap = 40;
  Object* content = view.bracketContent.Get();
  if (!content || !content->Parent()) return;
  engine::RebuildLayout(content);
  Vec2 room = content->Parent()->transform().Size();
  float scale = base::Clamp((room.y - 4) / std::max(content->transform().Size().y, 1.0f), view.leastBracketScale, 1.0f);
  SetScale(content, scale);
  for (TournamentBracketColumnView* column : content->AllInChildren<TournamentBracketColumnView>()) {
    auto columns = static_cast<float>(column->object().Parent()->AllInChildren<TournamentBracketColumnView>().size());
    float share = (room.x / scale - 24 - gap * (columns - 1)) / columns;
    column->object().GetOrAdd<engine::LayoutElement>().preferred.x =
        std::max(NarrowestWidth(*column), std::min(share, widest));
  }
}

void AddSection(const Drawing& page, const std::string& title, const Matches& matches) {
  std::vector<Matches> columns = ColumnsOf(matches);
  if (columns.empty() || !page.view.bracketContent) return;
  AddTitle(page, page.view.bracketContent, title);
  Object* rounds = Clone(page.view.roundsTemplate, page.view.bracketContent);
  auto most = static_cast<float>(std::ranges::max(columns, {}, &Matches::size).size());
  for (const Matches& column : columns) AddColumn(page, rounds, column, most * MatchHeight + (most - 1) * MatchGap);
  AddLines(*rounds, matches);
}

// --- tables ---

void AddHeader(const Drawing& page, const std::string& lastColumn) {
  AddTableRow(
      page, page.view.standingsContent, TableLine::Header,
      {"#", Loc::TOr("tournament.col.player", "Joueur"), Loc::TOr("tournament.col.record", "Bilan"), lastColumn});
}

void AddSwissTable(const Drawing& page, const std::vector<net::SwissStandingInfo>& table) {
  if (table.empty()) return;
  AddHeader(page, "Buchholz");
  int place = 0;
  for (const net::SwissStandingInfo& row : table)
    AddTableRow(page, page.view.standingsContent, LineOf(row.userId),
                {std::to_string(++place), Pseudo(*page.detail, row.userId) + (row.disqualified ? " (DQ)" : ""),
                 base::Format("{0} - {1}", row.wins, row.losses), std::to_string(row.buchholz)});
}

void AddGroupTables(const Drawing& page, const std::vector<net::GroupStandingInfo>& standings) {
  bool countsGames = page.detail->summary.bo.group > 2;
  std::map<std::string, std::vector<net::GroupStandingInfo>> groups;
  for (const net::GroupStandingInfo& row : standings) groups[row.group].push_back(row);
  for (auto& [name, table] : groups) {
    AddTitle(page, page.view.standingsContent, Loc::TOr("tournament.group_title", "Groupe {0}", name));
    AddHeader(page,
              countsGames ? Loc::TOr("tournament.col.games", "Games") : Loc::TOr("tournament.col.turns", "Tours"));
    std::ranges::stable_sort(table, {}, &net::GroupStandingInfo::place);
    for (const net::GroupStandingInfo& row : table) {
      int difference = countsGames ? row.gameDiff : row.turnDiff;
      AddTableRow(
          page, page.view.standingsContent, LineOf(row.userId),
          {std::to_string(row.place), Pseudo(*page.detail, row.userId), base::Format("{0} - {1}", row.wins, row.losses),
           base::Format(difference > 0 ? "+{0}" : "{0}", difference)});
    }
  }
}

// The next ones to be played; else the last ones.
Matches CurrentRound(const Detail& detail) {
  Matches open = MatchesOf(detail, [](const Match& one) { return IsOfTable(one) && one.status != "done"; });
  Matches all = MatchesOf(detail, IsOfTable);
  if (!open.empty()) {
    int next = std::ranges::min(open, {}, &Match::round)->round;
    std::erase_if(open, [next](const Match* one) { return one->round != next; });
    return open;
  }
  if (all.empty()) return all;
  int last = std::ranges::max(all, {}, &Match::wave)->wave;
  std::erase_if(all, [last](const Match* one) { return one->wave != last; });
  return all;
}

}  // namespace

void AddTableRow(const Drawing& page, Part parent, TableLine kind, const std::vector<std::string>& cells) {
  TournamentTableRowView* row = ShowCopy(page.view.tableRowTemplate, parent);
  if (!row) return;
  bool isHeader = kind == TableLine::Header;
  for (std::size_t i = 0; i < row->cells.size(); ++i) {
    SetActive(row->cells[i], i < cells.size());
    if (i >= cells.size()) continue;
    Write(row->cells[i], isHeader ? Upper(cells[i]) : cells[i],
          isHeader                 ? faintInk
          : kind == TableLine::Own ? ownInk
                                   : Color{});
  }
  PaintRow(*row, kind == TableLine::Own);
  for (Ref<engine::Panel> panel : {row->fill, row->border})
    if (panel) panel->isVisible = !isHeader;
}

void RenderBracket(const Drawing& page) {
  Clear(page.view.bracketContent);
  if (!page.detail) return;
  const Detail& detail = *page.detail;
  AddSection(page,
             detail.lowerRounds > 0 ? Loc::TOr("tournament.upper_bracket", "Arbre principal")
                                    : Loc::TOr("tournament.bracket", "Arbre"),
             MatchesOf(detail, [](const Match& one) { return one.stage == "upper"; }));
  AddSection(page, Loc::TOr("tournament.lower_bracket", "Arbre loser"),
             MatchesOf(detail, [](const Match& one) { return one.stage == "lower"; }));
  AddSection(page, Loc::TOr("tournament.stage.grand_final", "Grande finale"), MatchesOf(detail, [](const Match& one) {
               return (one.stage == "final" || one.stage == "final2") && !one.skipped;
             }));
  FitBracket(page.view);
}

// Groups play their rounds side by side.
static std::string RoundLabel(const Detail& detail, const Matches& round) {
  if (round.empty()) return Loc::TOr("tournament.round", "Ronde");
  if (round[0]->stage == "group") return Loc::TOr("tournament.stage.swiss", "Ronde {0}", round[0]->round);
  return StageLabel(detail, *round[0]);
}

void RenderStandings(const Drawing& page) {
  Clear(page.view.standingsContent);
  Clear(page.view.roundContent);
  if (!page.detail) return;
  AddSwissTable(page, net::OrEmpty(page.detail->swissStandings));
  AddGroupTables(page, net::OrEmpty(page.detail->groupStandings));
  Matches round = CurrentRound(*page.detail);
  SetText(page.view.roundTitle, Upper(RoundLabel(*page.detail, round)));
  std::ranges::stable_sort(round, {}, [](const Match* one) { return std::pair(!IsMine(*one), one->index); });
  for (const Match* match : round) AddMatchBox(page, page.view.roundContent, *match);
}

}  // namespace features::tournament_page
