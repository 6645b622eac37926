/*
 * Shows a resource node's health as one of several stage objects, with a shake, a flash and a
 * particle effect for a hit. A new health share arrives through ApplyDamage, which either swaps
 * the stage or hides the node and destroys it later. The shake, the fade and the culling switch
 * work on _currentState, so UpdateVisual must have chosen a stage before they run; Respawn does
 * this.
 */
#include "units/model/FarmUnitView.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/ArrayExtensions.h"
#include "core/utility/Fading.h"
#include "platform/content/Content.h"
#include "world/rendering/ShaderProperties.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void Check(const FarmUnitView& view, Problems& problems) {
    float covered = 0; // every health share up to here has a stage
    // The stages may stand in any order, so the list is gone through as many times as it has
    // entries. With 0.5 to 1 listed before 0 to 0.5, the first pass reaches 0.5 and the second
    // reaches 1.
    for (size_t pass = 0; pass < view._states.size(); ++pass)
        for (const auto& state : view._states)
            if (state.PercentageRange.x <= covered) covered = std::max(covered, state.PercentageRange.y);
    if (covered < 1) problems.Add("states", "the stages must cover all of 0 to 1");
}

void FarmUnitView::SetSceneEnabled(bool isEnabled) {
    _isSceneEnabled = isEnabled;
    SetActive(isEnabled);
}

void FarmUnitView::TrySetActive(bool isActive) {
    // Stores the new value and compares the old one, so a repeated call does nothing.
    if (std::exchange(_isActive, isActive) == isActive) return;
    _currentState->SetActive(isActive);
    for (const Ref<Collider>& collider : _colliders) collider->SetEnabled(isActive);
}

void FarmUnitView::FadeIn() {
    constexpr float seconds = 0.6f;
    SetVisibility(*_currentState, 0);
    FadeTo(*_currentState, 1, seconds);
}

void FarmUnitView::Respawn() {
    SetActive(true);
    // At first _isActive is already true, so this returns before it touches _currentState, which
    // is still empty until UpdateVisual below.
    TrySetActive(true);
    // Called directly, because RefreshGlow would return early when the flags have not changed.
    ShowGlow();
    UpdateVisual(1);
    // Must follow UpdateVisual, so that the scale goes to the stage now shown.
    _currentState->SetLocalScale(Vector3(1));
}

void FarmUnitView::RefreshGlow(bool glow, bool questGlow) {
    if (_glowing == glow && _questGlow == questGlow) return;
    _glowing = glow;
    _questGlow = questGlow;
    ShowGlow();
}

void FarmUnitView::ShowGlow() {
    for (const Ref<MeshRenderer>& outline : _outlineRenderers) {
        outline->SetActive(_glowing);
        if (_glowing) outline->SetMaterial(_questGlow ? _questOutlineMaterial : _normalOutlineMaterial);
    }
}

int FarmUnitView::GetDestructionIndex(float percentage) const {
    // The first match wins: with 0 to 0.5 and 0.5 to 1, a share of 0.5 belongs to whichever is
    // listed first.
    return FindIndex(_states, [&](const DestructionState& state) { return IsInRange(state.PercentageRange, percentage); });
}

void FarmUnitView::UpdateVisual(float percentageCurrent) {
    // An index of -1 turns into a huge unsigned number, so at() throws std::out_of_range.
    _currentState = _states.at(GetDestructionIndex(percentageCurrent)).StateObject;
    // Compares objects and not indices, so an object used by two stages stays on for both.
    for (const DestructionState& state : _states) state.StateObject->SetActive(state.StateObject == _currentState);
}

void FarmUnitView::ApplyDamage(float percentageCurrent) {
    constexpr float wreckStays = 2, effectStays = 3; // seconds
    bool isBroken = percentageCurrent <= 0;
    if (isBroken) {
        _sequence.Kill();
        // Hides the node at once, while the object itself stays for two more seconds.
        SetActive(false);
        GetObject().Destroy(wreckStays);
    } else {
        // Comes before the shake, which must turn the new stage and not the one just hidden.
        UpdateVisual(percentageCurrent);
        Shake();
        Blink(false);
    }
    ParticleEffect& effect = isBroken ? Clone(*_destroyEffectPrefab, _destroyEffectPivot->GetPose())
                                      : Clone(*_damageEffectPrefab, _damageEffectPivot->GetPose());
    effect.Play();
    effect.GetObject().Destroy(effectStays);
}

void FarmUnitView::ApplyFail() {
    Shake();
    Blink(true);
    Services::Get<SoundService>().PlayFarmSound(Position(), FarmSound::Fail, 0.5f);
}

void FarmUnitView::Shake() {
    // Two shakes must not turn the same object at once. The new one starts from the present angle
    // and ends at zero after 0.15 + 0.35 = 0.5 s.
    _sequence.Kill();
    _sequence = Sequence(*this)
                    .Append(TurnLocalTo(*_currentState, {0, 0, _shakeAmount}, 0.15f).With(Ease::OutQuint))
                    .Append(TurnLocalTo(*_currentState, {}, 0.35f).With(Ease::OutBounce));
}

void FarmUnitView::Blink(bool error) {
    constexpr float seconds = 0.33f;
    Color color = error ? _errorColor : Color{1, 1, 1, 1};
    // The old fade writes the same color property and would fight with the new one.
    _blink.Kill();
    ShowBlink(color);
    _blink = To<float>(*this, [] { return 1.f; }, [this, color](float strength) { ShowBlink(color.Shaded(strength)); }, 0, seconds);
}

void FarmUnitView::ShowBlink(Color color) {
    for (const Ref<MeshRenderer>& renderer : _normalRenderers) renderer->Overrides().Set(ShaderProperties::AddColorId, color);
}

} // namespace Vantor
