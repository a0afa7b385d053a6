/*
 * Keeps a pawn's spells in a book that copies of a list share, and answers which of them are
 * usable at a level with given effects. The first question for a level and a set of effects
 * filters the records and swaps in upgrades; the answer then joins a linked list that later askers
 * on any thread search first. Answers point into the records, so writers go through Edit, which
 * copies a shared book or drops the answers of an unshared one. Gold variants are whole books of
 * their own, made once and then shared.
 */
#include "core/model/spell_list.h"

#include <mutex>

#include "core/model/spell.h"

namespace core {

const Spell* SpellView::Find(base::Name spellId) const {
  for (const Spell& spell : *this)
    if (spell.Id == spellId) return &spell;
  return nullptr;
}

// The records and what was worked out from them. What is worked out is added without a lock, for any thread that
// asks first, and stays until the records change.
class SpellBook : public SpellSummary {
 public:
  SpellBook() = default;
  explicit SpellBook(std::vector<Spell> all) : spells(std::move(all)) {}
  // Copies the records alone: the other book's answers point into its own vector, so the copy
  // works out its own.
  SpellBook(const SpellBook& other) : spells(other.spells) {}
  ~SpellBook() { Forget(); }

  std::vector<Spell> spells;

  // What a pawn of some level with some effects can use.
  struct Answer {
    int level;
    std::uint32_t effects;  // those carried that some spell requires
    SpellView spells;
    SpellList thefts;  // those that steal energy, as a list of their own
    Answer* next = nullptr;
  };
  // The returned reference stays good until Forget, since in between answers are only added and
  // never moved.
  const Answer& Available(int level, const StatusEffects& effects) const {
    std::uint32_t carried = _neededEffects.load(std::memory_order_acquire);
    if (carried == unknown) carried = Summarize();
    // Reduces the effects to those that some spell requires, so pawns that differ only in other
    // effects share an answer. With needed bits 0110 and carried bits 1100 the key is 0100.
    if (carried) carried = effects.MayHave(carried) ? carried & Types(effects) : 0;
    for (const Answer* answer = _answers.load(std::memory_order_acquire); answer; answer = answer->next)
      if (answer->level == level && answer->effects == carried) return *answer;
    // Two threads may both get here for the same key; each adds an equal answer, and later
    // searches stop at the newer one.
    SpellView spells = Choose(level, effects);
    auto thefts = spells.With(SpellTrait::EnergySteal);
    return Add(new Answer{level, carried, spells, std::vector<Spell>(thefts.begin(), thefts.end())});
  }

  // Needs a book that no other thread is using, because it frees answers that references may still
  // point to. It is called by the destructor and by Edit when the list is the sole holder.
  void Forget() {
    for (Answer* answer = _answers.exchange(nullptr); answer;) delete std::exchange(answer, answer->next);
    _neededEffects = unknown;
    traits = ~0u;
    _golden[0] = _golden[1] = nullptr;
  }

  // The same records after the gold upgrades, kept because a search evolves the same pawn thousands of times.
  std::shared_ptr<SpellBook> Golden(bool passivesToo) {
    std::scoped_lock lock(_goldenLock);
    // Index 0 holds the book with only the active spells upgraded, index 1 the one with passives
    // too.
    std::shared_ptr<SpellBook>& golden = _golden[passivesToo];
    if (!golden) {
      golden = std::make_shared<SpellBook>(*this);
      for (Spell& spell : golden->spells)
        if (passivesToo || !spell.IsPassive) spell.ApplyGoldUpgrades();
    }
    return golden;
  }

 private:
  static constexpr std::uint32_t unknown = ~0u;

  static std::uint32_t Types(const StatusEffects& effects) {
    std::uint32_t types = 0;
    for (const StatusEffect& effect : effects) types |= StatusEffects::Bit(effect.Type);
    return types;
  }
  std::uint32_t Summarize() const {
    std::uint32_t neededEffects = 0, allTraits = 0;
    for (const Spell& spell : spells) {
      if (spell.RequiresEffect) neededEffects |= StatusEffects::Bit(*spell.RequiresEffect);
      allTraits |= TraitsOf(spell);
    }
    // Traits go first, so whoever sees the needed effects through the release also sees the
    // traits.
    traits.store(allTraits, std::memory_order_relaxed);
    _neededEffects.store(neededEffects, std::memory_order_release);
    return neededEffects;
  }

  const Answer& Add(Answer* answer) const {
    answer->next = _answers.load(std::memory_order_acquire);
    // A failed exchange writes the current head into answer->next, so the empty loop simply tries
    // again with the right successor.
    while (!_answers.compare_exchange_weak(answer->next, answer, std::memory_order_acq_rel)) {}
    return *answer;
  }

