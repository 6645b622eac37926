#pragma once

#include "platform/physics/Body.h"
#include "platform/view/Renderers.h"
#include "vehicles/deform/MeshDeformService.h"

#include <span>
#include <vector>

namespace Vantor {

// Dents a mesh where the body on this object is hit: vertices near the hit move part of the way towards the mesh's crushed twin.
// Until the first dent the renderer shows the shared mesh, so intact cars are still drawn in one call.
class MeshDeformer final : public Component {
public:
    void DeformMesh(Vector3 deformPoint, Vector3 relativeVelocity, Ref<Object> other = {});
    void RestoreDefaultState(); // for a car that is switched off

    bool IsAnyDeformedNear(Vector3, float, float) const { return false; } // dents never break lights

    std::span<const float> VertexDeformation() const { return _dents.Shares; } // all 0 while intact

    void OnCreated() override;
    void OnEnabled() override;
    static void Describe(Describer<MeshDeformer>& type);

private:
    void OnContact(const Contact& contact);
    Routine RunDeformationOverFrames(Vector3 point, float radius, Ref<Object> other);
    bool DeformChunkAround(const DeformChunk& chunk, Vector3 point, float radius);
    void UpdateMesh();

    Ref<MeshRenderer> _meshToDeform;
    Ref<Collider> _meshColliderToUpdate; // follows the dents, if there is one
    std::vector<Ref<Object>> _ignoreObjects;
    int _maxVertsPerChunk = 100;
    bool _useCollisions = true;
    float _minCollisionVelocity = 3, _maxCollisionVelocity = 30; // m/s
    float _deformationMagnitudeScale = 1; // metres: the radius of a dent at full speed
    float _defReduction = 0; // share of the way to the twin per metre inside the dent
    float _maxLerpValue = 0; // the largest share

    std::shared_ptr<Mesh> _initialMesh;
    DeformableMesh* _deformable = nullptr;
    Dents _dents; // from when the car appears until it goes back to the pool
    std::vector<Ref<Object>> _tempIgnoreObjects; // one entry for each dent in progress
};

} // namespace Vantor
