/*
 * Carries an item through its physical life: taken from a pool, thrown, resting, drawn to a target
 * and released. OnGet wakes it and SetStartPhysics throws it. PrepareAttraction then switches from
 * the resting to the flying looks, after which repeated calls of UpdateAttraction bend its
 * velocity towards the target. Release ends it. When each phase begins is up to the caller.
 */
#include "economy/collectables/CollectableItem.h"

#include "core/geometry/DDraw.h"
#include "core/utility/LayerMasks.h"
#include "platform/time/Clock.h"
#include "platform/tweens/Tween.h"

namespace Vantor {

void Check(const CollectableItem& item, Problems& problems) {
    // At 0 each attraction step would wipe out the velocity, and at 1 nothing would damp sideways
    // motion, so the item could keep circling its target.
    if (item._airFriction <= 0 || item._airFriction >= 1)
        problems.Add("airFriction", "must lie between 0 and 1, or the item never arrives");
    if (item._attractionAcceleration <= 0) problems.Add("attractionAcceleration", "must be above 0");
}

void CollectableItem::OnPrepared() {
    // Inactive parts are included, so that SetAnimated also reaches those that are switched on
    // later.
    GetObject().FindAllDown(_rotators, Inactive::Include);
    GetObject().FindAllDown(_simpleAnimations, Inactive::Include);
}

// An item that was cloned without a pool has nowhere to return to and is destroyed.
void CollectableItem::Release() { _pool ? _pool->Release(*this) : GetObject().Destroy(); }

void CollectableItem::OnCreate() {
    // Taken at creation, before a tween or flight can change the scale, because OnRelease restores
    // this value.
    _defaultScale = GetObject().LocalScale();
    _rigidbody->SetKinematic(true);
    SetActive(false);
}

void CollectableItem::OnGet() {
    SetActive(true);
    _rigidbody->SetKinematic(false);
}

// Resets everything that a flight changes, because the pool reuses the item.
void CollectableItem::OnRelease() {
    SetActive(false);
    StopRoutines();
    if (_trailRendererRoot) _trailRendererRoot->SetActive(false);
    // Tweens end before the scale is restored, or a running one could overwrite it.
    KillTweens(GetObject(), {}, true);
    GetObject().SetLocalScale(_defaultScale); // a flight into a lock or chest shrinks it
    ResetRenderersLocalPosition();
    RestoreFriction();
    _collider->SetEnabled(true);
    EnableGravity();
    StartAnimatedMotion();
}

void CollectableItem::SetStartPhysics(Vector3 velocity, Vector3 angularVelocity) {
    _rigidbody->SetVelocity(velocity);
    // Moving from zero towards the request caps the spin but keeps its axis: 1000 with a limit of
    // 7 becomes 7.
    _rigidbody->SetSpin(MoveTowards(Vector3(), angularVelocity, _maxSpin));
    _rigidbody->SetSpinDrag(0);
}

void CollectableItem::EnableGravity() {
    _rigidbody->SetUsesGravity(true);
    _rigidbody->SetCollides(true);
}

void CollectableItem::DisableGravity() {
    _rigidbody->SetUsesGravity(false);
    _rigidbody->SetCollides(false); // much cheaper than making it a trigger
}

void CollectableItem::StopPhysicsMotion() {
    StartFx();
    DisableGravity();
    _rigidbody->SetVelocity({});
}

void CollectableItem::ReduceFriction() {
    // Without this guard a second call would save the reduced friction and zero drag as the
    // defaults, and RestoreFriction could not bring back the real ones.
    if (std::exchange(_isFrictionReduced, true)) return;
    _defaultFriction = std::exchange(_airFriction, 0.98f);
    _defaultDrag = _rigidbody->Drag();
    _rigidbody->SetDrag(0);
}

void CollectableItem::RestoreFriction() {
    // Does nothing unless ReduceFriction came first, so OnRelease can call it for every item.
    if (!std::exchange(_isFrictionReduced, false)) return;
    _airFriction = _defaultFriction;
    _rigidbody->SetDrag(_defaultDrag);
}

void CollectableItem::PrepareAttraction() {
    _rigidbody->SetKinematic(false);
    StopFx();
    StopAnimatedMotion();
    if (_trailRendererRoot) _trailRendererRoot->SetActive(true);
}

// The ray starts above the ground and ends short of the player, who may lean against a wall.
bool CollectableItem::CanStartAttractionFrom(Vector3 targetPosition) const {
    Vector3 way = targetPosition - Position();
    float distance = way.Length();
    // The cheap range test comes first and spares distant items the raycast. At 5 m the ray covers
    // 4.5 m.
    return distance <= _attractionRange &&
           !DDraw::Raycast(Position() + WorldUp * 0.25f, Normalize(way), 0.9f * distance, LayerMasks::Obstacles);
}

void CollectableItem::UpdateAttraction(Vector3 attractionPosition, float deltaTime) {
    // The speed levels off where friction takes away what the pull adds. With a pull of 1 m/s per
    // step and a friction of 0.98, that is 0.98 / 0.02 = 49 m/s.
    Vector3 pull = Normalize(attractionPosition - Position()) * (_attractionAcceleration * deltaTime);
    _rigidbody->SetVelocity((_rigidbody->Velocity() + pull) * _airFriction);
}

void CollectableItem::BounceLanding() {
    // The scale at the time of the call is the one it grows back to, so the item should have its
    // full size by then.
    Vector3 scale = GetObject().LocalScale();
    GetObject().SetLocalScale(scale * 0.1f);
    ScaleTo(*this, scale, 1).With(Ease::OutCubic);
    StartFx();
}

// The item's origin is its middle, so the ray is longer by the way down to its underside.
Routine CollectableItem::LandingRoutine() {
    for (;; co_await NextFrame()) {
        float fall = -_rigidbody->Velocity().y;
        // Looks two physics steps ahead: at 10 m/s and a step of 0.02 s, that adds 0.4 m to the
        // half height. A rising item never counts as landing.
        float reach = _collider->WorldBounds().HalfSize.y + 2 * fall * Clock::FixedStep();
        if (fall > 0 && DDraw::Raycast(Position(), -WorldUp, reach, LayerMasks::Obstacles)) co_return;
    }
}

void CollectableItem::StartFx() {
    if (_fx && _fx->GetState() != ParticleEffect::State::Playing) _fx->Play();
}

void CollectableItem::StopFx() {
    if (_fx) _fx->Stop(true, true);
}

void CollectableItem::SetAnimated(bool isAnimated) {
    for (const auto& animation : _simpleAnimations) animation->SetEnabled(isAnimated);
    for (const auto& rotator : _rotators) rotator->SetEnabled(isAnimated);
}

void CollectableItem::InstantiateRarityFx(const Object& fxTemplate) {
    // The previous effect goes first, so repeated calls replace it instead of stacking.
    if (_rarityFx) _rarityFx->Destroy();
    _rarityFx = Clone(fxTemplate, _rarityFxParent.Get());
}

void CollectableItem::SetOutlineMaterial(const std::shared_ptr<Material>& material) {
    // Every material slot gets the outline, so the number of slots stays the same.
    for (const auto& renderer : _outlineRenderers) renderer->SetMaterials(MaterialList(renderer->Materials().size(), material));
}

void CollectableItem::DisableOutline() {
    for (const auto& renderer : _outlineRenderers) renderer->SetEnabled(false);
}

} // namespace Vantor
