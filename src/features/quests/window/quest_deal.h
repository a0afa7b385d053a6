#pragma once
// New quests are dealt like cards, once on each device.

#include "features/quests/window/quest_window_view.h"

namespace features {

struct QuestDeal {
  static constexpr std::string_view DealSignatureKey = "quenvale_quest_dealt_signature";

  static bool TakeIfNew(const QuestList& quests);  // whether these are others than last time
  static Sequence Deal(Ref<Component> host, Ref<QuestWindowView> view, std::vector<Ref<QuestCardView>> cards);
};

}  // namespace features
