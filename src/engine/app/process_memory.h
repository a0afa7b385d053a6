#pragma once
// Memory that the system counts as the game's although the game doesn't use it. Phones end the largest program first.

namespace engine {

void KeepHeapSmall();  // before anything else runs

// What earlier scenes have left lies in pieces between what is still in use. Takes some milliseconds, on any thread.
void GiveBackHeap();

// Much of the program, of the driver and of other libraries runs only at the start. What is needed again comes back
// from their files.
void GiveBackCode();

}  // namespace engine
