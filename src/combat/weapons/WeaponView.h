#pragma once

#include "core/Core.h"
#include "core/persistence/CharacterGender.h"
#include "platform/physics/Collider.h"
#include "platform/view/ParticleEffect.h"
#include "ui/root/UIPreviewCameras.h"

#include <vector>

namespace Vantor {

// A weapon's model, in the hand of the player or of a bandit, or in a preview. Its muzzle looks along +z.
class WeaponView final : public Component {
public:
    struct CharacterGenderOffsetOverride {
        CharacterGender Gender = CharacterGender::Male;
        Vector3 LocalPosition, LocalEulerAngles;
    };

    void Init(CharacterGender gender); // switches the colliders off and fits the model to the hand
    void SetCollidersEnabled(bool isEnabled);

    void EnableColliders() { SetCollidersEnabled(true); } // for a dropped gun

    Object& ShootPoint() const { return *_shootPoint; }

    ParticleEffect* Fx() const { return _fx.Get(); } // the muzzle flash; may be null

    const WeaponViewWorkbenchConfig& WorkbenchConfig() const { return _workbenchConfig; }

    static void Describe(Describer<WeaponView>& type) {
        type.Fields<&WeaponView::_shootPoint, &WeaponView::_workbenchConfig, &WeaponView::_characterGenderOffsetOverrides>();
        type.Optional<&WeaponView::_offsetRoot, &WeaponView::_fx>();
    }

private:
    Ref<Object> _offsetRoot, _shootPoint;
    Ref<ParticleEffect> _fx;
    WeaponViewWorkbenchConfig _workbenchConfig;
    std::vector<CharacterGenderOffsetOverride> _characterGenderOffsetOverrides;

    std::vector<Ref<Collider>> _colliders;
};

} // namespace Vantor
