#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

class Character;
class SniperLineView;

// The line from a bandit's muzzle along the barrel: yellow while it aims, red when the shot is near. The gun move updates it.
class AimLineProcessCore {
public:
    AimLineProcessCore(const SniperLineView& sniperLinePrefab, Object& muzzle);

    void Update(bool redWarning, bool warning, const Character* target);
    void Destroy();

private:
    void UpdateLineTransform(const Character& target);

    Ref<SniperLineView> _sniperLineView;
    Ref<Object> _muzzle;
    bool _redWarning = false, _warning = false;
};

} // namespace Vantor
