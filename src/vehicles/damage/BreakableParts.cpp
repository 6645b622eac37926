/*
 * Three ways for a car part to show lost health: a mesh blended towards a bent shape, objects that
 * are switched off, and a piece that dangles from a hinge before it comes loose. Init takes the
 * backups that a later OnStart or OnStop puts back, so it has to run before them. The hinged part
 * is a small state machine, and SetStatus is the one place that moves it from state to state and
 * switches its body, hinge and colliders to match.
 */
#include "vehicles/damage/BreakableParts.h"

#include "platform/base/Random.h"
#include "platform/data/Describe.h"
#include "platform/tweens/Tween.h"
#include "transport/service/TransportService.h"

namespace Vantor {

static void IgnoreCollidersBelow(const Object& root, Collider& other, bool isIgnored) {
    std::vector<Collider*> colliders;
    // Inactive objects are searched too, such as roots that SetRootsActive has hidden.
    root.FindAllDown(colliders, Inactive::Include);
    for (Collider* collider : colliders) Physics::IgnorePair(*collider, other, isIgnored);
}

// Bending

void BlendShapeBreakablePart::Describe(Describer<BlendShapeBreakablePart>& type) {
    using Self = BlendShapeBreakablePart;
    type.Base<BreakablePartBase>().Fields<&Self::_shape, &Self::_meshRenderer, &Self::_valueFromDamage>();
}

void BlendShapeBreakablePart::Init(Car&) {
    _intact = _meshRenderer->GetMesh();
    // Bend pairs the vertices of both meshes by index, so their counts have to match.
    if (!_shape || _shape->Vertices.size() != _intact->Vertices.size())
        throw InvalidData("The bent shape of " + GetObject().Name() + " needs the same pieces as its mesh");
}

void BlendShapeBreakablePart::Bend(float healthPercentage) {
    // The curve is read at the share of health lost. At 0.75 health it is read at 0.25; if it
    // gives 0.4 there, the weight is 40 and each vertex goes 40% of the way.
    float share = _valueFromDamage.At(1 - healthPercentage);
    _weight = share * 100;
    if (share == 0) return _meshRenderer->SetMesh(_intact); // intact panels share their mesh and are drawn in one call
    // Each bend starts from the intact mesh, so hits do not add up here; the health share alone
    // decides the shape. The copy keeps the shared mesh unchanged.
    std::shared_ptr<Mesh> bent = _intact->Copy();
    bent->Far.reset();
    for (size_t i = 0; i < bent->Vertices.size(); ++i) bent->Vertices[i] = Lerp(_intact->Vertices[i], _shape->Vertices[i], share);
    bent->RecalculateNormals();
    bent->RecalculateBounds();
    _meshRenderer->SetMesh(std::move(bent));
}

void BlendShapeBreakablePart::SetCollisionsIgnored(Collider& otherCollider, bool isIgnored) {
    IgnoreCollidersBelow(_meshRenderer->GetObject(), otherCollider, isIgnored);
}

// Vanishing

void RootHideBreakablePart::Describe(Describer<RootHideBreakablePart>& type) {
    type.Base<BreakablePartBase>().Fields<&RootHideBreakablePart::_roots>();
}

void RootHideBreakablePart::SetRootsActive(bool isActive) {
    for (const Ref<Object>& root : _roots) root->SetActive(isActive);
}

void RootHideBreakablePart::SetCollisionsIgnored(Collider& otherCollider, bool isIgnored) {
    for (const Ref<Object>& root : _roots) IgnoreCollidersBelow(*root, otherCollider, isIgnored);
}

// Dangling and falling off

void HingeBreakablePart::Describe(Describer<HingeBreakablePart>& type) {
    using Self = HingeBreakablePart;
    type.Base<BreakablePartBase>();
    type.Fields<&Self::_hingePercentage, &Self::_autoDetachTime, &Self::_autoDetachPower, &Self::_autoDetachRotation, &Self::_partBody,
        &Self::_partHinge, &Self::_noColliderWhileOnCar, &Self::_changeMesh, &Self::_meshChangePercentage, &Self::_partColliders>();
    type.Optional<&Self::_newMesh, &Self::_meshFilters>();
}

void HingeBreakablePart::Init(Car& car) {
    _car = car;
    _partBodyTransformBackup = TransformBackup::Create(_partBody->GetObject());
    _partHinge->Connected = car.BaseBody();
    // Kept in the order of _meshFilters, because OnStart pairs the two lists by index.
    for (const Ref<MeshRenderer>& renderer : _meshFilters) _meshBackups.push_back(renderer->GetMesh());
    _partBody->ContactBegan.Subscribe(*this, [this](const Contact& contact) { CollisionEnter.Raise(*this, contact); });
}

void HingeBreakablePart::OnStart(float) {
    // A spawn starts attached and with the original meshes, whatever its health share, which is
    // not read here.
    SetStatus(Status::Connected);
    for (size_t i = 0; i < _meshFilters.size(); ++i) _meshFilters[i]->SetMesh(_meshBackups[i]);
    _autoDetachTimeElapsed = 0;
}

void HingeBreakablePart::SetStatus(Status status) {
    // The old status is remembered so that the steps at the end run only when the piece leaves the
    // car, not when it goes from Hinged to Detached.
    bool wasConnected = std::exchange(_status, status) == Status::Connected, isLoose = status != Status::Connected;
    SetCollidersEnabled(false); // without a body of their own they would count as the car's
    _partBody->SetEnabled(isLoose);
    _partBody->SetKinematic(!isLoose);
    _partHinge->SetEnabled(status == Status::Hinged);
    // Detached pieces collide, connected ones do not, and for hinged ones _noColliderWhileOnCar
    // decides.
    SetCollidersEnabled(status == Status::Detached || (isLoose && !_noColliderWhileOnCar));
    if (!isLoose || !wasConnected) return;
    KillTweens(_partBody->GetObject()); // a door may be swinging
    // The body was kinematic until now, so it is given the car's velocity to keep up with it. A
    // piece that was already dangling keeps its own.
    _partBody->SetVelocity(_car->Velocity());
}

void HingeBreakablePart::SetCollidersEnabled(bool isEnabled) {
    for (const Ref<Collider>& collider : _partColliders) collider->SetEnabled(isEnabled);
}

void HingeBreakablePart::OnDamage(float healthPercentage, Vector3) {
    // The comparison is strict: with a limit of 0.5, a hit that leaves 0.5 changes nothing and one
    // that leaves 0.4 lets the piece dangle.
    if (healthPercentage < _hingePercentage && _status == Status::Connected) SetStatus(Status::Hinged);
    if (!_changeMesh || healthPercentage >= _meshChangePercentage) return;
    for (const Ref<MeshRenderer>& renderer : _meshFilters) renderer->SetMesh(_newMesh);
}

void HingeBreakablePart::OnUpdate(float deltaTime) {
    if (_status != Status::Hinged || _autoDetachTime <= 0) return;
    _autoDetachTimeElapsed += deltaTime;
    if (_autoDetachTimeElapsed >= _autoDetachTime) AutoDetach();
}

void HingeBreakablePart::OnDeath(Vector3) {
    // The piece may have come off by itself before its health ran out; a second Detach would start
    // a second DisappearRoutine.
    if (_status != Status::Detached) Detach();
}

void HingeBreakablePart::Detach() {
    constexpr float timeOnTheRoad = 19;
    // Without a parent the piece no longer follows the car, and it stays at its place in the
    // world.
    _partBody->GetObject().SetParent(nullptr, Keep::World);
    SetStatus(Status::Detached);
    _partBody->Wake();
    _car->BaseBody().Wake();
    StartRoutine(DisappearRoutine(timeOnTheRoad));
}

// The piece hops up and is left behind.
void HingeBreakablePart::AutoDetach() {
    Detach();
    Vector2 aside = GameRandom().InUnitCircle();
    Vector3 carMotion = _car->Forward() * Services::Get<TransportService>().GetForwardSpeed(*_car);
    // Taking off the car's motion leaves the piece behind. If it moves along at 20 m/s and the
    // power is 3, the 20 cancels out, leaving 3 m/s upwards and at most 3 sideways.
    _partBody->SetVelocity(_partBody->Velocity() + Vector3(aside.x, 1, aside.y) * _autoDetachPower - carMotion);
    _partBody->SetSpin(_partBody->Spin() + _partBody->GetObject().Right() * _autoDetachRotation);
}

Routine HingeBreakablePart::DisappearRoutine(float delay) {
    // A delay of 19 gives 18 seconds of lying there and 1 of sinking; a delay below 1 is spent on
    // sinking alone.
    float sinkTime = std::min(delay, 1.0f);
    co_await Seconds(delay - sinkTime);
    SetCollidersEnabled(false); // it sinks into the road
    _partBody->Wake();
    co_await Seconds(sinkTime);
    _partBody->SetActive(false);
}

void HingeBreakablePart::OnStop() {
    // First of all, or a DisappearRoutine still waiting would later switch off a piece that is
    // back on the car.
    StopRoutines();
    SetStatus(Status::Connected);
    // Done once the body is kinematic and disabled again, so that physics does not move the piece
    // that was just put back.
    _partBodyTransformBackup.RestoreTo(_partBody->GetObject());
    _partBody->SetActive(true);
}

void HingeBreakablePart::SetCollisionsIgnored(Collider& otherCollider, bool isIgnored) {
    for (const Ref<Collider>& collider : _partColliders) Physics::IgnorePair(*collider, otherCollider, isIgnored);
}

} // namespace Vantor
