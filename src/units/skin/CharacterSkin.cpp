/*
 * Dresses, scales and drops a character's body. OnPrepared records the bare meshes, the scale and
 * the root bone's rest pose, and the later methods restore from these records. ToRagdoll detaches
 * the skin and lets the character follow its root bone; ToAnimator reverses this and stands the
 * character up at that place. Init has to run before either, as it stores the parent to return to
 * and the host.
 */
#include "units/skin/CharacterSkin.h"

#include "platform/tweens/Tween.h"
#include "world/rendering/ShaderProperties.h"

#include <utility>

namespace Vantor {

void CharacterSkin::OnPrepared() {
    // Inactive ones are included so that a hidden hat or beard gets its colors too.
    GetObject().FindAllDown(_renderers, Inactive::Include);
    // Each of the three lists needs at least one renderer, and no cloth may have been put on yet,
    // or its mesh would be taken for the bare one.
    for (BodyPartType type : {BodyPartType::Body, BodyPartType::Legs, BodyPartType::Head})
        _bareShapes[std::to_underlying(type)] = PartsOf(type).front()->GetMesh();
    _initialScale = GetObject().LocalScale();
    _rootBoneAtRest = {RootBone().LocalPosition(), RootBone().LocalRotation()};
}

void CharacterSkin::Init(Character& host) {
    CharacterPart::Init(host);
    _parent = GetObject().Parent();
}

// Looks

void CharacterSkin::SetSkinColor(Color color) {
    for (const Ref<MeshRenderer>& renderer : _renderers) renderer->Overrides().Set(ShaderProperties::SkinColorId, color);
}

void CharacterSkin::SetHairColor(Color color) {
    for (const Ref<MeshRenderer>& renderer : _renderers) renderer->Overrides().Set(ShaderProperties::HairColorId, color);
}

std::span<const Ref<MeshRenderer>> CharacterSkin::PartsOf(BodyPartType type) const {
    return type == BodyPartType::Body ? _body : type == BodyPartType::Legs ? _legs : _head;
}

static void Wear(MeshRenderer& part, const std::shared_ptr<Material>& look) {
    if (!look) return;
    // Changes a copy of the list and sets it back whole, which keeps the outlines at their
    // positions.
    MaterialList materials = part.Materials();
    materials.front() = look; // the other materials are outlines
    part.SetMaterials(materials);
}

static void PutOnHead(MeshRenderer& part, std::shared_ptr<Mesh> mesh, const MeshPlacement& placement) {
    part.SetMesh(std::move(mesh));
    // Set with every mesh, so that a default placement clears the one left by the previous mesh.
    part.GetObject().SetLocalPosition(placement.Offset);
    part.GetObject().SetLocalRotation(FromEuler(placement.Rotation));
    part.GetObject().SetLocalScale(placement.Scale);
}

void CharacterSkin::SetHair(std::shared_ptr<Mesh> mesh, const MeshPlacement& placement) { PutOnHead(*_hair, std::move(mesh), placement); }

bool CharacterSkin::HasLongHair() const {
    Box hair = _hair->LocalBounds();
    // Tests the lower edge against the mesh's origin: a center at 0.05 with a half size of 0.2
    // reaches -0.15, which is long.
    return hair.Center.y - hair.HalfSize.y < 0;
}

void CharacterSkin::SetBeard(std::shared_ptr<Mesh> mesh, const MeshPlacement& placement) { PutOnHead(*_beard, std::move(mesh), placement); }

void CharacterSkin::SetHat(std::shared_ptr<Mesh> mesh, const std::shared_ptr<Material>& look, const MeshPlacement& placement) {
    PutOnHead(*_hat, std::move(mesh), placement);
    Wear(*_hat, look);
}

void CharacterSkin::ChangeBodyParts(BodyPartType type, std::shared_ptr<Mesh> shape, const std::shared_ptr<Material>& look) {
    std::span<const Ref<MeshRenderer>> parts = PartsOf(type);
    parts.front()->SetMesh(shape ? std::move(shape) : _bareShapes[std::to_underlying(type)]);
    std::shared_ptr<Material>& bareLook = _bareLooks[std::to_underlying(type)];
    if (!look && !bareLook) return; // it still has its original material
    // Saved once, just before the first cloth material replaces it. Taken from the first renderer,
    // it is later put back on all renderers of that part.
    if (!bareLook) bareLook = parts.front()->Materials().front();
    for (const Ref<MeshRenderer>& part : parts) Wear(*part, look ? look : bareLook);
}

// Size

void CharacterSkin::SetScale(float root, float legs) {
    for (const Ref<Object>& leg : {_legLeft, _legRight}) {
        // A tween still running would overwrite the scale in the next frames.
        KillTweens(*leg);
        leg->SetLocalScale(Vector3(legs));
    }
    KillTweens(GetObject());
    GetObject().SetLocalScale(_initialScale * root);
}

void CharacterSkin::TweenScale(float rootScale, float legScale, float duration, Ease ease) {
    for (const Ref<Object>& leg : {_legLeft, _legRight}) {
        KillTweens(*leg);
        ScaleTo(*leg, legScale, duration).With(ease);
    }
    KillTweens(GetObject());
    // The root's scale is relative to its initial one: 1.1 at a factor of 0.9 gives 0.99. The legs
    // take theirs as an absolute value.
    ScaleTo(GetObject(), _initialScale * rootScale, duration).With(ease);
}

void CharacterSkin::SetShadesGround(bool shadesGround) { GetObject().Get<GroundShade>().SetEnabled(shadesGround); }

// Falling

void CharacterSkin::ToRagdoll(Vector3 impulse) {
    Host().Stun();
    KillTweens(GetObject());
    // A running animator would pose the bones against the fall.
    GetObject().Get<Platform::Animator>().SetEnabled(false);
    SetShadesGround(false);
    // Detached before the host follows the root bone; as a child of the host, the skin would be
    // moved again by its own fall.
    GetObject().SetParent(nullptr, Keep::World);
    _ragdoll.Begin(GetObject(), Host(), impulse);
    Host().DependOn(RootBone());
    Host().Stun(); // the second stun makes Unstun leave the agent off; the caller re-enables it
}

void CharacterSkin::FreezeRagdoll() { _ragdoll.End(); }

void CharacterSkin::ToAnimator(bool withUnstun) {
    FreezeRagdoll();
    Object &bone = RootBone(), &root = Host().GetObject();
    // Read first, because the steps below put the bone back into its rest pose.
    Vector3 front = bone.Forward(), place = bone.Position();
    // Face down, front.y is near -1 and the facing follows the bone's up axis, toward the head.
    // Upright it is near 0, and the front alone counts.
    Vector3 facing = Flat(front) - Flat(bone.Up()) * front.y; // lying on its back, it faces its feet
    float height = Physics::GroundBelow(place, 0.1f, _rootBoneAtRest.Position.y, Physics::Settings().Footing);
    _lyingDirection = front.y < 0 ? Direction::Front : Direction::Back;

    // The host has to stop following the bone before it gets a place of its own.
    Host().Independ();
    // A bone at height 1.2 with 0.2 below it puts the root at 1.0. Only the yaw is kept, so the
    // character stands upright.
    root.SetPose({place - WorldUp * height, FromEuler({0, Yaw(facing), 0})});
    if (withUnstun) Host().Unstun();

    // Attached again only after the root has moved, then zeroed, so the skin sits exactly on its
    // host.
    GetObject().SetParent(_parent.Get(), Keep::World);
    GetObject().SetLocalPosition({});
    GetObject().SetLocalRotation({});
    // Also drops the smaller scale of someone who fell while in a car.
    ResetScale();
    bone.SetLocalPosition(_rootBoneAtRest.Position);
    bone.SetLocalRotation(_rootBoneAtRest.Rotation);
    SetShadesGround(true);
    auto& animator = GetObject().Get<Platform::Animator>();
    // Comes after the bone is back at rest, so the animator does not start from the fallen pose.
    animator.SetEnabled(true);
    animator.Rebind();
}

} // namespace Vantor
