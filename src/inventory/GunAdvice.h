#pragma once

namespace Vantor {

// Tells a player who has just lost a fight what helps in the next try: a stronger gun in another slot or in the bag, an upgrade, or spare
// guns to take apart.
void AdviseBetterGun();

} // namespace Vantor
