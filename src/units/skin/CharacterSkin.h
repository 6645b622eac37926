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

// A character's visible body: its bones, its clothes and its ragdoll.
class CharacterSkin final : public CharacterPart {
public:
    void Init(Character& host) override;

    Object& RootBone() const { return *_rootBone; }

    Object& HitBone() const { return *_hitBone; }

    Object& SpineBone() const { return *_spineBone; }

    Object& RightHand() const { return *_handRight; }

    Object& PistolPoint() const { return *_pistolPoint; } // for guns and the bat

    Object& CargoPoint() const { return *_cargoPoint; } // for what is carried

    std::span<const Ref<MeshRenderer>> Renderers() const { return _renderers; } // without those of held items

    std::span<const Ref<MeshRenderer>> OutlineIgnoreRenderers() const { return _outlineIgnoreRenderers; }

    std::span<const BodyPlace> BodyPlaces() const { return _bodyPlaces; } // not used in this city

    // Looks
    void SetSkinColor(Color color);
    void SetHairColor(Color color);
    void SetHair(std::shared_ptr<Mesh> mesh, const MeshPlacement& placement = {}); // null: bald
    void SetBeard(std::shared_ptr<Mesh> mesh, const MeshPlacement& placement = {});
    void SetHat(std::shared_ptr<Mesh> mesh, const std::shared_ptr<Material>& look, const MeshPlacement& placement = {});

    bool HasLongHair() const; // below the chin, also while a hat hides it

    void SetHairActive(bool isActive) { _hair->SetActive(isActive); }

    void SetHairBelowHatActive(bool isActive) { _hairBelowHat->SetActive(isActive); } // what a hat leaves in sight of long hair

    void SetBeardActive(bool isActive) { _beard->SetActive(isActive); }

    void SetHatActive(bool isActive) { _hat->SetActive(isActive); }

    // A null shape restores the bare mesh, and a null look the original material.
    void ChangeBodyParts(BodyPartType type, std::shared_ptr<Mesh> shape, const std::shared_ptr<Material>& look);

    // People are a little smaller in cars.
    void SetTransportEnteredScale() { SetScale(TransportEnteredRootScale, TransportEnteredLegsScale); }

    void ResetScale() { SetScale(1, 1); }

    void SetTransportEnteredScaleAnimated(float duration) {
        TweenScale(TransportEnteredRootScale, TransportEnteredLegsScale, duration, Ease::OutCubic);
    }

    void ResetScaleAnimated(float duration) { TweenScale(1, 1, duration, Ease::InCubic); }

    void TweenScale(float rootScale, float legScale, float duration, Ease ease);

    void SetShadesGround(bool shadesGround); // the blob shadow; off in the air and in water

    // Ragdoll: the bones fall freely and carry the character's object with them.
    void ToRagdoll(Vector3 impulse); // m/s
    void FreezeRagdoll(); // keeps the current pose
    void ToAnimator(bool withUnstun); // stands the character up where the body lies

    Direction LyingDirection() const { return _lyingDirection; } // face down or up at the last ToAnimator; pass it to `StandUp`

    void OnPrepared() override;

    static void Describe(Describer<CharacterSkin>& type) {
        using Skin = CharacterSkin;
        type.Fields<&Skin::_rootBone, &Skin::_hitBone, &Skin::_spineBone, &Skin::_legLeft, &Skin::_legRight, &Skin::_handRight,
            &Skin::_pistolPoint, &Skin::_cargoPoint, &Skin::_hair, &Skin::_beard, &Skin::_hat, &Skin::_hairBelowHat, &Skin::_body,
            &Skin::_legs, &Skin::_head, &Skin::_outlineIgnoreRenderers, &Skin::_bodyPlaces>();
    }

private:
    static constexpr float TransportEnteredRootScale = 0.9f, TransportEnteredLegsScale = 0.85f;

    std::span<const Ref<MeshRenderer>> PartsOf(BodyPartType type) const;
    void SetScale(float root, float legs);

    Ref<Object> _rootBone, _hitBone, _spineBone, _legLeft, _legRight, _handRight, _pistolPoint, _cargoPoint;
    Ref<MeshRenderer> _hair, _beard, _hat, _hairBelowHat;
    std::vector<Ref<MeshRenderer>> _body, _legs, _head; // renderers that take the cloth's material; the first also takes its mesh
    std::vector<Ref<MeshRenderer>> _outlineIgnoreRenderers;
    std::vector<BodyPlace> _bodyPlaces;

    std::vector<Ref<MeshRenderer>> _renderers;
    std::array<std::shared_ptr<Mesh>, 3> _bareShapes; // by BodyPartType
    std::array<std::shared_ptr<Material>, 3> _bareLooks; // by BodyPartType: the material before the first cloth
    Vector3 _initialScale;
    Pose _rootBoneAtRest; // relative to the skin
    Ref<Object> _parent; // the skin's parent while it is not a ragdoll
    CharacterRagdoll _ragdoll;
    Direction _lyingDirection = Direction::None;
};

} // namespace Vantor
