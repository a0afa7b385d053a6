/*
 * Finds every text the content asks for by calling the getters and dropping what they return. What
 * matters is the question each getter puts to the text service on its way. FindContentTexts swaps
 * that service for a listener, sends the four walks over the catalogues, and puts the former
 * service back. A text that no walk asks for stays unknown to the linter, so a new kind of content
 * needs its getters called here.
 */
#include "content/catalogues.h"
#include "content/cosmetics/champion_voice_catalog.h"
#include "content/cosmetics/identity_catalogue.h"
#include "content/services.h"
#include "content/spells/preview_texts.h"
#include "ui/loc/lint/text_keys.h"

namespace ui {
namespace {

using namespace content;

void NamePawns(const Catalogues& all) {
  for (const PawnSO& pawn : all.pawnAssets) {
    pawn.LocalizedName();
    pawn.LocalizedDescription();
    pawn.LocalizedLore();
    // A skin is named through its pawn, so the question is put once for each pair of the two.
    for (const SkinSO& skin : pawn.skinAssets) pawn.GetLocalizedSkinName(&skin);
    for (const SpellSO& spell : pawn.spells) {
      spell.LocalizedName();
      spell.LocalizedDescription();
      spell.LocalizedCastDescription();
      spell.LocalizedImpactDescription();
      spell.LocalizedAuraDescription();
    }
  }
}

void NameCourses(const Catalogues& all) {
  for (const TDCourseSO& course : all.courses) {
    course.LocalizedName();
    for (const TDLevelSO& level : course.levels) {
      level.LocalizedName();
      level.LocalizedDescription();
      // Each malus is asked for by its index, since the level hands out their texts one at a time.
      for (int i = 0; i < std::ssize(level.difficultyMaluses); ++i) level.LocalizedMalus(i);
    }
  }
  // These names belong to the enum and not to a course, so they are asked for once, outside the
  // loop.
  for (const base::EnumValue& difficulty : base::typeOf<TDDifficulty>.values())
    LocalizedDifficulty(static_cast<TDDifficulty>(difficulty.value));
}

void NameDemonstrations(const Catalogues& all) {
  for (const core::SpellPreviewScenario* scene : all.demonstrations.All()) {
    LocalizedTitle(*scene);
    for (std::size_t step = 0; step < scene->Captions.size(); ++step) LocalizedCaption(*scene, step);
  }
}

void NameOthers(const Catalogues& all) {
  for (const EffectIconEntry& effect : all.effects.entries) {
    effect.LocalizedName();
    effect.LocalizedDescription();
  }
  for (const BoatSO& boat : all.boats.allBoats) boat.LocalizedName();
  for (const RidozSO& ridoz : all.ridoz.allReraze) ridoz.LocalizedName();
  for (const auto& file : all.puzzleFiles)
    for (const DrawnPuzzle& puzzle : file.puzzles) {
      puzzle.LocalizedName();
      puzzle.LocalizedDescription();
    }
  for (const PuzzleListSO& list : all.puzzleLists.lists) list.LocalizedName();
  for (const base::EnumValue& rarity : base::typeOf<CosmeticRarity>.values()) {
    CosmeticRarityInfo::Name(static_cast<CosmeticRarity>(rarity.value));
    CosmeticRarityInfo::SkinName(static_cast<CosmeticRarity>(rarity.value));
  }
  for (const IdentityCatalogue* catalogue : {&AvatarBorderCatalog(), &NameStyleCatalog(), &PlateCatalog()})
    for (const IdentityItem& item : catalogue->All) item.Name();
  for (const ChampionVoiceSO& voice : all.voices) ChampionVoiceCatalog::NameOf(&voice);
  // An avatar that comes from a cosmetic is passed over here.
  for (const AvatarEntry& avatar : all.avatars.avatars)
    if (!avatar.FromCosmetic()) all.avatars.NameOf(avatar.id);
}

}  // namespace

// Everything is asked for its texts, and the service that would translate them listens.
void FindContentTexts(const TellUse& tell) {
  // Answers with the French itself, so a getter gets a usable text and carries on. An entry
  // without French is answered but not reported. The key and the text are copied, because the
  // views may not outlive the call.
  auto listen = [&](std::string_view key, std::string_view french) {
    if (!french.empty()) tell({std::string(key), std::string(french), "assets/content"});
    return std::string(french);
  };
  // The listener refers to `tell`, which belongs to the caller, so it must be out of the service
  // again before this function returns.
  auto before = std::exchange(GetServices().text, listen);
  NamePawns(Get());
  NameCourses(Get());
  NameDemonstrations(Get());
  NameOthers(Get());
  GetServices().text = before;
}

}  // namespace ui
