/*
 * Prepares a weapon model for its holder: it collects the colliders, switches them off and moves
 * the offset root to suit the gender.
 */
#include "combat/weapons/WeaponView.h"

namespace Vantor {

void WeaponView::Init(CharacterGender gender) {
    _colliders.clear();
    GetObject().FindAllDown(_colliders, Inactive::Include);
    // Comes before the return below, so a model without an offset root has its colliders switched
    // off too.
    SetCollidersEnabled(false);
    if (!_offsetRoot) return;
    for (const CharacterGenderOffsetOverride& offset : _characterGenderOffsetOverrides) {
        if (offset.Gender != gender) continue;
        _offsetRoot->SetLocalPosition(offset.LocalPosition);
        _offsetRoot->SetLocalRotation(FromEuler(offset.LocalEulerAngles));
    }
}

void WeaponView::SetCollidersEnabled(bool isEnabled) {
    for (const Ref<Collider>& collider : _colliders) collider->SetEnabled(isEnabled);
}

} // namespace Vantor
