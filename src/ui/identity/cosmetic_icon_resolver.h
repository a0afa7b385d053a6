#pragma once
// Tells what the id of a reward or a shop's item stands for: its picture, its name, its kind and how rare it is.

#include "base/event.h"
#include "engine/skeleton/skeleton_asset.h"
#include "ui/identity/rarity_screen.h"
#include "ui/identity/reward_screen.h"

namespace ui {

struct CosmeticInfo {
  bool Known = false;
  engine::Ref<engine::Sprite> Icon;
  std::string Name;  // the id of an unknown one
  std::string TypeLabel;
  std::string Owner;        // the champion of a skin or a voice line
  std::string Description;  // as the shop tells it
  std::optional<CosmeticRarity> Rarity;
  engine::Ref<engine::Sprite> Splash;
  engine::Ref<engine::SkeletonAsset> Skeleton;
  std::string SkeletonAnimation;
};

struct CosmeticIconResolver {
  static constexpr std::string_view KingSkin = "__KING_SKIN", Avatar = "AVATAR", Border = "BORDER",
                                    NameStyle = "NAMESTYLE", Plate = "PLATE", Voice = "VOICE";

  static CosmeticInfo Resolve(std::string_view itemId);
  static CosmeticInfo ResolveReward(std::string_view itemId, std::string_view itemType, std::string_view pawnId = {});
  static CosmeticInfo ResolveChest(std::string_view chestId);
  static std::string TypeLabel(std::string_view itemType);  // empty for an unknown one
  static engine::Ref<engine::Sprite> LoadThumb(std::string_view path);
  static engine::Ref<RewardScreenSO> Config() { return RewardScreenSO::Load(); }

  // The shop knows items that this version of the game does not. Screens of rewards ask for them when they open.
  static void EnsureCatalog();
  static base::Event<>& OnCatalogChanged();
};

}  // namespace ui
