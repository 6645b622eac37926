#pragma once

#include "core/services/ServicesInitter.h"

namespace Vantor {

// The surface of the level's water: that for cars lies where its object does.
class WaterService final : public SceneServiceOf<WaterService> {
public:
    float CharacterY() const { return _characterY; }

    float CarY() const { return GetObject().Position().y; }

    static void Describe(Describer<WaterService>& type) { type.Fields<&WaterService::_characterY>(); }

private:
    float _characterY = 0; // for swimmers
};

} // namespace Vantor
