#pragma once
// A pawn's spells. Copies of a pawn share them until one of them writes; which spells are available at a level
// is worked out once for all copies. Nearly every source reads this header, few look into a spell: those include
// spell.h.

#include <atomic>
#include <initializer_list>
#include <vector>

#include "base/shared.h"
#include "core/model/effects.h"

namespace core {

struct Spell;
enum class SpellTrait : std::uint32_t;

// Some spells of a list, in order. Good as long as the list is not edited.
class SpellView {
  struct Entry {
    const Spell* spell;
    std::uint32_t traits;
  };

 public:
  class Iterator {
   public:
    using iterator_category = std::forward_iterator_tag;
    using value_type = Spell;
    using difference_type = std::ptrdiff_t;
    using pointer = const Spell*;
    using reference = const Spell&;
    Iterator() = default;
    Iterator(const Entry* at, const Entry* end, std::uint32_t wanted = 0) : _at(at), _end(end), _wanted(wanted) {
      Skip();
    }
    const Spell& operator*() const { return *_at->spell; }
    const Spell* operator->() const { return _at->spell; }
    Iterator& operator++() {
      ++_at;
      Skip();
      return *this;
    }
    Iterator operator++(int) {
      Iterator before = *this;
      ++*this;
      return before;
    }
    friend bool operator==(const Iterator& a, const Iterator& b) { return a._at == b._at; }

   private:
    void Skip() {
      while (_at != _end && (_at->traits & _wanted) != _wanted) ++_at;
    }
    const Entry* _at = nullptr;
    const Entry* _end = nullptr;
    std::uint32_t _wanted = 0;  // the traits that a spell must have
  };
  using value_type = Spell;

  std::size_t size() const { return _spells.size(); }
  bool empty() const { return _spells.empty(); }
  const Spell& operator[](std::size_t index) const { return *_spells[index].spell; }
  Iterator begin() const { return {_spells.data(), _spells.data() + _spells.size()}; }
  Iterator end() const { return {_spells.data() + _spells.size(), _spells.data() + _spells.size()}; }

  bool Has(SpellTrait trait) const { return _traits & static_cast<std::uint32_t>(trait); }
  const Spell* Find(base::Name spellId) const;

  // Those with a trait.
  struct Selection {
    Iterator from, to;
    Iterator begin() const { return from; }
    Iterator end() const { return to; }
  };
  Selection With(SpellTrait trait) const {
    if (!Has(trait)) return {};
    return {{_spells.data(), _spells.data() + _spells.size(), static_cast<std::uint32_t>(trait)}, end()};
  }

 private:
  friend class SpellBook;
  std::vector<Entry> _spells;
  std::uint32_t _traits = 0;
};

// What can be asked of a list without looking into it: the traits that some of its spells may have.
struct SpellSummary {
  mutable std::atomic<std::uint32_t> traits = ~0u;  // narrowed down by the first real answer
};
class SpellBook;

class SpellList {
 public:
  using value_type = Spell;

  SpellList() = default;
  SpellList(std::initializer_list<Spell> spells);
  SpellList(std::vector<Spell> spells);
  SpellList(const SpellList&) = default;
  SpellList(SpellList&&) = default;
  SpellList& operator=(const SpellList& other) {
    if (_book != other._book) _book = other._book;  // spares the counter that all threads share
    return *this;
  }
  SpellList& operator=(SpellList&&) = default;

  std::size_t size() const;
  bool empty() const { return size() == 0; }
  const Spell& operator[](std::size_t index) const;
  const Spell* begin() const;
  const Spell* end() const;
  const Spell* Find(base::Name spellId) const;  // among all of them, available or not
  const std::vector<Spell>& All() const;

  // This list's own records, to be changed before the list is asked anything again.
  std::vector<Spell>& Edit();
  void ApplyGoldUpgrades(bool passivesToo = false);
  bool HasGoldPassive() const;  // a passive spell that requires gold, available or not

  // The spells that a pawn of this level with these effects can use, upgrades in the place of what they upgrade.
  const SpellView& Available(EvolutionLevel level, const StatusEffects& effects) const;
  SpellList AvailableThefts(EvolutionLevel level, const StatusEffects& effects) const;  // passives that steal energy
  // False only when no spell of the list has it at any level.
  bool MayHave(SpellTrait trait) const {
    return _book && _book->traits.load(std::memory_order_relaxed) & static_cast<std::uint32_t>(trait);
  }

 private:
  explicit SpellList(std::shared_ptr<SpellBook> book);
  SpellBook& Book() const;
  std::shared_ptr<SpellSummary> _book;
};

}  // namespace core

namespace base {

template <>
struct Describe<core::SpellList> {
  static const Type spell;
  static const ContainerOps ops;
  static constexpr Type Make() {
    return {.kind = Kind::List,
            .name = "spells",
            .size = sizeof(core::SpellList),
            .assign = &detail::Assign<core::SpellList>,
            .equal = nullptr,
            .element = &spell,
            .container = &ops};
  }
};

template <>
struct Describe<core::SpellView> {
  static const ContainerOps ops;
  static constexpr Type Make() {
    return {.kind = Kind::List,
            .name = "spells",
            .size = sizeof(core::SpellView),
            .assign = nullptr,
            .equal = nullptr,
            .element = &Describe<core::SpellList>::spell,
            .container = &ops};
  }
};

}  // namespace base