  SpellView Choose(int level, const StatusEffects& effects) const {
    std::vector<const Spell*> unlocked;
    for (const Spell& spell : spells)
      if (static_cast<int>(spell.RequiredLevel) <= level &&
          (!spell.RequiresEffect || effects.Find(*spell.RequiresEffect)))
        unlocked.push_back(&spell);

    // An upgrade stands in the place of the spell it upgrades and is listed once.
    SpellView view;
    std::vector<base::Name> placedUpgrades;
    for (const Spell* spell : unlocked) {
      if (std::ranges::find(placedUpgrades, spell->Id) != placedUpgrades.end()) continue;
      if (spell->UpgradedBySpellId.value_or(base::Name())) {
        // Searches from the back, so the last unlocked record with the id wins. With A upgraded by
        // B, the unlocked A, B, C become B, C; while B is still locked, A stays.
        auto upgrade = std::find_if(unlocked.rbegin(), unlocked.rend(),
                                    [spell](const Spell* other) { return other->Id == spell->UpgradedBySpellId; });
        if (upgrade != unlocked.rend()) {
          spell = *upgrade;
          placedUpgrades.push_back(spell->Id);
        }
      }
      view._spells.push_back({spell, TraitsOf(*spell)});
      view._traits |= view._spells.back().traits;
    }
    return view;
  }

  mutable std::atomic<Answer*> _answers = nullptr;
  mutable std::atomic<std::uint32_t> _neededEffects = unknown;
  std::shared_ptr<SpellBook> _golden[2];
  std::mutex _goldenLock;
};

SpellList::SpellList(std::shared_ptr<SpellBook> book) : _book(std::move(book)) {}
// The cast holds because each book stored in a list is made as a SpellBook. Call it only when
// there is a book, as a null _book is not checked.
SpellBook& SpellList::Book() const { return static_cast<SpellBook&>(*_book); }

SpellList::SpellList(std::initializer_list<Spell> spells) : SpellList(std::vector<Spell>(spells)) {}
SpellList::SpellList(std::vector<Spell> spells) {
  // An empty list gets no book at all, which is why readers test _book before calling Book.
  if (!spells.empty()) _book = std::make_shared<SpellBook>(std::move(spells));
}

const std::vector<Spell>& SpellList::All() const {
  static const std::vector<Spell> none;
  return _book ? Book().spells : none;
}

const Spell* SpellList::Find(base::Name spellId) const {
  for (const Spell& spell : All())
    if (spell.Id == spellId) return &spell;
  return nullptr;
}

const SpellView& SpellList::Available(EvolutionLevel level, const StatusEffects& effects) const {
  static const SpellView none;
  return _book ? Book().Available(static_cast<int>(level), effects).spells : none;
}

SpellList SpellList::AvailableThefts(EvolutionLevel level, const StatusEffects& effects) const {
  // MayHave is also false without a book, so Book is reached only when there is one.
  return MayHave(SpellTrait::EnergySteal) ? Book().Available(static_cast<int>(level), effects).thefts : SpellList();
}

std::size_t SpellList::size() const { return All().size(); }
const Spell& SpellList::operator[](std::size_t index) const { return All()[index]; }
const Spell* SpellList::begin() const { return All().data(); }
const Spell* SpellList::end() const { return All().data() + All().size(); }

std::vector<Spell>& SpellList::Edit() {
  if (!_book) _book = std::make_shared<SpellBook>();
  else if (_book.use_count() > 1) _book = std::make_shared<SpellBook>(Book());
  else {
    std::atomic_thread_fence(std::memory_order_acquire);  // the last other holder may have been on another thread
    Book().Forget();
  }
  return Book().spells;
}

bool SpellList::HasGoldPassive() const {
  return std::ranges::any_of(
      All(), [](const Spell& spell) { return spell.IsPassive && spell.RequiredLevel == EvolutionLevel::Gold; });
}

void SpellList::ApplyGoldUpgrades(bool passivesToo) {
  // Asked first so that a list with nothing to upgrade keeps its book; an empty one also stops
  // here, before Book.
  bool changes = std::ranges::any_of(All(), [passivesToo](const Spell& spell) {
    return (passivesToo || !spell.IsPassive) && spell.HasGoldUpgrades();
  });
  if (changes) *this = SpellList(Book().Golden(passivesToo));
}

}  // namespace core

namespace base {
namespace {
core::SpellList& Spells(void* list) { return *static_cast<core::SpellList*>(list); }
}  // namespace

constinit const Type Describe<core::SpellList>::spell = typeOf<core::Spell>;

// Adding and removing go through Edit, so other copies of the list keep their records.
const ContainerOps Describe<core::SpellList>::ops{
    .size = [](const void* list) { return static_cast<const core::SpellList*>(list)->size(); },
    .clear = [](void* list) { Spells(list) = core::SpellList(); },
    .at = [](void* list,
             std::size_t index) { return static_cast<void*>(const_cast<core::Spell*>(&Spells(list)[index])); },
    .append = [](void* list) { return static_cast<void*>(&Spells(list).Edit().emplace_back()); },
    .removeLast = [](void* list) { Spells(list).Edit().pop_back(); }};

const ContainerOps Describe<core::SpellView>::ops{
    .size = [](const void* list) { return static_cast<const core::SpellView*>(list)->size(); },
    .at =
        [](void* list, std::size_t index) {
          return static_cast<void*>(const_cast<core::Spell*>(&(*static_cast<core::SpellView*>(list))[index]));
        }};

}  // namespace base
