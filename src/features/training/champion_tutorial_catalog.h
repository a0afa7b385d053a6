#pragma once
// Which lists of puzzles teach which champion, and how far this device has got in them.

#include "content/puzzles/puzzle_so.h"
#include "engine/assets/template.h"
#include "features/common.h"

namespace features {

using content::PuzzleListSO, content::PuzzleSO;

struct ChampionTutorialCatalogSO : engine::Asset {
  struct Entry {
    std::string entryId;  // counts where there is no champion
    base::Name pawn;
    std::string displayName;
    Ref<Sprite> iconOverride;
    bool showCrown = false;
    std::vector<base::Name> tutorials;
    FIELDS(Entry, entryId, pawn, displayName, (iconOverride, MayMiss), showCrown, tutorials)

    Ref<Sprite> Portrait() const;
    Ref<Sprite> Illustration() const;
    std::string LocalizedName() const;

    int ListCount() const { return static_cast<int>(tutorials.size()); }
    const PuzzleListSO* List(int index) const;
    int IndexOf(const PuzzleListSO* list) const;  // -1 for another's

    bool IsVisible() const;
    float Progress() const;
    int FirstIncompleteTutorial() const;  // the first one when all are done
  };

  std::vector<Entry> entries;
  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  FIELDS(ChampionTutorialCatalogSO, entries, panelPrefab, (panelPrefabMobile, MayMiss))

  static Ref<ChampionTutorialCatalogSO> Load() {
    return engine::Load<ChampionTutorialCatalogSO>("ChampionTutorialCatalog");
  }
  bool Contains(const PuzzleListSO* list) const;
};

using TrainingEntry = ChampionTutorialCatalogSO::Entry;

// A list that may be missing. Its puzzles unlock one after the other.
struct TrainingList {
  const PuzzleListSO* list = nullptr;

  int Count() const { return list ? static_cast<int>(list->puzzles.size()) : 0; }
  const PuzzleSO* At(int index) const;
  bool IsDone(int index) const;
  bool IsUnlocked(int index) const { return index >= 0 && index < Count() && (index == 0 || IsDone(index - 1)); }
  int DoneCount() const;
  int StarCount() const;
  int FirstPlayableIndex() const;
};

}  // namespace features
