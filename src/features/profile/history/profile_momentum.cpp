/*
 * Turns a match's momentum values into a curve, marks its largest swing, puts icons for the
 * recorded moments on it and tells the weightiest of them in words. DrawMomentum stores the curve
 * and the moments; DrawMomentMarkers works from that stored state, so that Resized can place the
 * icons anew without the match. MomentumCurve does the scaling, in fractions of the graph.
 * KeyMoments ranks the moments and picks those that LineOf puts into sentences.
 */
#include "features/profile/history/profile_momentum.h"

#include "base/maths.h"
#include "core/report/momentum_calculator.h"
#include "features/parts.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_screen_so.h"
#include "features/profile/profile_style.h"
#include "ui/loc/loc.h"
#include "ui/loc/pawn_in_sentence.h"

namespace features {
namespace {

using ui::Loc, ui::PawnInSentence;

// The height of an even match. The points and the baseline of the filled area both use it and must
// agree.
constexpr float middleLine = 0.5f;

// Gives null for an unknown kind or a missing screen asset; the caller then draws no marker.
Ref<Sprite> MomentIcon(std::string_view kind) {
  Ref<ProfileScreenSO> screen = ProfileScreenSO::Load();
  if (!screen) return nullptr;
  if (kind == "Kill") return screen->momentKillIcon;
  if (kind == "Death") return screen->momentDeathIcon;
  if (kind == "Evolve") return screen->momentEvolveIcon;
  if (kind == "Revive") return screen->momentReviveIcon;
  return kind == "Hook" || kind == "Swap" ? screen->momentMoveIcon : nullptr;
}

constexpr std::size_t mostTold = 5;
constexpr std::string_view king = "king";
constexpr std::string_view faint = "<color=#8A93C4>", mineTone = "<color=#F0CF7A>", theirTone = "<color=#E9A0C8>";

// In the sentences {0} is the actor, {1} the target and {2} the level. The member pointer picks
// the form of the target's name that fits its place: where the target opens the sentence, as in
// "{1} meurt", it is the `first` form. A kind to which MomentWeight gives a weight needs a row
// here, because LineOf looks it up unchecked.
constexpr struct MomentWords {
  std::string_view kind, key, french;
  std::string PawnInSentence::*target;
} momentWords[] = {{"Kill", "profile.moment.kill", "{0} élimine {1}", &PawnInSentence::object},
                   {"Death", "profile.moment.death", "{1} meurt", &PawnInSentence::first},
                   {"Evolve", "profile.moment.evolve", "{0} passe niveau {2}", &PawnInSentence::object},
                   {"Revive", "profile.moment.revive", "{1} revient en jeu", &PawnInSentence::first},
                   {"Hook", "profile.moment.hook", "{0} attire {1} au grappin", &PawnInSentence::object},
                   {"Swap", "profile.moment.swap", "{0} échange sa place avec {1}", &PawnInSentence::subject}};

std::string InTone(std::string_view tone, const std::string& text) { return std::string(tone) + text + "</color>"; }

// The king has his own word and is caught before the champion lookup. An id unknown to the
// champions is shown as it is, with a capital.
std::string PawnName(const std::string& id) {
  if (id == king) return Loc::TOr("profile.moment.king", "Roi");
  if (id.empty()) return "?";
  return ProfileChampions::Find(id) ? ProfileChampions::NameOf(id) : base::UpperFirst(id);
}

std::string PawnLabel(const std::string& id, bool mine, std::string PawnInSentence::*place) {
  return InTone(mine ? mineTone : theirTone, PawnInSentence(id, PawnName(id)).*place);
}

std::string LineOf(const net::MatchMomentEntry& moment) {
  // Dereferenced without a check: MostImportant has already removed the kinds of weight 0, and the
  // six that remain are in the table.
  const MomentWords& words = *std::ranges::find(momentWords, moment.Kind, &MomentWords::kind);
  return InTone(faint, Loc::TOr("profile.momentum_turn", "Tour {0}", moment.Turn)) + "   " +
         Loc::TOr(words.key, words.french, PawnLabel(moment.Actor, moment.ActorMine, &PawnInSentence::first),
                  PawnLabel(moment.Target, moment.TargetMine, words.target), moment.Level);
}

}  // namespace

MomentumCurve MomentumCurve::Of(std::span<const float> momentum, int turnCount) {
  // The floor of 0.6 keeps a quiet match from looking dramatic. If the largest lead is 0.3, a
  // value of 0.3 gives 0.3 / 0.6 = 0.5 and a height of 0.5 + 0.45 * 0.5 = 0.725. With a reach of
  // 0.45, heights stay between 0.05 and 0.95.
  constexpr float leastScale = 0.6f, reach = 0.45f, leastSwing = 0.3f, leastSwingOfScale = 0.25f;
  float scale = std::max(leastScale, core::MomentumCalculator::LargestLead(momentum)), largestJump = 0;

  std::size_t last = momentum.size() - 1;
  // Without a turn count, the number of steps between the points stands in for it.
  MomentumCurve curve{.turns = turnCount > 0 ? turnCount : static_cast<int>(last)};
  for (std::size_t i = 0; i <= last; ++i) {
    float along = static_cast<float>(i) / static_cast<float>(last);
    curve.points.push_back({along, middleLine + reach * base::Clamp(momentum[i] / scale, -1.0f, 1.0f)});
    // A final value at the clamp is the win itself. Its jump would often be the largest and hide
    // the real turning point.
    bool isVictory = i == last && std::abs(momentum[i]) >= core::MomentumWeights().Clamp;  // everybody knows that one
    float jump = i > 0 && !isVictory ? std::abs(momentum[i] - momentum[i - 1]) : 0;
    // Strictly larger, so the earliest of equal jumps is kept.
    if (jump > largestJump) largestJump = jump, curve.swing = i;
  }
  // A swing must reach 0.3 and a quarter of the scale: at a scale of 2 the jump has to be at least
  // 0.5, at 0.6 the fixed 0.3 decides.
  if (largestJump < std::max(leastSwing, leastSwingOfScale * scale)) curve.swing = 0;
  return curve;
}

int MomentumCurve::TurnOf(std::size_t point) const {
  // Spreads the turns evenly over the points: with 11 points and 20 turns, point 3 is turn 3 * 20
  // / 10 = 6. Point 0 counts as turn 1. Needs at least two points.
  return std::max(1, base::Round(static_cast<double>(point) * turns / static_cast<double>(points.size() - 1)));
}

void ProfileMomentum::DrawMomentum(const net::MatchHistoryEntry& match) {
  if (!detailMomentumGraph) return;
  // The reference is bound to the member just assigned, not to a temporary.
  const MomentumCurve& curve = _curve = MomentumCurve::Of(match.Momentum, match.TurnCount);
  _moments = match.Moments;
  detailMomentumGraph->areaBaseline = middleLine;
  ui::SetPoints(detailMomentumGraph, curve.points);
  std::string swing =
      Loc::TOr("profile.momentum_swing", "Tour {0} : le plus gros tournant de la partie", curve.TurnOf(curve.swing));
  SetText(detailMomentumCaption, curve.swing > 0 ? swing : "");
  SetText(detailMomentumStartText, Loc::TOr("profile.momentum_start", "Début"));
  SetText(detailMomentumEndText, Loc::TOr("profile.momentum_turn", "Tour {0}", curve.turns));
  DrawMomentMarkers();
  SetOrHide(detailMomentsText, KeyMoments::Tell(match.Moments));
  SetActive(detailMomentumMarker, curve.swing > 0);
  // Without a swing this reads point 0, which exists, and places a marker that is hidden.
  ProfileStyle::PinUpright(detailMomentumMarker, curve.points[curve.swing].x);
}

// Those of one turn stand on top of each other. Where the curve is high, the last ones hang below it.
void ProfileMomentum::DrawMomentMarkers() {
  constexpr float smallestIcon = 8, stackStep = 0.85f, aboveCurve = 4;
  // Runs on each resize as well, so the earlier markers have to go first.
  DestroyAll(_momentMarkers);
  // A resize can come before a match was drawn; there are no points to pin to then.
  if (!detailMomentumGraph || _curve.points.empty()) return;
  float size = std::max(smallestIcon, momentIconSize);
  float step = size * stackStep, headroom = -detailMomentumGraph->transform().OffsetMax().y - aboveCurve;
  std::vector<int> stacked(_curve.points.size());
  for (const net::MatchMomentEntry& moment : _moments) {
    Ref<Sprite> icon = MomentIcon(moment.Kind);
    Picture* marker = icon ? ShowCopy(momentTemplate, detailMomentumGraph, "Moment_" + moment.Kind) : nullptr;
    if (!marker) continue;
    // A negative turn goes to the first point, one past the end to the last.
    std::size_t point = std::min(static_cast<std::size_t>(std::max(moment.Turn, 0)), _curve.points.size() - 1);
    float room = headroom + (1 - _curve.points[point].y) * detailMomentumGraph->transform().Size().y;
    // Counts how many icons fit above the point. With size 24, step 20.4 and room 50, (50 - 24) /
    // 20.4 is cut to 1, plus 1 gives 2. Places 0 and 1 stand at 4 and 24.4; place 2 hangs below at
    // -4 - 24 = -28, place 3 at -48.4.
    int place = stacked[point]++, fitting = std::max(0, static_cast<int>((room - size) / step) + 1);
    float height = place < fitting ? place * step + aboveCurve : (fitting - place) * step - aboveCurve - size;
    ProfileStyle::Pin(marker, _curve.points[point], {0, height});
    SetSize(marker, {size, size});
    SetSprite(marker, icon);
    // The colour tells who profits, not who acted.
    SetColor(marker, KeyMoments::GoodForMe(moment) ? ProfileStyle::MineTone : ProfileStyle::TheirTone);
    _momentMarkers.push_back(marker);
  }
}

// --- what mattered ---

bool KeyMoments::GoodForMe(const Moment& moment) {
  // A death or a revival is judged by the side of its target, the other kinds by the side of the
  // actor.
  if (moment.Kind == "Death") return !moment.TargetMine;
  return moment.Kind == "Revive" ? moment.TargetMine : moment.ActorMine;
}

// A king's fall outweighs the rest by far, so it survives the cut. Reaching level 3 or more counts
// 7, less counts 4.
int KeyMoments::MomentWeight(const Moment& moment) {
  if (moment.Kind == "Kill") return moment.Target == king ? 100 : 10;
  if (moment.Kind == "Death") return moment.Target == king ? 100 : 8;
  if (moment.Kind == "Evolve") return moment.Level < 3 ? 4 : 7;
  if (moment.Kind == "Revive") return 6;
  return moment.Kind == "Hook" || moment.Kind == "Swap" ? 3 : 0;
}

std::vector<net::MatchMomentEntry> KeyMoments::MostImportant(std::vector<Moment> moments) {
  std::erase_if(moments, [](const Moment& moment) { return MomentWeight(moment) == 0; });
  // Stable, so moments of one turn keep the order in which they were recorded.
  std::ranges::stable_sort(moments, {}, &Moment::Turn);
  while (moments.size() > mostTold) {
    // Searching from the back finds the latest of the lightest. Of the weights 10, 3, 8, 3, 4, 100
    // the second 3 goes, and the rest stay in order.
    auto lastOfLightest = std::ranges::min_element(moments.rbegin(), moments.rend(), {}, &MomentWeight);
    // The base of a reverse iterator points one element further on, hence the step before
    // converting.
    moments.erase(std::next(lastOfLightest).base());
  }
  return moments;
}

std::string KeyMoments::Tell(const std::vector<Moment>& moments) {
  if (!moments.empty()) return base::Join(MostImportant(moments), "\n", &LineOf);
  return InTone(faint, Loc::TOr("profile.moments_none", "Pas de moments forts enregistrés pour cette partie."));
}

}  // namespace features
