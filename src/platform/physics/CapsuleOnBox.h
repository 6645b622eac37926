#pragma once

#include "platform/physics/Library.h"

#include <BulletCollision/CollisionDispatch/btActivatingCollisionAlgorithm.h>

namespace Vantor::Platform {

// Exact contacts between a capsule and a box, the most common pair in the city. The library's general algorithm is slower, and lets people
// sink into long walls.
class CapsuleOnBox final : public btActivatingCollisionAlgorithm {
public:
    static void UseIn(btCollisionDispatcher& dispatcher);

    CapsuleOnBox(const btCollisionAlgorithmConstructionInfo& info, const btCollisionObjectWrapper* first,
        const btCollisionObjectWrapper* second, bool isSwapped);
    ~CapsuleOnBox() override;

    void processCollision(const btCollisionObjectWrapper* first, const btCollisionObjectWrapper* second, const btDispatcherInfo& info,
        btManifoldResult* result) override;

    btScalar calculateTimeOfImpact(btCollisionObject*, btCollisionObject*, const btDispatcherInfo&, btManifoldResult*) override {
        return 1;
    }

    void getAllContactManifolds(btManifoldArray& all) override {
        if (_contacts) all.push_back(_contacts);
    }

private:
    btPersistentManifold* _contacts = nullptr;
    const bool _isSwapped; // the box comes first
};

} // namespace Vantor::Platform
