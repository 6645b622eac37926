#pragma once

namespace Vantor {

// For scripted runs: "put player 60 40", "go 60 -70", "stick 0 1 2.5", "hold wd", "hurt 20"; player.x, player.speed, player.state...
void AddPlayerScripts();

} // namespace Vantor
