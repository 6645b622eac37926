/*
 * Declares components that each show a change of health in one way. They share one virtual call
 * and keep no link to each other, so a character can carry any mix of them.
 */
#pragma once

#include "platform/view/ParticleEffect.h"
#include "units/feedback/CharacterHealthChangeFeedback.h"

namespace Vantor {

// Makes the character flinch at a hit.
class CharacterDamageAnimationFeedback : public CharacterHealthChangeFeedback {
public:
    void OnHealthChange(const HealthChangedContext& change) override;

    static void Describe(Describer<CharacterDamageAnimationFeedback>&) {}
};

// Lights up the character's renderers at direct damage and fades them back. A new hit during the
// fade starts it again at full strength.
class CharacterDamageBlinkFeedback final : public CharacterHealthChangeFeedback {
public:
    void OnHealthChange(const HealthChangedContext& change) override;

    static void Describe(Describer<CharacterDamageBlinkFeedback>& type) {
        type.Fields<&CharacterDamageBlinkFeedback::_blinkColor, &CharacterDamageBlinkFeedback::_fadeTime>();
    }

private:
    // Stores the strength and writes the scaled color to every renderer of the skin.
    void Show(float strength);

    Color _blinkColor{1, 1, 1, 1};
    float _fadeTime = 0.33f; // s
    // Is 1 right after a hit and 0 once faded. The fade reads its starting value from here.
    float _strength = 0;
};

class CharacterDamageBloodFeedback final : public CharacterHealthChangeFeedback {
public:
    void OnHealthChange(const HealthChangedContext& change) override;

    static void Describe(Describer<CharacterDamageBloodFeedback>& type) { type.Fields<&CharacterDamageBloodFeedback::_bloodPs>(); }

private:
    // Must be assigned, since it is played without a test for null.
    Ref<ParticleEffect> _bloodPs;
};

// Plays at the position of its own object, so where the component sits decides where the hit is
// heard.
class CharacterDamageSoundFeedback final : public CharacterHealthChangeFeedback {
public:
    void OnHealthChange(const HealthChangedContext& change) override;

    static void Describe(Describer<CharacterDamageSoundFeedback>&) {}
};

// Hides an object above the character at the first hit. Not used in this city.
class CharacterDamageTextFeedback final : public CharacterHealthChangeFeedback {
public:
    void OnHealthChange(const HealthChangedContext& change) override;

    static void Describe(Describer<CharacterDamageTextFeedback>& type) { type.Fields<&CharacterDamageTextFeedback::_disableOnDeath>(); }

private:
    // Is only ever switched off here; whoever wants it back must switch it on.
    Ref<Object> _disableOnDeath;
};

} // namespace Vantor
