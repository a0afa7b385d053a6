/*
 * Hands the game's description to the engine, whose result becomes the exit code.
 */
#include "app/quenvale.h"

int main(int argc, char** argv) { return engine::Play(app::Quenvale(), argc, argv); }
