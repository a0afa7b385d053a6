#pragma once
// The drawing context of the process. Phones take it away at will; everything in it is then made again when
// next drawn, because resources remember the number of the context that holds them.

namespace engine {

unsigned ContextNumber();  // 0 while there is none
void ContextMade();
void ContextGone();

}  // namespace engine
