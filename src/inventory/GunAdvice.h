#pragma once

namespace Vantor {

// Tells a player who has just lost a fight what the bag offers for the next try: a stronger gun, an upgrade, or spare guns to take apart.
void AdviseBetterGun();

} // namespace Vantor
