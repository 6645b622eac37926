#pragma once

#include "platform/data/Type.h"
#include "platform/navigation/Baking.h"
#include "platform/scene/Object.h"

#include <cstdint>
#include <memory>

namespace Vantor::Platform {

// Brings a level's ground into play as long as the level is: one a level, whatever parts of it are loaded.
class NavSurface : public Component {
public:
    void SetMesh(std::shared_ptr<const BakedMesh> mesh);

    static void Describe(Describer<NavSurface>&) {}

    void OnEnabled() override;
    void OnDisabled() override;
    void OnGone() override;
    void OnWorldChanged() override;

private:
    void Join();

    std::shared_ptr<const BakedMesh> _mesh;
    bool _isOn = false;
};

// Says for baking what kind of ground the colliders here and below are. On a drawn piece without a collider, such as a street that lies on
// the land: what kind it makes of the ground that it covers.
class NavArea : public Component {
public:
    uint8_t Area = 0;

    static void Describe(Describer<NavArea>& type);
};

} // namespace Vantor::Platform
