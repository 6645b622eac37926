/*
 * Links the car's body component to its data and shuts the trunk, if the car has one, when the
 * component is created.
 */
#include "vehicles/body/CarBase.h"

#include "platform/data/Describe.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/NavObstacle.h"
#include "vehicles/body/CarDoors.h"
#include "vehicles/body/CarOutline.h"
#include "vehicles/body/CarTrunk.h"
#include "vehicles/deform/MeshDeformer.h"

namespace Vantor {

void CarBase::OnCreated() {
    if (_trunk) _trunk->Init();
}

void CarBase::Describe(Describer<CarBase>& type) {
    type.Fields<&CarBase::_questPointYOffset, &CarBase::_rigidbody, &CarBase::_collider, &CarBase::_enterType, &CarBase::_enterBubblePivot,
        &CarBase::_centerBottomPivot, &CarBase::_smokeTransform, &CarBase::_healthBarTransform, &CarBase::_doors, &CarBase::_collisionShape,
        &CarBase::_outline>();
    // Code that uses these must cope with their absence: OnCreated tests _trunk first, and loops
    // over an empty list do nothing.
    type.Optional<&CarBase::_trunk, &CarBase::_agent, &CarBase::_navMeshObstacle, &CarBase::_lipColliders, &CarBase::_simplifiedLips,
        &CarBase::_meshDeformers>();
}

} // namespace Vantor
