#pragma once

namespace Vantor {

class CheckedLevel;

// What must hold for the battle areas of one level, told with file and line:
// - an area lies in a district, fits into the square in which the city lives, and has a direction area and layouts;
// - each spawn point belongs to a group of a layout, and keeps clear of the area's rim, of solid things and of its neighbours;
// - the area's chest has room around it;
// - the city's one-time and repeated fights name areas and layouts that exist.
void CheckBattleAreas(const CheckedLevel& level);

} // namespace Vantor
