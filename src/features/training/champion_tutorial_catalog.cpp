/*
 * Turns the entries of the training catalogue into what can be shown of them: pictures, names,
 * lists and progress. An entry holds only names, so its champion and its lists are looked up in
 * the content at each call, and either may be missing. A TrainingList wraps such a list, counts
 * zero puzzles when it is null, and so lets the sums over an entry run without checks of their
 * own.
 */
#include "features/training/champion_tutorial_catalog.h"

#include <algorithm>

#include "content/catalogues.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "net/network_manager.h"
#include "net/wardrobe/champion_access.h"
#include "ui/loc/loc.h"

namespace features {

static const content::PawnSO* ChampionOf(const TrainingEntry& entry) {
  return entry.pawn ? content::Get().FindPawnAsset(entry.pawn) : nullptr;
}

bool ChampionTutorialCatalogSO::Contains(const PuzzleListSO* list) const {
  return std::ranges::any_of(entries, [&](const Entry& entry) { return entry.IndexOf(list) >= 0; });
}

Ref<Sprite> TrainingEntry::Portrait() const {
  const content::PawnSO* champion = ChampionOf(*this);
  // The override wins even over a known champion. Without a champion it is returned as it is, so
  // the result may be null.
  if (iconOverride || !champion) return iconOverride;
  return engine::Load<Sprite>(champion->GetPortrait(core::EvolutionLevel::Bronze).Text());
}

Ref<Sprite> TrainingEntry::Illustration() const {
  const content::SkinSO* skin = ChampionOf(*this) ? ChampionOf(*this)->GetSkin({}) : nullptr;
  if (!skin) return nullptr;
  // The first art that is set wins, so the order is the order of preference.
  for (content::SpriteId art : {skin->splashArt, skin->frontSplash, skin->collectionBackground})
    if (art) return engine::Load<Sprite>(art.Text());
  return nullptr;
}

std::string TrainingEntry::LocalizedName() const {
  // The champion's own name serves only when displayName is empty. Otherwise displayName is the
  // fallback for the entry's translation.
  if (displayName.empty() && ChampionOf(*this)) return ChampionOf(*this)->LocalizedName();
  return ui::Loc::TOr("champtraining.entry." + entryId, displayName);
}

const PuzzleListSO* TrainingEntry::List(int index) const {
  return index >= 0 && index < ListCount() ? content::Get().FindPuzzleList(tutorials[index]) : nullptr;
}

int TrainingEntry::IndexOf(const PuzzleListSO* list) const {
  // A null list gives -1 at once, or it would match a tutorial whose list is missing.
  for (int i = 0; list && i < ListCount(); ++i)
    if (List(i) == list) return i;
  return -1;
}

bool TrainingEntry::IsVisible() const {
  return net::NetworkManager::Instance().champions.CanPlay(pawn ? pawn.Text() : entryId);
}

// Weighs lists by their puzzles: 3 of 4 done and 1 of 6 done give 4 / 10 = 0.4, not the mean of
// the two shares. An entry without puzzles gives 0, so it never counts as finished.
float TrainingEntry::Progress() const {
  int done = 0, all = 0;
  for (int i = 0; i < ListCount(); ++i) {
    done += TrainingList{List(i)}.DoneCount();
    all += TrainingList{List(i)}.Count();
  }
  return all > 0 ? static_cast<float>(done) / static_cast<float>(all) : 0;
}

// An empty or missing list has 0 of 0 done and is passed over.
int TrainingEntry::FirstIncompleteTutorial() const {
  for (int i = 0; i < ListCount(); ++i)
    if (TrainingList list{List(i)}; list.DoneCount() < list.Count()) return i;
  return 0;
}

const PuzzleSO* TrainingList::At(int index) const {
  if (index < 0 || index >= Count()) return nullptr;
  return list->puzzles[index];
}

bool TrainingList::IsDone(int index) const { return IsSolved(At(index)); }

int TrainingList::DoneCount() const {
  int done = 0;
  for (int i = 0; i < Count(); ++i) done += IsDone(i);
  return done;
}

int TrainingList::StarCount() const {
  int stars = 0;
  for (int i = 0; i < Count(); ++i) stars += BestStarsOf(At(i));
  return stars;
}

int TrainingList::FirstPlayableIndex() const { return list ? match::PuzzleFlow::GetFirstUncompletedIndex(*list) : 0; }

}  // namespace features
