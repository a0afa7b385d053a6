/*
 * Registers the connection test screen and the reconnect banner with the engine, in one call.
 */
#include "ui/connection/connection_setup.h"

#include "engine/objects/component_type.h"
#include "ui/connection/network_test.h"
#include "ui/connection/reconnect_banner.h"

namespace ui {

void RegisterConnection() {
  engine::Register<NetworkTest, ReconnectBanner>();
}

}  // namespace ui
