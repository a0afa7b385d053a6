/*
 * Gives each new sorting group its number from NextSerial().
 */
#include "engine/graphics/sorting_group.h"

#include "engine/graphics/graphic.h"

namespace engine {

SortingGroup::SortingGroup() : _serial(NextSerial()) {}

}  // namespace engine
