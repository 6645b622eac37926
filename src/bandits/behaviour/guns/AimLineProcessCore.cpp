/*
 * Keeps a warning line in front of a gun's muzzle and fits its length to what the barrel points
 * at. Update compares the new warning flags with the stored ones, so the view is told only about
 * changes, while the line itself is placed anew on each call that has a target and a warning.
 */
#include "bandits/behaviour/guns/AimLineProcessCore.h"

#include "combat/weapons/SniperLineView.h"
#include "core/geometry/DDraw.h"
#include "core/utility/LayerMasks.h"
#include "units/character/Character.h"

namespace Vantor {

AimLineProcessCore::AimLineProcessCore(const SniperLineView& sniperLinePrefab, Object& muzzle)
    : _sniperLineView(Clone(sniperLinePrefab)), _muzzle(muzzle) {
    _sniperLineView->Hide();
}

void AimLineProcessCore::Update(bool redWarning, bool warning, const Character* target) {
    if (!_sniperLineView) return;
    if (redWarning && !_redWarning)
        _sniperLineView->ShowRedWarning();
    else if (warning && !_warning)
        _sniperLineView->ShowWarning();
    else if (!redWarning && !warning && (_redWarning || _warning))
        _sniperLineView->Hide();
    // Stored only after the comparisons above, which need the values of the previous call.
    _redWarning = redWarning;
    _warning = warning;
    if (target && (redWarning || warning)) UpdateLineTransform(*target);
}

void AimLineProcessCore::UpdateLineTransform(const Character& target) {
    constexpr float longest = 100; // m
    constexpr float backOffset = 1.5f; // m: the ray starts behind the muzzle, so that it also meets a target that stands at the barrel
    constexpr float intoTarget = 0.4f; // m
    Vector3 muzzle = _muzzle->Position(), forward = _muzzle->Forward();
    float length = longest;
    if (auto hit = target.TryRayCastCharacterCollider(muzzle - forward * backOffset, forward, longest))
        length = hit->Distance - backOffset + (hit->Distance > 1 ? intoTarget : 0);
    if (auto wall = DDraw::Raycast(muzzle, forward, longest, LayerMasks::Obstacles)) length = std::min(length, wall->Distance - backOffset);
    _sniperLineView->GetObject().SetPose({muzzle, LookRotation(forward)});
    _sniperLineView->SetLength(std::max(length, 0.0f)); // a wall at the muzzle must not turn the line backwards
}

void AimLineProcessCore::Destroy() {
    if (_sniperLineView) _sniperLineView->GetObject().Destroy();
}

} // namespace Vantor
