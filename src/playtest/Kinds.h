#pragma once

namespace Vantor {

// Sets up the layers and registers all that content and scripts may name: the game's kinds, those of the show scenes, and the script words.
void AddAllKinds();

} // namespace Vantor
