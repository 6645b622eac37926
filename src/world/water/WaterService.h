#pragma once

#include "core/services/ServicesInitter.h"

namespace Vantor {

// The level's water surface. The level for cars is the height of this object.
class WaterService final : public SceneServiceOf<WaterService> {
public:
    float CharacterY() const { return _characterY; }

    float CarY() const { return GetObject().Position().y; }

    static void Describe(Describer<WaterService>& type) { type.Fields<&WaterService::_characterY>(); }

private:
    float _characterY = 0; // the water level for swimmers
};

} // namespace Vantor
