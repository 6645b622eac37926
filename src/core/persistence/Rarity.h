/*
 * Grades a weapon from Common, counted as 0, to Legendary, 4.
 */
#pragma once

namespace Vantor {

enum class Rarity { Common, Uncommon, Rare, Epic, Legendary };

} // namespace Vantor
