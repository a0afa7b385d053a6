#pragma once
// Memory that the system counts as the game's although the game doesn't use it. Phones end the largest program first.

namespace engine {

void KeepHeapSmall();  // before anything else runs

// What earlier scenes have left lies in pieces between what is still in use. Takes some milliseconds, on any thread.
void GiveBackHeap();

// What the driver and other libraries have read to set themselves up. Whatever is needed again comes back from their files.
void GiveBackLibraries();

}  // namespace engine
