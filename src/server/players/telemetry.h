#pragma once

namespace server {

class Actions;
class Clock;
class Store;

// Keeps what clients report of tutorials and modes, for us to read. Nobody is answered.
void KeepTelemetry(Actions& actions, Store& store, const Clock& clock);

}  // namespace server
