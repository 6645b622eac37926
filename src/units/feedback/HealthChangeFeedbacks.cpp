/*
 * Holds the reactions to a change of health. The flinch, blink and blood answer direct damage
 * only, while the sound and the hidden object go by the size of the loss.
 */
#include "units/feedback/HealthChangeFeedbacks.h"

#include "core/services/Services.h"
#include "platform/tweens/Tween.h"
#include "units/character/CharacterAnimator.h"
#include "units/skin/CharacterSkin.h"
#include "world/rendering/ShaderProperties.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static constexpr float LeastFelt = 0.05f; // smaller losses of health are ignored

static Character& OwnerOf(const Component& feedback) { return feedback.GetObject().GetUp<Character>(Inactive::Include); }

void CharacterDamageAnimationFeedback::OnHealthChange(const HealthChangedContext& change) {
    if (IsDirectDamage(change)) OwnerOf(*this).Animator().AnimateHit();
}

void CharacterDamageBlinkFeedback::OnHealthChange(const HealthChangedContext& change) {
    if (!IsDirectDamage(change)) return;
    // Stops the fade of an earlier hit, which would otherwise go on writing the strength against
    // the new one.
    KillTweens(*this);
    Show(1);
    // Starts from the 1 that Show has just stored and runs down to 0, so the added color fades
    // out.
    To<float>(*this, [this] { return _strength; }, [this](float strength) { Show(strength); }, 0, _fadeTime);
}

void CharacterDamageBlinkFeedback::Show(float strength) {
    _strength = strength;
    for (const Ref<MeshRenderer>& renderer : OwnerOf(*this).Skin().Renderers())
        renderer->Overrides().Set(ShaderProperties::AddColorId, _blinkColor.Shaded(strength));
}

void CharacterDamageBloodFeedback::OnHealthChange(const HealthChangedContext& change) {
    if (IsDirectDamage(change)) _bloodPs->Play();
}

void CharacterDamageSoundFeedback::OnHealthChange(const HealthChangedContext& change) {
    // Delta is negative for a loss: -0.2 plays the sound, -0.01 does not. The damage type is not
    // asked, so indirect damage counts too.
    if (change.Delta <= -LeastFelt) Services::Get<SoundService>().PlayOnHit(GetObject().Position());
}

void CharacterDamageTextFeedback::OnHealthChange(const HealthChangedContext& change) {
    if (change.Delta <= -LeastFelt) _disableOnDeath->SetActive(false);
}

} // namespace Vantor
