/*
 * Lists the player's skills, numbered from 0 in this order.
 */
#pragma once

namespace Vantor {

enum class PlayerSkillType { BatAttack, ThiefCar, Parkour, Graffiti, MysteryBoxes, RobCitizen, ExplosiveBrewer, BoatSteer };

} // namespace Vantor
