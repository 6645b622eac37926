/*
 * Connects a car's parts, resets them for the pool, and finds the trail anchor of a wheel.
 * `OnCreated` builds the physics and stores the starting poses; `Init` then finds the remaining
 * parts and needs those physics. `RestoreDefaultState` uses the results of both, so it must come
 * after them.
 */
#include "vehicles/body/Car.h"

#include "platform/base/Text.h"
#include "platform/data/Describe.h"
#include "vehicles/body/CarOutline.h"
#include "vehicles/body/CarPaint.h"
#include "vehicles/body/CarTrunk.h"
#include "vehicles/damage/BreakableParts.h"
#include "vehicles/deform/MeshDeformer.h"
#include "vehicles/drive/CarLightProviders.h"
#include "vehicles/drive/Wheel.h"
#include "vehicles/sound/TransportAudioSources.h"

namespace Vantor {

void Car::Describe(Describer<Car>& type) {
    type.Fields<&Car::_base, &Car::_visual, &Car::_neverSimplify, &Car::_wheels>();
    type.View<&Car::GetPosition>().View<&Car::Velocity>().View<&Car::Up>();
}

void Car::OnCreated() {
    // Uses the described fields, so they must be filled by now.
    _carPhysics.emplace(*_base, *_visual, _wheels, _neverSimplify);
    // Stored before the car drives, as these are the poses that `RestoreDefaultState` brings back.
    _baseBackup = TransformBackup::Create(BaseTransform());
    _visualBackup = TransformBackup::Create(*_visual);
    GetObject().FindAllDown(_lightRendererProviders, Inactive::Skip);
    GetObject().FindAllDown(_lightEffectProviders, Inactive::Skip);
    // Passes the car along with the contact, so that one listener can serve many cars.
    BaseBody().ContactBegan.Subscribe(*this, [this](const Contact& contact) { CollisionEnter.Raise(*this, contact); });
    BaseBody().ContactStays.Subscribe(*this, [this](const Contact& contact) { CollisionStay.Raise(*this, contact); });
    BaseBody().ContactEnded.Subscribe(*this, [this](const Contact& contact) { CollisionExit.Raise(*this, contact); });
}

void Car::Init() {
    _audioSources = BaseTransform().GetDown<TransportAudioSources>(Inactive::Include);
    _hitRoot = GetObject().GetDown<CarHitRootProvider>(Inactive::Skip).GetObject();
    Outline().Init();
    _colorChooser = GetObject().Find<CarColorChooser>();
    // The chooser is optional; without one the reference stays null.
    if (_colorChooser) _colorChooser->Init(BaseTransform());
    GetObject().FindAllDown(_breakableParts, Inactive::Skip);
    for (const Ref<BreakablePartBase>& part : _breakableParts) part->Init(*this);
    for (const Ref<Wheel>& wheel : _wheels) {
        wheel->Init();
        // Adds one anchor per wheel, in the same order, which `GetWheelTrailParent` relies on. The
        // names count from `TrailEffect_00`. A second `Init` would append anchors that no wheel's
        // index reaches.
        _wheelTrailParents.push_back(Object::Create(Format("TrailEffect_{0:D2}", _wheelTrailParents.size()), &BaseTransform()));
    }
    _carPhysics->Init();
}

void Car::EnableBase() {
    _base->SetEnabled(true);
    SetKinematic(false);
}

void Car::DisableBase(DisableType disableType) {
    _base->SetEnabled(false);
    // With `OnlyBaseDisable` the body keeps its kinematic state, so a moving car isn't halted
    // here.
    if (disableType == DisableType::WithFullStop) SetKinematic(true);
}

// Undoes what a use of the car may have changed, from pose and dents to sound and doors. The smoke
// objects are copied into a separate vector first, because destroying them can change the list of
// children during the loop.
void Car::RestoreDefaultState() {
    _baseBackup.RestoreTo(BaseTransform());
    _visualBackup.RestoreTo(*_visual);
    for (const Ref<MeshDeformer>& deformer : MeshDeformers()) deformer->RestoreDefaultState();
    AudioSources().StopAll();
    Doors().CloseAllImmediately();
    _carPhysics->RestoreDefaultState();
    for (const Ref<Wheel>& wheel : _wheels) wheel->RestoreDefaultState();

    // The next spawn must not inherit smoke, an open trunk or a highlight.
    for (Object* smoke : std::vector(SmokeTransform().Children().begin(), SmokeTransform().Children().end())) smoke->Destroy();
    // Not every car has a trunk.
    if (Trunk()) Trunk()->Init();
    Outline().SetEnabledDefault(false);
}

Object& Car::GetWheelTrailParent(const Wheel& wheel) const {
    // Wheels are matched by address, and the index found selects the anchor: the third wheel gets
    // `TrailEffect_02`. The anchors exist only after `Init`.
    auto found = std::ranges::find(_wheels, &wheel, &Ref<Wheel>::Get);
    if (found == _wheels.end()) throw KeyNotFound("The wheel belongs to another car");
    return *_wheelTrailParents[found - _wheels.begin()];
}

void Car::SetWheelTrailParentWorldOffset(const Wheel& wheel, Vector3 offset) {
    // The anchor is a child of the base, so it moves along with the car until the next call.
    GetWheelTrailParent(wheel).SetPosition(wheel.GetCenterPosition() + offset);
}

bool Car::IsMeshDeformedNear(Vector3 position, float maxDistance, float deformedMinimum) const {
    // Stops at the first deformer that matches; a car without deformers gives false.
    return std::ranges::any_of(MeshDeformers(),
        [&](const Ref<MeshDeformer>& deformer) { return deformer->IsAnyDeformedNear(position, maxDistance, deformedMinimum); });
}

} // namespace Vantor
