/*
 * Gives a player another id throughout a board state or a turn result, with the ids that are built
 * from his. RemapId decides about a single id; the state is changed field by field, the events
 * through their type descriptions.
 */
#include "match/orchestration/online/id_mapping.h"

#include "core/model/turn_events.h"

namespace match {
namespace {

using base::Kind, base::Name;

// Every text that a record holds may be such an id.
void RemapTexts(const base::Type& type, void* value, Name from, Name to) {
  if (type.kind == Kind::Name) {
    auto& name = *static_cast<Name*>(value);
    name = RemapId(name, from, to);
  } else if (type.kind == Kind::List || type.kind == Kind::Optional) {
    // An optional is walked like a list, here with one element or none.
    for (std::size_t i = 0; i < type.container->size(value); ++i)
      RemapTexts(*type.element, type.container->at(value, i), from, to);
  } else if (type.kind == Kind::Record) {
    // Derived fields are left as they are.
    for (const base::Field& field : type.Fields())
      if (!(field.flags & base::Derived)) RemapTexts(*field.type, field.In(value), from, to);
  }
}

}  // namespace

Name RemapId(Name id, Name from, Name to) {
  if (!id || !from || from == to) return id;
  if (id == from) return to;
  std::string_view text = id.Text(), prefix = from.Text();
  // From "ann" to "p1", "ann_king" becomes "p1_king", but "anna_king" stays, as no underscore
  // follows the prefix. The length is checked first, so the index is in range.
  if (text.size() <= prefix.size() || !text.starts_with(prefix) || text[prefix.size()] != '_') return id;
  return to.String() + std::string(text.substr(prefix.size()));
}

void RemapBoardPlayerIds(core::GameState& state, Name from, Name to) {
  for (core::Player& player : state.Players)
    if (player.Id == from) player.Id = to;
  for (core::Pawn& pawn : state.Pawns) {
    // Pawns of other players keep their ids, whatever these look like.
    if (pawn.PlayerId != from) continue;
    pawn.PlayerId = to;
    pawn.Id = RemapId(pawn.Id, from, to);
  }
  for (core::PendingDelayedSpell& spell : state.PendingDelayedSpells)
    spell.CasterId = RemapId(spell.CasterId, from, to);
}

void RemapTurnResultPlayerIds(core::TurnResult& result, Name from, Name to) {
  if (from == to) return;
  for (auto& event : result.Events) {  // shared with other views of the same turn
    // Each event is replaced by a renamed copy of its own type, so the other views keep the old
    // ids.
    auto copy = core::TurnEvent::MakeTagged(event->EventType());
    base::CopyFields(event->DynamicType(), copy.get(), event.get());
    RemapTexts(copy->DynamicType(), copy.get(), from, to);
    event = std::move(copy);
  }
  RemapBoardPlayerIds(result.NewState, from, to);
}

}  // namespace match
