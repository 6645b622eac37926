/*
 * Dents a mesh where its body is hit, by moving nearby vertices towards the crushed twin from
 * MeshDeformService. Each contact point starts a routine that works through the chunks over
 * several frames and shows the result at the end. The routines write to the same dented mesh, so
 * dents add up. RestoreDefaultState gives that mesh back, and OnEnabled has to fetch another
 * before the next contact.
 */
#include "vehicles/deform/MeshDeformer.h"

#include "platform/data/Describe.h"

#include <cmath>

namespace Vantor {

void MeshDeformer::Describe(Describer<MeshDeformer>& type) {
    using Self = MeshDeformer;
    type.Fields<&Self::_meshToDeform, &Self::_maxVertsPerChunk, &Self::_useCollisions, &Self::_minCollisionVelocity,
        &Self::_maxCollisionVelocity, &Self::_deformationMagnitudeScale, &Self::_defReduction, &Self::_maxLerpValue>();
    type.Optional<&Self::_meshColliderToUpdate, &Self::_ignoreObjects>();
}

void MeshDeformer::OnCreated() {
    _initialMesh = _meshToDeform->GetMesh();
    _deformable = &Services::Get<MeshDeformService>().GetDeformable(*_initialMesh, _maxVertsPerChunk);
    GetObject().Get<Body>().ContactBegan.Subscribe(*this, &MeshDeformer::OnContact);
}

// Not at the first dent, because in the middle of a crash it would take a moment.
void MeshDeformer::OnEnabled() {
    // Enabling again without a restore keeps the present dents.
    if (!_dents.DentedMesh) _dents = _deformable->Take();
}

void MeshDeformer::OnContact(const Contact& contact) {
    if (!_useCollisions || contact.RelativeVelocity.Length() < _minCollisionVelocity) return;
    auto isIgnored = [&](const Ref<Object>& object) { return Contains(_ignoreObjects, object) || Contains(_tempIgnoreObjects, object); };
    auto touchesIgnored = [&](const ContactPoint& point) { return point.Other && isIgnored(point.Other->GetObject()); };
    // One ignored point is enough to drop the whole contact.
    if (isIgnored(contact.OtherObject) || std::ranges::any_of(contact.Points, touchesIgnored)) return;
    for (const ContactPoint& point : contact.Points) DeformMesh(point.Position, contact.RelativeVelocity, contact.OtherObject);
}

void MeshDeformer::DeformMesh(Vector3 deformPoint, Vector3 relativeVelocity, Ref<Object> other) {
    // With a maximum of 20 m/s, a hit at 10 has strength 0.5, and anything above 20 counts as 1.
    float strength = std::min(relativeVelocity.Length() / _maxCollisionVelocity, 1.0f);
    const Object& meshObject = _meshToDeform->GetObject();
    // Taken into the mesh's local space, because the radius is compared with vertex positions
    // there.
    Vector3 dent = meshObject.VectorToLocal(Normalize(relativeVelocity) * (strength * _deformationMagnitudeScale));
    StartRoutine(RunDeformationOverFrames(meshObject.PointToLocal(deformPoint), dent.Length(), other));
}

// One chunk a frame, to spread the cost of a large dent.
Routine MeshDeformer::RunDeformationOverFrames(Vector3 point, float radius, Ref<Object> other) {
    _tempIgnoreObjects.push_back(other);
    bool hasChanged = false;
    for (const DeformChunk& chunk : _deformable->Chunks) {
        // The box grows by 1.05 times the radius, slightly more than a dent can reach.
        Vector3 offset = point - chunk.ChunkBounds.Center, reach = chunk.ChunkBounds.HalfSize + Vector3(radius * 2.1f / 2);
        if (std::abs(offset.x) > reach.x || std::abs(offset.y) > reach.y || std::abs(offset.z) > reach.z) continue;
        hasChanged |= DeformChunkAround(chunk, point, radius);
        co_await NextFrame();
    }
    if (hasChanged) {
        UpdateMesh();
        co_await Frames(3); // the rebound of the same crash makes no second dent
    }
    // Removes one entry only. Each routine added its own, so the object stays ignored until the
    // last of them is done.
    _tempIgnoreObjects.erase(std::ranges::find(_tempIgnoreObjects, other));
}

bool MeshDeformer::DeformChunkAround(const DeformChunk& chunk, Vector3 point, float radius) {
    const std::vector<Vector3>& intact = _deformable->Intact->Vertices;
    bool hasChanged = false;
    for (int i : chunk.VertexIndexes) {
        Vector3& vertex = _dents.DentedMesh->Vertices[i];
        float depth = radius - Distance(point, vertex), &share = _dents.Shares[i];
        if (depth <= 0) continue;
        // With a reduction of 1, a depth of 0.4 brings the share from 0 to 0.4, and the same depth
        // again adds only 0.4 / 1.4, or about 0.29.
        share = std::clamp(share + depth * _defReduction / (share + 1), 0.0f, _maxLerpValue); // a crushed spot gives way ever less
        // Blended from the intact position, not the present one, so the share alone says where the
        // vertex is.
        vertex = Lerp(intact[i], _deformable->TargetVertices[i], share);
        hasChanged = true;
    }
    return hasChanged;
}

void MeshDeformer::UpdateMesh() {
    _dents.DentedMesh->RecalculateNormals();
    _dents.DentedMesh->RecalculateBounds();
    _dents.DentedMesh->MarkChanged();
    _meshToDeform->SetMesh(_dents.DentedMesh);
    // The collider gets its own copy, since later dents are written into the shown mesh over
    // several frames.
    if (_meshColliderToUpdate) _meshColliderToUpdate->SetMesh(_dents.DentedMesh->Copy(), true);
}

void MeshDeformer::RestoreDefaultState() {
    // Has to come first, or a running routine would go on denting a mesh that was given back.
    // Stopped routines no longer remove their entries, hence the clearing.
    StopRoutines();
    _tempIgnoreObjects.clear();
    if (_dents.DentedMesh) _deformable->GiveBack(std::exchange(_dents, {}));
    // If no dent was ever shown, neither the renderer nor the collider was changed.
    if (_meshToDeform->GetMesh() == _initialMesh) return;
    _meshToDeform->SetMesh(_initialMesh);
    if (_meshColliderToUpdate) _meshColliderToUpdate->SetMesh(_initialMesh, true);
}

} // namespace Vantor
