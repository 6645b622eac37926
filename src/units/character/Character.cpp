/*
 * Init gathers what the other methods work on, so it has to run before them: the body, the
 * navigation components, the parts and the health feedbacks. Positions come from the skin's bones,
 * while parenting and physics act on the character's own object. DependOn and Stun suspend the
 * character in different ways; Independ and Unstun are their counterparts.
 */
#include "units/character/Character.h"

#include "core/utility/GameplayUtility.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/NavObstacle.h"
#include "units/character/CharacterAnimator.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

void Character::OnPrepared() {
    for (Component* part : GetObject().Components()) {
        auto* collider = dynamic_cast<Collider*>(part);
        if (!collider) continue;
        // Listeners subscribe once to the character and hear the triggers of all these colliders.
        collider->TriggerEntered.Subscribe(*this, [this](Collider& other) { OnTriggerEntered.Raise(other); });
        collider->TriggerExited.Subscribe(*this, [this](Collider& other) { OnTriggerExited.Raise(other); });
    }
}

void Character::Init() {
    Object& root = GetObject();
    _physicsBody = root.Find<Body>();
    _agent = root.Find<NavAgent>();
    _navObstacle = root.Find<Platform::NavObstacle>();
    // Pooled characters come through here again, so the lists are emptied before they are
    // refilled.
    _parts.clear();
    root.FindAllDown(_parts, Inactive::Skip);
    _healthChangeFeedbacks.clear();
    root.FindAllDown(_healthChangeFeedbacks, Inactive::Skip);
    // Get searches `_parts`, so it has to follow the filling of that list. It comes before the
    // parts' own Init, which may ask the host for its skin or animator.
    _characterSkin = Get<CharacterSkin>();
    _characterAnimator = Get<CharacterAnimator>();
    for (const Ref<CharacterPart>& part : _parts) part->Init(*this);
    // With the spine at 3.1 m and the object at 2 m, this gives 1.1 m.
    LegHeight = Skin().SpineBone().Position().y - root.Position().y;
}

void Character::SetCharacterSkin(CharacterSkin& skin) { _characterSkin = skin; }

Vector3 Character::Position() const { return Skin().RootBone().Position(); }

Object& Character::HitRoot() const { return Skin().HitBone(); }

Object& Character::RootSceneObject() const {
    // When the character's object has been attached to the skin's root bone, the skin's object is
    // the one that carries both.
    bool hangsOnRagdoll = GetObject().Parent() == &Skin().RootBone();
    return hangsOnRagdoll ? Skin().GetObject() : GetObject();
}

std::optional<Hit> Character::TryRayCastCharacterCollider(Vector3 rayStart, Vector3 rayDirection, float maxDistance) const {
    return _gameplayCollider->CastRay({rayStart, rayDirection}, maxDistance);
}

void Character::SetColliderEnabled(bool isEnabled) { _gameplayCollider->SetEnabled(isEnabled); }

void Character::SetCollisionsIgnored(Collider& other, bool isIgnored) { Physics::IgnorePair(*_gameplayCollider, other, isIgnored); }

void Character::DependOn(Object& root) {
    GetObject().SetParent(&root, Keep::World);
    SetColliderEnabled(false);
    _physicsBody->SetKinematic(true);
}

void Character::Independ() {
    GetObject().SetParent(nullptr, Keep::World);
    GetObject().SetLocalScale(Vector3(1)); // a parent that turns leaves a rounding error each time, and these would add up
    SetColliderEnabled(true);
    _physicsBody->SetKinematic(false);
    // Clears leftover motion, so that the freed character starts at rest.
    _physicsBody->SetVelocity({});
    _physicsBody->SetSpin({});
}

void Character::Stun() {
    for (const Ref<CharacterPart>& part : _parts) part->Disable();
    if (_agent) {
        // Remembered for Unstun, so that an agent that was off stays off. Pair the two calls: a
        // second Stun in a row would store the disabled state.
        _prevAgentEnabled = _agent->IsEnabled();
        _agent->SetEnabled(false);
    }
    SetEnabled(false);
}

void Character::Unstun() {
    if (_agent) _agent->SetEnabled(_prevAgentEnabled);
    for (const Ref<CharacterPart>& part : _parts) part->Enable();
    SetEnabled(true);
}

void Character::OnHealthChanged(const HealthChangedContext& change) {
    for (const Ref<CharacterHealthChangeFeedback>& feedback : _healthChangeFeedbacks) feedback->OnHealthChange(change);
}

// Compares root bone positions, so the line also follows a ragdoll.
bool HasObstacleOrCar(const Character& owner, const Character& other) { return HasObstacleOrCar(owner.Position(), other.Position()); }

} // namespace Vantor
