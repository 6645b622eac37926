#pragma once

#include "core/Core.h"
#include "platform/physics/Collider.h"
#include "platform/tweens/Tween.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "units/model/Unit.h"

namespace Vantor {

// The view of a resource node: its stages of damage, the shake and flash of a hit, and its outline. FarmUnitService holds its health.
class FarmUnitView final : public IUnitView {
public:
    struct DestructionState {
        Ref<Object> StateObject;
        Vector2 PercentageRange; // of the health, both ends included
    };

    Vector3 Position() const { return GetObject().Position(); }

    Object& HealthBarParent() const { return *_healthBarParent; }

    Object& GlowPivot() const { return *_glowPivot; }

    std::span<const Ref<Collider>> Colliders() const { return _colliders; }

    bool IsActive() const { return _isActive; } // not culled

    bool IsSceneEnabled() const { return _isSceneEnabled; } // its level part is switched on

    void SetSceneEnabled(bool isEnabled);
    void TrySetActive(bool isActive);
    void FadeIn(); // instead of standing there all at once
    void Respawn();

    void OnHealthChanged(const HealthChangedContext& change) { ApplyDamage(change.NewHealthPercentage); }

    void ApplyDamage(float percentageCurrent);
    void ApplyFail(); // the feedback for a hit that is too weak
    int GetDestructionIndex(float percentage) const; // -1: no stage covers it

    void SetOutline(bool enabled) { RefreshGlow(enabled, _questGlow); }

    void SetQuestOutline() { RefreshGlow(_glowing, true); }

    void SetNormalOutline() { RefreshGlow(_glowing, false); }

    void OnCreated() override { SetSceneEnabled(false); }

    static void Describe(Describer<FarmUnitView>& type) {
        using View = FarmUnitView;
        type.Fields<&View::_states, &View::_shakeAmount, &View::_damageEffectPrefab, &View::_destroyEffectPrefab, &View::_colliders,
            &View::_normalRenderers, &View::_outlineRenderers, &View::_damageEffectPivot, &View::_destroyEffectPivot, &View::_glowPivot,
            &View::_healthBarParent, &View::_questOutlineMaterial, &View::_normalOutlineMaterial, &View::_errorColor>();
    }

private:
    friend void Check(const FarmUnitView& view, Problems& problems);

    void RefreshGlow(bool glow, bool questGlow);
    void ShowGlow();
    void UpdateVisual(float percentageCurrent);
    void Shake();
    void Blink(bool error);
    void ShowBlink(Color color);

    std::vector<DestructionState> _states;
    float _shakeAmount = 0; // degrees
    const ParticleEffect *_damageEffectPrefab = nullptr, *_destroyEffectPrefab = nullptr;
    std::vector<Ref<Collider>> _colliders;
    std::vector<Ref<MeshRenderer>> _normalRenderers, _outlineRenderers;
    Ref<Object> _damageEffectPivot, _destroyEffectPivot, _glowPivot, _healthBarParent;
    std::shared_ptr<Material> _questOutlineMaterial, _normalOutlineMaterial;
    Color _errorColor;

    Tween _sequence, _blink;
    Ref<Object> _currentState;
    bool _glowing = false, _questGlow = false, _isActive = true, _isSceneEnabled = false;
};

} // namespace Vantor
