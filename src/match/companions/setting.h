#pragma once
// What mascots and boats ask of the match that they stand beside.

#include "content/cosmetics/scenic_item.h"
#include "content/maps/map_data.h"
#include "match/common.h"

namespace match::companions {

bool IsMatchWithoutCompanions();  // puzzles, their editor and lessons
bool IsTowerDefense();            // of either kind: nobody stands on the other side
bool IsWatching();
bool IsWatchedPlayer(Name playerId);  // the one at whose side a spectator sits

const content::MapData* MapOf(engine::World& world);
void MoveOnMap(Object* object, Vec2 place);  // keeps its depth
std::string PlaceText(const Object* object);  // for the log; empty for none

// A boat or a mascot as one side shows it. None without the item, its template or the anchor.
Object* SpawnFor(bool isLocal, const content::ScenicItem* item, Object* anchor);
void PlaceFor(bool isLocal, const content::ScenicItem& item, Object& figure);

// Beside emotes the channel carries what mascots and boats do, as ids that begin with "__".
void SendOnEmoteChannel(const std::string& id, Name targetPlayerId = {});
std::optional<int> IndexBehind(std::string_view prefix, std::string_view id);  // none for what is no number from 0 on

}  // namespace match::companions
