#pragma once

#include "core/Core.h"
#include "core/pools/DictionaryComponentPool.h"
#include "core/utility/Rotator.h"
#include "core/utility/SimpleAnimation.h"
#include "platform/content/Content.h"
#include "platform/physics/Body.h"
#include "platform/physics/Collider.h"
#include "platform/time/Routine.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"

#include <vector>

namespace Vantor {

// The body and looks of a reward that lies or flies in the world. It holds no reward data; CollectablesService drives it.
// Templates begin as `from: collectable_item` (content/templates/items.txt).
class CollectableItem final : public Component, public IPooled<CollectableItem> {
public:
    float AttractionDelay() const { return _attractionDelay; }

    float FreeFlightDelay() const { return _freeFlyDelay; }

    float AttractionRange() const { return _attractionRange; }

    float PointerYOffset() const { return pointerYOffsetOffset; }

    Vector3 Position() const { return GetObject().Position(); }

    void SetPool(ObjectPool<CollectableItem>& pool) override { _pool = &pool; }

    void Release() override; // the only way to end an item
    void OnCreate() override;
    void OnRelease() override;
    void OnGet() override;

    void SetStartPhysics(Vector3 velocity, Vector3 angularVelocity);
    void EnableGravity(); // also turns collisions on
    void DisableGravity(); // also turns collisions off
    void StopPhysicsMotion(); // hangs in the air, still spinning
    void ReduceFriction();
    void RestoreFriction();

    void DisableCollider() { _collider->SetEnabled(false); }

    void PrepareAttraction();
    bool CanStartAttractionFrom(Vector3 targetPosition) const; // in range, and no obstacle in between
    void UpdateAttraction(Vector3 attractionPosition, float deltaTime);

    void BounceLanding(); // grows from a tenth of its size
    Routine LandingRoutine(); // until it is about to touch down; not used in this city

    void StartFx();
    void StopFx();

    void StartAnimatedMotion() { SetAnimated(true); }

    void StopAnimatedMotion() { SetAnimated(false); }

    void ResetRenderersLocalPosition() { _renderersRoot->SetLocalPosition({}); }

    void InstantiateRarityFx(const Object& fxTemplate);
    void SetOutlineMaterial(const std::shared_ptr<Material>& material);
    void DisableOutline(); // not used in this city

    void OnPrepared() override;

    friend void Check(const CollectableItem& item, Problems& problems);

    static void Describe(Describer<CollectableItem>& type) {
        using Item = CollectableItem;
        type.Fields<&Item::_attractionAcceleration, &Item::_airFriction, &Item::_attractionDelay, &Item::_attractionRange,
            &Item::_freeFlyDelay, &Item::pointerYOffsetOffset, &Item::_maxSpin, &Item::_rigidbody, &Item::_collider, &Item::_renderersRoot,
            &Item::_rarityFxParent>();
        type.Optional<&Item::_fx, &Item::_trailRendererRoot, &Item::_outlineRenderers>();
    }

private:
    void SetAnimated(bool isAnimated);

    float _attractionAcceleration = 0; // m/s²
    float _airFriction = 0; // factor on the velocity in each step of the attraction
    float _attractionDelay = 0; // seconds
    float _attractionRange = 0; // m
    float _freeFlyDelay = 15; // seconds after which a thrown item comes from any distance
    float pointerYOffsetOffset = -1; // m
    float _maxSpin = 7; // rad/s; requests ask for far more, which would only flicker
    Ref<Body> _rigidbody;
    Ref<Collider> _collider;
    Ref<ParticleEffect> _fx; // plays while the item rests
    Ref<Object> _trailRendererRoot, _renderersRoot, _rarityFxParent;
    std::vector<Ref<Renderer>> _outlineRenderers;

    std::vector<Ref<Rotator>> _rotators;
    std::vector<Ref<SimpleAnimation>> _simpleAnimations;
    ObjectPool<CollectableItem>* _pool = nullptr;
    Ref<Object> _rarityFx;
    float _defaultDrag = 0, _defaultFriction = 0;
    Vector3 _defaultScale{1};
    bool _isFrictionReduced = false;
};

} // namespace Vantor
