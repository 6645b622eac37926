#pragma once

#include "core/persistence/BodyPartType.h"
#include "platform/time/Ease.h"
#include "platform/view/Renderers.h"
#include "units/character/Character.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/CharacterRagdoll.h"
#include "units/character/CharacterRig.h"
#include "units/skin/MeshPlacement.h"

#include <array>
#include <memory>
#include <span>
#include <vector>

namespace Vantor {

struct BodyPlace {
    BodyPart Part = BodyPart::Head;
    Ref<Object> Root;
};

// The visible body: its bones, what it wears, and how it falls.
class CharacterSkin final : public CharacterPart {
public:
    void Init(Character& host) override;

    Object& RootBone() const { return *_rootBone; }

    Object& HitBone() const { return *_hitBone; }

    Object& SpineBone() const { return *_spineBone; }

    Object& RightHand() const { return *_handRight; }

    Object& PistolPoint() const { return *_pistolPoint; } // for guns and the bat

    Object& CargoPoint() const { return *_cargoPoint; } // for what is carried

    std::span<const Ref<MeshRenderer>> Renderers() const { return _renderers; } // not of what it holds

    std::span<const Ref<MeshRenderer>> OutlineIgnoreRenderers() const { return _outlineIgnoreRenderers; }

    std::span<const BodyPlace> BodyPlaces() const { return _bodyPlaces; }

    // Looks
    void SetSkinColor(Color color);
    void SetHairColor(Color color);
    void SetHair(std::shared_ptr<Mesh> mesh, const MeshPlacement& placement = {}); // no mesh: bald
    void SetBeard(std::shared_ptr<Mesh> mesh, const MeshPlacement& placement = {});
    void SetHat(std::shared_ptr<Mesh> mesh, const std::shared_ptr<Material>& look, const MeshPlacement& placement = {});

    void SetHairActive(bool isActive) { _hair->SetActive(isActive); }

    void SetBeardActive(bool isActive) { _beard->SetActive(isActive); }

    void SetHatActive(bool isActive) { _hat->SetActive(isActive); }

    // Without a shape the bare trunk, hips or head show; without a look it stays.
    void ChangeBodyParts(BodyPartType type, std::shared_ptr<Mesh> shape, const std::shared_ptr<Material>& look);

    // People are a little smaller in cars.
    void SetTransportEnteredScale() { SetScale(TransportEnteredRootScale, TransportEnteredLegsScale); }

    void ResetScale() { SetScale(1, 1); }

    void SetTransportEnteredScaleAnimated(float duration) {
        TweenScale(TransportEnteredRootScale, TransportEnteredLegsScale, duration, Ease::OutCubic);
    }

    void ResetScaleAnimated(float duration) { TweenScale(1, 1, duration, Ease::InCubic); }

    void TweenScale(float rootScale, float legScale, float duration, Ease ease);

    void SetShadesGround(bool shadesGround); // not while it is in the air or in the water

    // Falling: the bones fall freely, and carry the character with them.
    void ToRagdoll(Vector3 impulse); // m/s
    void FreezeRagdoll(); // as it lies
    void ToAnimator(bool withUnstun); // the character stands where the body lies

    Direction LyingDirection() const { return _lyingDirection; } // on its face or its back, when it was last taken up: for `StandUp`

    void OnPrepared() override;

    static void Describe(Describer<CharacterSkin>& type) {
        using Skin = CharacterSkin;
        type.Fields<&Skin::_rootBone, &Skin::_hitBone, &Skin::_spineBone, &Skin::_legLeft, &Skin::_legRight, &Skin::_handRight,
            &Skin::_pistolPoint, &Skin::_cargoPoint, &Skin::_hair, &Skin::_beard, &Skin::_hat, &Skin::_body, &Skin::_legs, &Skin::_head,
            &Skin::_outlineIgnoreRenderers, &Skin::_bodyPlaces>();
    }

private:
    static constexpr float TransportEnteredRootScale = 0.9f, TransportEnteredLegsScale = 0.85f;

    std::span<const Ref<MeshRenderer>> PartsOf(BodyPartType type) const;
    void SetScale(float root, float legs);

    Ref<Object> _rootBone, _hitBone, _spineBone, _legLeft, _legRight, _handRight, _pistolPoint, _cargoPoint;
    Ref<MeshRenderer> _hair, _beard, _hat;
    std::vector<Ref<MeshRenderer>> _body, _legs, _head; // in the clothes for that part; the first one takes their shape
    std::vector<Ref<MeshRenderer>> _outlineIgnoreRenderers;
    std::vector<BodyPlace> _bodyPlaces;

    std::vector<Ref<MeshRenderer>> _renderers;
    std::array<std::shared_ptr<Mesh>, 3> _bareShapes; // by BodyPartType
    std::array<std::shared_ptr<Material>, 3> _bareLooks; // by body part: what it wore before its first cloth
    Vector3 _initialScale;
    Pose _rootBoneAtRest; // in the skin
    Ref<Object> _parent; // where it belongs while it stands
    CharacterRagdoll _ragdoll;
    Direction _lyingDirection = Direction::None;
};

} // namespace Vantor
