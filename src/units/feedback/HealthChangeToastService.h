/*
 * Declares the panel that supplies the prefabs and colors of damage numbers, and the service that
 * flies them. The service looks the panel up for each toast and uses it as the parent of the
 * pooled labels, so the panel must exist before the first hit is shown.
 */
#pragma once

#include "core/pools/SceneObjectPool.h"
#include "core/services/Services.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// The screen layer that holds the damage numbers.
class UIHealthChangeToastPanel final : public UIElement {
public:
    const Label& DamageToastPrefab() const { return *_damageToastPrefab; }

    const Label& FarmDamageToastPrefab() const { return *_farmDamageToastPrefab; }

    Color ColorOf(bool isCritical) const { return isCritical ? _criticalColor : _normalColor; }

    static void Describe(Describer<UIHealthChangeToastPanel>& type) {
        using Panel = UIHealthChangeToastPanel;
        type.Fields<&Panel::_damageToastPrefab, &Panel::_farmDamageToastPrefab, &Panel::_normalColor, &Panel::_criticalColor>();
    }

private:
    // Filled in through Describe. The getters dereference these, so both must be set before a
    // toast is shown.
    const Label *_damageToastPrefab = nullptr, *_farmDamageToastPrefab = nullptr;
    Color _normalColor{1, 1, 1, 1}, _criticalColor{1, 0.8f, 0.2f, 1};
};

// Shows damage numbers that jump out of the place of a hit.
class HealthChangeToastService final : public Owner, public IService {
public:
    void ShowDamage(Vector3 position, int damageAmount, bool isCritical);
    void ShowFarmDamage(Vector3 position, int damageAmount, bool isCritical);

private:
    void ShowToast(const Label& prefab, Vector3 point, int damageAmount, bool isCritical);
    // Runs on after ShowToast has returned, so it takes the position by value and not by
    // reference.
    Routine Fly(Ref<Object> toast, Vector3 from, bool isCritical);

    Uses<SceneObjectPoolStorage> _pool;
};

} // namespace Vantor
