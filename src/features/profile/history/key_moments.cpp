/*
 * Picks the moments of a match worth telling and turns them into lines of coloured text. Tell
 * passes the list through MostImportant, which weighs, orders and trims it, and then has LineOf
 * word each one that is left. Kinds are plain strings, compared in MomentWeight and looked up in
 * the word table, so the two must agree.
 */
#include "features/profile/history/key_moments.h"

#include "features/profile/profile_champions.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::Loc;

constexpr std::size_t mostTold = 5;
constexpr std::string_view king = "king";
constexpr std::string_view faint = "<color=#8A93C4>", mineTone = "<color=#F0CF7A>", theirTone = "<color=#E9A0C8>";

// Each sentence gets the same three values, actor, target and level, and takes the ones it needs
// by number.
constexpr struct MomentWords {
  std::string_view kind, key, french;
} momentWords[] = {{"Kill", "profile.moment.kill", "{0} élimine {1}"},
                   {"Death", "profile.moment.death", "{1} meurt"},
                   {"Evolve", "profile.moment.evolve", "{0} passe niveau {2}"},
                   {"Revive", "profile.moment.revive", "{1} revient en jeu"},
                   {"Hook", "profile.moment.hook", "{0} attire {1} au grappin"},
                   {"Swap", "profile.moment.swap", "{0} échange sa place avec {1}"}};

std::string InTone(std::string_view tone, const std::string& text) { return std::string(tone) + text + "</color>"; }

std::string PawnName(const std::string& id) {
  if (id == king) return Loc::TOr("profile.moment.king", "Roi");
  if (id.empty()) return "?";
  return ProfileChampions::Find(id) ? ProfileChampions::NameOf(id) : base::UpperFirst(id);
}

std::string PawnLabel(const std::string& id, bool mine) { return InTone(mine ? mineTone : theirTone, PawnName(id)); }

std::string LineOf(const net::MatchMomentEntry& moment) {
  // The result of the search is used unchecked. That holds because MostImportant drops kinds of
  // weight 0, and each kind with a weight has a row in the table. A kind added to MomentWeight
  // needs its row too.
  const MomentWords& words = *std::ranges::find(momentWords, moment.Kind, &MomentWords::kind);
  return InTone(faint, Loc::TOr("profile.momentum_turn", "Tour {0}", moment.Turn)) + "   " +
         Loc::TOr(words.key, words.french, PawnLabel(moment.Actor, moment.ActorMine),
                  PawnLabel(moment.Target, moment.TargetMine), moment.Level);
}

}  // namespace

// A death or a revival is judged by whose pawn it befell, the other kinds by who acted.
bool KeyMoments::GoodForMe(const Moment& moment) {
  if (moment.Kind == "Death") return !moment.TargetMine;
  return moment.Kind == "Revive" ? moment.TargetMine : moment.ActorMine;
}

int KeyMoments::MomentWeight(const Moment& moment) {
  if (moment.Kind == "Kill") return moment.Target == king ? 100 : 10;
  if (moment.Kind == "Death") return moment.Target == king ? 100 : 8;
  if (moment.Kind == "Evolve") return moment.Level < 3 ? 4 : 7;
  if (moment.Kind == "Revive") return 6;
  return moment.Kind == "Hook" || moment.Kind == "Swap" ? 3 : 0;
}

std::vector<net::MatchMomentEntry> KeyMoments::MostImportant(std::vector<Moment> moments) {
  std::erase_if(moments, [](const Moment& moment) { return MomentWeight(moment) == 0; });
  std::ranges::stable_sort(moments, {}, &Moment::Turn);
  while (moments.size() > mostTold) {
    // Searching from the back finds the latest of the equally light, so earlier moments win a tie.
    // Weights 10, 4, 3, 8, 3, 100 lose the second 3.
    auto lastOfLightest = std::ranges::min_element(moments.rbegin(), moments.rend(), {}, &MomentWeight);
    // A reverse iterator's base lies one past its element, hence the step before converting.
    moments.erase(std::next(lastOfLightest).base());
  }
  return moments;
}

std::string KeyMoments::Tell(const std::vector<Moment>& moments) {
  if (!moments.empty()) return base::Join(MostImportant(moments), "\n", &LineOf);
  return InTone(faint, Loc::TOr("profile.moments_none", "Pas de moments forts enregistrés pour cette partie."));
}

}  // namespace features
