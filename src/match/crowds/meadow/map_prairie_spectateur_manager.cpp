/*
 * Fills the meadow with a random group of spectators when it starts. DrawSlots chooses the places,
 * each gets a type from its slot's name or from PickSpectatorType, and Spawn builds the skeleton
 * with a skin and an idle. Animals are then handed to a choir; people can later be made to jump by
 * PlayVictoryJump. Both steps work from the figure and idle name kept in _spawnedSpectators.
 */
#include "match/crowds/meadow/map_prairie_spectateur_manager.h"

#include "base/log.h"
#include "base/text.h"
#include "match/crowds/meadow/prairie_animal_choir.h"
#include "match/crowds/variety.h"

namespace match {

using base::SharedRandom;

void MapPrairieSpectateurManager::Started() {
  if (!skeletonDataAsset) return base::LogError("[MapPrairieSpectateurManager] No skeleton data assigned");
  // Without data _looks stays empty: the slots are still filled, but no skin or idle is found for
  // them.
  if (skeletonDataAsset->Data()) _looks = MeadowLooks(skeletonDataAsset->Data());
  else base::LogError("[MapPrairieSpectateurManager] The skeleton data failed to load");

  bool areAnimals = mode == PrairieSpectatorMode::Animals;
  std::span<const std::string_view> types = MeadowHumanTypes;
  if (areAnimals) types = MeadowAnimalTypes;
  std::vector<PlacedSpectator> placed;
  for (const MeadowSlotInfo& slot : DrawSlots()) {
    Vec3 position = slot.Transform->transform().Position();
    std::string_view type = slot.ExplicitType;
    if (type.empty()) type = PickSpectatorType(types, position, placed, diversityRadius, SharedRandom());
    // Types fixed by a slot's name are recorded too, so later picks take them into account.
    placed.push_back({position, std::string(type)});
    Spawn(slot, type);
  }
  if (areAnimals && !_spawnedSpectators.empty()) FormChoir();
}

std::vector<MeadowSlotInfo> MapPrairieSpectateurManager::DrawSlots() const {
  std::vector<MeadowSlotInfo> slots = MeadowSlotInfo::ParseSlots(object());
  SharedRandom().Shuffle(slots);
  // The two limits may come in either order. The + 1 lets the upper one be drawn as well: 8 and 12
  // leave five possible counts.
  auto [least, most] = std::minmax(spectatorCountMin, spectatorCountMax);
  // The slots were shuffled, so cutting the tail leaves a random choice. A draw of 12 with only 6
  // slots keeps 6.
  slots.resize(std::clamp(least + SharedRandom().Below(most - least + 1), 0, static_cast<int>(slots.size())));
  return slots;
}

void MapPrairieSpectateurManager::Spawn(const MeadowSlotInfo& slot, std::string_view type) {
  MeadowLooks::Figure figure{std::string(type), slot.Direction};
  Object& body = slot.Transform->AddChild("PrairieSpectator_" + figure.Type);
  body.transform().SetLocalPosition(GetTypeOffset(type));
  if (slot.NeedsFlip) body.transform().SetLocalScale({-1, 1, 1});

  auto& skeleton = body.Add<engine::SkeletonGraphic>();
  skeleton.skin = _looks.PickRandomSkin(figure);
  skeleton.skeleton = skeletonDataAsset;
  skeleton.sortingOrder = slot.SortingOrder;
  if (skeleton.skin.empty())
    base::LogWarning(base::Format("[MapPrairieSpectateurManager] No skin found for {0}/{1} on '{2}'", type,
                                  slot.Direction, slot.Transform->Name()));

  std::string idle = _looks.PickRandomAnim(figure, "idle");
  if (Ref<engine::TrackEntry> playing = idle.empty() ? nullptr : Play(skeleton, idle, true, 0))
    playing->time = SharedRandom().Between(0, playing->animation->duration);  // or all would move in step
  else if (!idle.empty())
    base::LogWarning(base::Format("[MapPrairieSpectateurManager] Animation '{0}' not found for slot '{1}'", idle,
                                  slot.Transform->Name()));
  _spawnedSpectators.push_back({figure, skeleton, idle});
}

Vec3 MapPrairieSpectateurManager::GetTypeOffset(std::string_view type) const {
  for (const TypeOffset& entry : typeOffsets)
    if (base::EqualAnyCase(entry.type, type)) return {entry.offset, 0};
  return {};
}

void MapPrairieSpectateurManager::FormChoir() {
  auto& choir = object().GetOrAdd<PrairieAnimalChoir>();
  // Registering comes after Spawn has placed the bodies, because the choir takes their current
  // position and scale as the pose at rest.
  for (const SpawnedSpectator& animal : _spawnedSpectators)
    choir.Register(animal.Skeleton, animal.Type, _looks.GetCoatColor(animal.Idle));
}

void MapPrairieSpectateurManager::PlayVictoryJump() {
  if (mode != PrairieSpectatorMode::Humans) return;
  for (const SpawnedSpectator& spectator : _spawnedSpectators) {
    // Keeps the look of the idle: "MAN_front_idle2" gives "2", so "MAN_front_jump2" is preferred.
    // A spectator without a jump just goes on with its idle.
    std::string variant = MeadowLooks::ExtractVariantSuffix(spectator.Idle, spectator, "idle");
    std::string jump = _looks.PickAnimByVariant(spectator, "jump", variant);
    if (jump.empty()) continue;
    Play(spectator.Skeleton, jump, false);
    if (std::string idle = _looks.PickAnimByVariant(spectator, "idle", variant); !idle.empty())
      Queue(spectator.Skeleton, idle, true);
  }
}

}  // namespace match
