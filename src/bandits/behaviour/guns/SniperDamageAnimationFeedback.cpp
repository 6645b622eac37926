/*
 * Passes a health change on to the base class unless BanditsNpcService reports the character as
 * shooting; the lookup also finds inactive characters.
 */
#include "bandits/behaviour/guns/SniperDamageAnimationFeedback.h"

#include "bandits/spawning/BanditsNpcService.h"
#include "core/services/Services.h"

namespace Vantor {

void SniperDamageAnimationFeedback::OnHealthChange(const HealthChangedContext& change) {
    if (Services::Get<BanditsNpcService>().IsShooting(GetObject().GetUp<Character>(Inactive::Include))) return;
    CharacterDamageAnimationFeedback::OnHealthChange(change);
}

} // namespace Vantor
