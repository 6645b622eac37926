#pragma once

#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "units/model/Unit.h"

#include <optional>

namespace Vantor {

// The health bar above a unit. Lost health lingers for a moment behind the current value. With auto-hide the bar deactivates itself when
// the health has not changed for a while.
class HealthBarView final : public Component {
public:
    void Init(float healthPercentage, bool withAutoHide, std::optional<int> level);
    void UpdateHealth(const HealthChangedContext& change);

    bool Hidden() const { return _isHidden; }

    void HideOnDeath() { _isOwnerDead = true; }

    void ShowOnRevive() { _isOwnerDead = false; } // like `AllowShow`, takes effect at the next change of health

    void ForceHide() { _isHiddenForced = true; }

    void AllowShow() { _isHiddenForced = false; }

    void SetAutoHide(bool isOn) { _withAutoHide = isOn; } // not used in this city

    void FinishAutoHideTimer() { _isAutoHidden = true; }

    void SetHealthColor(Color color) { _health->Tint = color; } // not used in this city

    void OnPrepared() override;
    void OnFrame() override;

    static void Describe(Describer<HealthBarView>& type) {
        using Bar = HealthBarView;
        type.Fields<&Bar::_minAmountToBounce, &Bar::_bounceScale, &Bar::_bounceTime, &Bar::_autoHideTime, &Bar::_autoHideHealthThreshold,
            &Bar::_damageDelay, &Bar::_health, &Bar::_damage>();
        type.Optional<&Bar::_level, &Bar::_levelText, &Bar::_healFx>();
    }

private:
    void Show(float healthPercentage);
    void MoveDamage(float seconds);
    void RefreshHidden();
    void Bounce();

    float _minAmountToBounce = 5; // health; smaller changes do not bounce the bar
    float _bounceScale = 1.25f, _bounceTime = 0.25f; // s
    float _autoHideTime = 4; // s
    float _autoHideHealthThreshold = 0.35f; // below this share of health the bar never hides by itself
    float _damageDelay = 0.4f; // s
    Ref<SpriteRenderer> _health, _damage;
    Ref<Object> _level;
    Ref<WorldText> _levelText;
    Ref<ParticleEffect> _healFx;

    Vector3 _initialScale;
    bool _withAutoHide = false, _isAutoHidden = false, _isHiddenForced = false, _isOwnerDead = false;
    bool _isHidden = false;
    float _sinceChange = 0, _damageWaits = 0; // s
};

} // namespace Vantor
