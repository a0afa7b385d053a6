#pragma once
// The status effects that an author may give to pawns, and how the editor speaks of them.

#include "content/board/effect_icons.h"
#include "features/common.h"

namespace features {

enum class PuzzleStateFamily { Protection, Control, Duel, Mobility, Special };

struct PuzzleStateDef {
  core::StatusEffectType Type;
  PuzzleStateFamily Family;
  std::string_view ValueLabelKey = {}, ValueLabelFr = {};

  bool HasValue() const { return !ValueLabelKey.empty(); }
};

struct PuzzleStateCatalog {
  using Type = core::StatusEffectType;
  using Family = PuzzleStateFamily;

  static constexpr int MaxStatesPerPawn = 3;
  static constexpr int MinValue = 1, MaxValue = 9, DefaultValue = 1;
  static constexpr int MinDuration = 1, MaxDuration = 9, DefaultDuration = 1;
  static constexpr Family FamilyOrder[] = {Family::Protection, Family::Control, Family::Duel, Family::Mobility,
                                           Family::Special};

  static std::span<const PuzzleStateDef> All();  // family by family
  static const PuzzleStateDef* Get(Type type);
  static PuzzleStateDef GetOrFallback(Type type, int value);  // puzzles may carry what cannot be placed

  static std::string FamilyName(Family family);
  static Color FamilyColor(Family family);
  static std::string ValueLabel(const PuzzleStateDef& state);
  static std::string DurationUnit(int turns);

  static std::string Name(Type type);
  static Ref<Sprite> Icon(Type type);
  static Color EditorTint(Type type);
  static Color Paler(Color tint);                                      // readable on night blue
  static std::string DescribeEffect(Type type, int value, int turns);  // as in a match
  static std::string Describe(Type type, int value, int turns);        // with what an author has to know besides
  static void ShowIcon(Ref<Picture> picture, Type type);
};

}  // namespace features
