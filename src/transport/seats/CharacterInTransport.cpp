/*
 * Moves a character's root and skin between a vehicle's door points and seats while the animator
 * plays the matching clips. Separate routines carry the root, let the skin catch up after a jump,
 * hold one delayed step and close the door after an exit. An animated entry goes from InitEnter
 * through the opening, throwing and closing routines to the seat pose; an animated exit ends in
 * StandUpright. Attaching to a vehicle or starting to leave it first stops the carry and the
 * delayed step. Teleports, slides and carries leave a ragdoll's root alone.
 */
#include "transport/seats/CharacterInTransport.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/NavMeshAreas.h"
#include "core/utility/UtilityExtensions.h"
#include "hud/input/RawInput.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/Navigation.h"
#include "platform/tweens/Tween.h"
#include "player/hub/PlayerService.h"
#include "player/interactions/LockWork.h"
#include "player/vehicles/BlockedDoorValidator.h"
#include "units/character/CharacterRig.h"
#include "units/model/CharacterUnitService.h"
#include "units/skin/CharacterSkin.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarDoors.h"
#include "vehicles/body/Motorbike.h"
#include "vehicles/drive/CarDriver.h"

namespace Vantor {

static constexpr float ShortSlide = 0.2f; // s

// Placement

bool CharacterInTransport::IsRagdoll() const { return &Host().RootSceneObject() != &GetObject(); }

bool CharacterInTransport::IsDead() const { return IsRagdoll() || Services::Get<CharacterUnitService>().TryGetDeathContext(Host()); }

// Only the heading is kept, so a forward of (0, 0.6, 0.8) gives (0, 0, 1). A pivot that points
// straight up or down has no heading to normalize.
Quaternion CharacterInTransport::GetRotationByYAxis(const Object& pivot) { return LookRotation(Normalize(Flat(pivot.Forward()))); }

void CharacterInTransport::TeleportTo(const Pose& pose) {
    // A running carry would overwrite the new position on its next frame.
    _carrying.Stop();
    if (!IsRagdoll()) GetObject().SetPose(pose);
}

// The root jumps; the visible body, which the camera follows, catches up.
void CharacterInTransport::SlideTo(const Pose& pose, float seconds) {
    if (IsRagdoll()) return;
    if (!GetObject().IsActiveInTree()) return TeleportTo(pose); // far from the player, where nothing moves
    Object& skin = Host().Skin().GetObject();
    // The skin's world pose is read before the root jumps and written back afterwards, so the body
    // stays where it was seen.
    Pose seen = skin.GetPose();
    TeleportTo(pose);
    skin.SetPose(seen);
    _sliding.Stop();
    _slidingSkin = skin;
    // The start is the skin's local offset just after the jump, and it shrinks to zero: of 0.4 m,
    // 0.2 m is left at half time.
    _sliding = StartRoutine(EachFrame(seconds, [this, &skin, from = Pose{skin.LocalPosition(), skin.LocalRotation()}](float progress) {
        if (IsRagdoll()) return;
        float share = Eased(Ease::InOutSine, progress);
        skin.SetLocalPosition(from.Position * (1 - share));
        skin.SetLocalRotation(Slerp(from.Rotation, {}, share));
    }));
}

// Moves the root between two points of a car, which may be rolling. `beyond` is in the frame of `to`.
void CharacterInTransport::Carry(Object& from, Object& to, float delay, float seconds, Vector3 beyond) {
    _carrying.Stop();
    _carrying = StartRoutine([=, this, from = Ref(from), to = Ref(to)]() -> Routine {
        co_await Seconds(delay);
        co_await EachFrame(seconds, [&](float progress) {
            // Both ends are read anew on each frame, so the path moves along with the car. The
            // rotation is left to others.
            if (!IsRagdoll()) GetObject().SetPosition(Lerp(from->Position(), to->PointToWorld(beyond), Eased(Ease::InOutSine, progress)));
        });
    });
}

// The skin's slide and a door waiting to close go on. CompleteCarExit relies on this, as it looks
// at the door's routine after StandUpright has come through here.
void CharacterInTransport::StopMoving() {
    _carrying.Stop();
    _scheduled.Stop();
    KillTweens(GetObject());
}

void CharacterInTransport::DependOn(Object& target) {
    StopMoving();
    // StopMoving has just dropped a freeing that InstantCarExit put off. If its flag stayed,
    // OnDisabled would unstun a character that is now seated.
    _isFreeingDue = false;
    Host().DependOn(target);
    Host().Stun();
}

// The dead stay stunned, and a ragdoll keeps its root.
void CharacterInTransport::FreeCharacter() {
    _isFreeingDue = false;
    if (!IsRagdoll()) Host().Independ();
    if (!IsDead()) Host().Unstun();
    Host().Animator().SetRootMotionFlags(CharacterRootMotionFlags::None);
}

// A character that goes back to its pool must not come out of it displaced or stunned.
void CharacterInTransport::OnDisabled() {
    // The slide may be cut off halfway, so the rest of its offset is removed at once, provided the
    // skin still hangs on this root.
    if (_slidingSkin && _slidingSkin->Parent() == &GetObject()) {
        _slidingSkin->SetLocalPosition({});
        _slidingSkin->SetLocalRotation({});
    }
    if (!std::exchange(_isFreeingDue, false)) return;
    Host().Unstun();
    Host().Animator().SetRootMotionFlags(CharacterRootMotionFlags::None);
}

Car* FindCarAround(Vector3 feet) {
    constexpr float waist = 0.6f, core = 0.05f; // m
    static std::array<Ref<Collider>, 4> buffer;
    // The 5 cm ball at waist height tells standing inside a car from standing beside it. The
    // buffer has room for four colliders.
    for (const Ref<Collider>& collider : Physics::Overlap(Shape::Sphere(core), {feet + WorldUp * waist}, LayerMasks::Cars, buffer))
        if (Car* car = collider->Find<Car>()) return car;
    return nullptr;
}

// Whether a street can be reached on foot. A car that stands in a gateway shuts off what lies behind it.
bool CharacterInTransport::HasWayOut(Vector3 feet) const {
    constexpr float margin = 1, anywhere = 200; // m
    if (!IsPlayerCharacter(&Host())) return true; // others leave by themselves
    NavFilter filter{Host().Agent()->Areas};
    std::optional<Vector3> ground = Navigation::Nearest(feet, margin, filter);
    std::optional<Vector3> street = Navigation::Nearest(feet, anywhere, {NavMeshAreaMasks::Roads});
    static std::vector<Vector3> way;
    // Having no street within 200 m also counts as a way out, so a place far from roads is not
    // taken for a closed one.
    return !ground || !street || Navigation::FindPath(*ground, *street, filter, way) == PathStatus::Complete; // swimmers have no ground
}

// A door point can lie in a wall or another car that stands beside this one, behind a gate that the car blocks, and under the road when
// the car lies on its side. If no place about the car leads to a street, the first one with room will do.
void CharacterInTransport::StepClearOf(const Car& car) {
    constexpr float uprightEnough = 0.8f, waist = 0.6f, radius = 0.3f, margin = 0.8f, longestDrop = 1.3f; // the up axis' height; m
    if (IsRagdoll()) return;
    // An up axis higher than 0.8 means a tilt of less than about 37 degrees. Another car around
    // the feet is not what the last test asks about.
    bool hasRoomHere = car.BaseTransform().Up().y > uprightEnough && BlockedDoorValidator::HasRoom(car, GetObject().Position()) &&
                       FindCarAround(GetObject().Position()) != &car;
    if (hasRoomHere && HasWayOut(GetObject().Position())) return;

    Vector3 middle = car.Collider().WorldBounds().Center;
    // A shape of 2 by 4 m gives offsets of 1.8 and 2.8 m from the middle.
    Vector2 half = car.CollisionShape().Size / 2 + Vector2(margin);
    Quaternion heading = GetRotationByYAxis(car.BaseTransform());
    std::optional<Vector3> closedIn;
    // The order is the preference: the two sides, back and front, then the corners. The first
    // place that leads to a street ends the search.
    for (Vector2 side : {Vector2(-1, 0), {1, 0}, {0, -1}, {0, 1}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}}) {
        Vector3 feet = ProjectToGround(middle + heading * ToXZ(side * half, 0));
        feet.y = std::max(feet.y, middle.y - longestDrop); // not down to the sea's bed
        if (!BlockedDoorValidator::HasRoom(car, feet) ||
            Physics::Touches(Shape::Sphere(radius), {feet + WorldUp * waist}, LayerMasks::Cars, Triggers::Skip))
            continue;
        if (HasWayOut(feet)) return SlideTo({feet, heading}, ShortSlide);
        if (!closedIn) closedIn = feet;
    }
    // No place around the car leads to a street, so the present one, which has room, is as good as
    // the others.
    if (hasRoomHere) return;
    Box hull = car.Collider().WorldBounds();
    // A hull centred at 0.8 m and 1.4 m high puts the feet at 0.8 + 0.7 + 0.8 = 2.3 m, which is
    // 0.8 m above its top.
    Vector3 onTheCar = hull.Center + WorldUp * (hull.HalfSize.y + margin); // walled in on all sides
    SlideTo({closedIn.value_or(onTheCar), heading}, ShortSlide);
}

// Instant changes

void CharacterInTransport::InitEnter(Car& car, const CarDoor& door, CarEnterType enterType) {
    DependOn(car.BaseTransform());
    SlideTo(door.EnterPoint->GetPose(), ShortSlide);
    Host().Animator().SetCarEnterType(enterType);
}

void CharacterInTransport::InstantCarEnter(Car& car, const CarDoor& door, CarEnterType enterType) {
    CharacterAnimator& animator = Host().Animator();
    animator.SetRootMotionFlags(CharacterRootMotionFlags::All);
    DependOn(car.BaseTransform());
    TeleportTo(door.EndPoint->GetPose());
    animator.SetCarEnterType(enterType);
    animator.SetInCarInstant(door.Reversed);
    Host().Skin().SetTransportEnteredScale();
    // Root motion is already on and may shift the root, so the seat pose is set again after five
    // frames. An exit before then cancels this through StopMoving.
    _scheduled = AfterFrames(*this, 5, [this, seat = door.EndPoint] { TeleportTo(seat->GetPose()); });
}

void CharacterInTransport::InstantMotorbikeEnter(Motorbike& motorbike) {
    CharacterAnimator& animator = Host().Animator();
    animator.SetRootMotionFlags(CharacterRootMotionFlags::All);
    // The rider attaches to the sit point itself, not to the vehicle's base as in a car. Both
    // kinds of exit disable the rig that is enabled below.
    DependOn(motorbike.GetSitPoint());
    SlideTo(motorbike.GetSitPoint().GetPose(), ShortSlide);
    animator.SetCarEnterType(CarEnterType::Motorbike);
    animator.SetInCarInstant(false);
    Host().Get<CharacterRig>()->EnableRig(motorbike.RigPoints());
}

void CharacterInTransport::InstantCarExit(const CarDoor& door) {
    StopMoving();
    Host().Independ();
    SlideTo({door.EnterPoint->Position(), GetRotationByYAxis(*door.EnterPoint)}, ShortSlide);
    // An active character is freed one frame later, and the flag lets OnDisabled do it if the
    // object is disabled first. An inactive one cannot wait for a frame.
    if (GetObject().IsActiveInTree()) {
        _isFreeingDue = true;
        _scheduled = AfterFrames(*this, 1, [this] { FreeCharacter(); });
    } else {
        FreeCharacter();
    }
    Host().Skin().ResetScale();
    Host().Animator().CancelCarEnter();
    if (auto* rig = Host().Get<CharacterRig>()) rig->DisableRig();
}

// By now the character may be half inside the car, and shrunk.
void CharacterInTransport::CancelEnter(const CarDoor& door) {
    constexpr float closing = 0.75f, steppingBack = 0.35f; // s
    StopMoving();
    Host().Animator().CancelCarEnter();
    door.CloseDoorAnimation(closing);
    Host().Skin().ResetScale();
    SlideTo({door.EnterPoint->Position(), GetRotationByYAxis(*door.EnterPoint)}, steppingBack);
    FreeCharacter();
}

void CharacterInTransport::StandUpright(Quaternion rotation, float height) {
    StopMoving();
    Host().Skin().ResetScale();
    // The root keeps its x and z and takes only the height from the caller, since the way out may
    // have left it above or below the door point.
    TeleportTo({SetY(GetObject().Position(), height), rotation});
    FreeCharacter();
}

void CharacterInTransport::CompleteCarExit(const CarDoor& door) {
    if (GetObject().Parent()) SlideTo(door.EnterPoint->GetPose(), ShortSlide); // still in the doorway
    StandUpright(GetRotationByYAxis(*door.EnterPoint), door.EnterPoint->Position().y);
    Host().Animator().CancelCarEnter();
    // A running routine means that the door is still waiting to close, so the closing is brought
    // forward. A door already closing is left to finish.
    if (!_closingDoor.IsRunning()) return;
    _closingDoor.Stop();
    CloseDoorAfterExit(door);
}

void CharacterInTransport::CloseDoorAfterExit(const CarDoor& door) { door.CloseDoorAnimation(_exitCloseDoorTime, _exitCloseDoorCurve); }

// Getting in

Routine CharacterInTransport::AnimateCarOpenDoorOnEnter(const CarDoor* door, bool withThrow) {
    CharacterAnimator& animator = Host().Animator();
    // With a throw-out the character only opens the door here and stays outside. Otherwise one
    // clip covers both the opening and the getting in.
    if (withThrow) {
        door->OpenDoorAnimation(_enterOpenDoorTime, _openDoorCurveEnter);
        animator.AnimateCarOpenDoorOnEnter(door->Reversed);
    } else {
        door->OpenDoorAnimation(_enterAllInOneDoorOpenTime, _enterAllInOneDoorOpenCurve);
        animator.AnimateCarEnterWithDoor(door->Reversed);
        Host().Skin().SetTransportEnteredScaleAnimated(_enterAllInOneTime);
        // The root waits for the door: with 2 s in all and 0.6 s for the door, it moves during the
        // last 1.4 s.
        Carry(*door->EnterPoint, *door->EndPoint, _enterAllInOneDoorOpenTime, _enterAllInOneTime - _enterAllInOneDoorOpenTime);
    }
    // These frames come on top of the clip's time, so the carry has had time to finish when the
    // routine returns.
    co_await Frames(2);
    animator.SetRootMotionFlags(CharacterRootMotionFlags::All);
    co_await Seconds(withThrow ? _enterOpenDoorTime : _enterAllInOneTime);
}

Routine CharacterInTransport::AnimateCarThrow(const CarDoor* door) {
    Host().Animator().AnimateCarThrow(door->Reversed);
    co_await Seconds(_throwTime);
}

Routine CharacterInTransport::AnimateCarBeingThrown(const CarDoor* door) {
    constexpr float grabbed = 0.35f; // of the time until it is out
    CharacterAnimator& animator = Host().Animator();
    Ref<Car> car = door->EnterPoint->GetUp<Car>(Inactive::Include);
    StopMoving();
    animator.SetRootMotionFlags(CharacterRootMotionFlags::All);
    Host().Skin().ResetScaleAnimated(_thrownIndependTime);
    animator.AnimateCarBeingThrown(door->Reversed);
    // In the enter point's frame this is 0.9 m to the side, mirrored for a reversed door, and 0.5
    // m back, because the thrower stands at the point itself.
    Vector3 pastTheThrower{door->Reversed ? 0.9f : -0.9f, 0, -0.5f};
    // With an independence time of 1 s the root rests for 0.35 s and moves for 0.65 s, arriving as
    // the step below detaches it.
    Carry(*door->EndPoint, *door->EnterPoint, _thrownIndependTime * grabbed, _thrownIndependTime * (1 - grabbed), pastTheThrower);
    _scheduled = AfterTime(*this, _thrownIndependTime, [this, door, car] {
        if (IsRagdoll()) return;
        Host().Independ();
        TeleportTo({GetObject().Position(), GetRotationByYAxis(*door->EnterPoint)});
        StepClearOf(*car);
    });
    co_await Seconds(_beingThrownTime);
    // The scheduled step has detached the character already, so only root motion and the stun are
    // left to undo.
    animator.SetRootMotionFlags(CharacterRootMotionFlags::None);
    if (!IsDead()) Host().Unstun();
}

Routine CharacterInTransport::AnimateCarEnterWithDoorClose(const CarDoor* door, bool withThrow, Function<void()> onStartEngine) {
    constexpr float gettingIn = 0.5f; // s, after a throw-out
    CharacterAnimator& animator = Host().Animator();
    // The callback shares the handle of delayed steps, so a cancelled entry also drops an engine
    // start that is not yet due.
    if (onStartEngine) _scheduled = AfterTime(*this, _beforeEngineStart, onStartEngine);
    if (!door->Exists()) {
        animator.AnimateCarEnterWithoutDoor(door->Reversed);
        if (Distance(GetObject().Position(), door->EndPoint->Position()) > 0.1f)
            Carry(*door->EnterPoint, *door->EndPoint, 0, _enterCarWithoutDoorTime);
        co_await Frames(2);
        animator.SetRootMotionFlags(CharacterRootMotionFlags::All);
        Host().Skin().SetTransportEnteredScaleAnimated(_enterCarWithoutDoorTime);
        co_await Seconds(_enterCarWithoutDoorTime);
    } else if (withThrow) {
        // The character is still outside. The door takes the whole time and the getting in its
        // first 0.5 s: of 1.2 s, 0.7 s remain for the door clip. The whole must not be shorter
        // than 0.5 s.
        door->CloseDoorAnimation(_enterCarWithDoorTime, _closeDoorCurveEnter);
        animator.AnimateCarEnterWithoutDoor(door->Reversed);
        Host().Skin().SetTransportEnteredScaleAnimated(gettingIn);
        Carry(*door->EnterPoint, *door->EndPoint, 0, gettingIn);
        co_await Seconds(gettingIn);
        animator.SetCarDoor(true);
        co_await Seconds(_enterCarWithDoorTime - gettingIn);
    } else {
        // The opening routine has already brought the character inside.
        door->CloseDoorAnimation(_enterAllInOneDoorCloseTime, _enterAllInOneDoorCloseCurve);
        co_await Seconds(_enterAllInOneDoorCloseTime);
    }
    // The carry sets positions only, so the seat's rotation is applied here.
    TeleportTo(door->EndPoint->GetPose());
}

Routine CharacterInTransport::AnimateResit(Ref<Object> endPoint) {
    co_await Seconds(0.2f);
    // The root is in the other seat at once. The routine does not wait for the skin to catch up.
    SlideTo(endPoint->GetPose(), ShortSlide);
}

// Getting out

Routine CharacterInTransport::AnimateCarExit(const CarDoor* door) {
    constexpr float doorFirst = 0.2f; // of the exit's time
    CharacterAnimator& animator = Host().Animator();
    StopMoving();
    SlideTo(door->EndPoint->GetPose(), ShortSlide);
    if (auto* rig = Host().Get<CharacterRig>()) rig->DisableRig();
    Host().Skin().ResetScaleAnimated(_exitCarTime);
    if (door->Exists()) {
        door->OpenDoorAnimation(_exitOpenDoorTime, _exitOpenDoorCurve);
        _closingDoor = AfterTime(*this, _closeDoorExitDelay, [this, door] { CloseDoorAfterExit(*door); });
    }
    animator.SetRootMotionFlags(CharacterRootMotionFlags::All);
    animator.AnimateCarExit(door->Reversed);
    // Of an exit of 2 s, the first 0.4 s belong to the door and the other 1.6 s to the way out.
    Carry(*door->EndPoint, *door->EnterPoint, _exitCarTime * doorFirst, _exitCarTime * (1 - doorFirst));

    float half = _exitCarTime / 2;
    co_await Seconds(half);
    // Read at half time and not at the start, since the car may have turned. The turn then fills
    // the second half while the carry goes on.
    Quaternion endRotation = GetRotationByYAxis(*door->EnterPoint);
    co_await TurnTo(GetObject(), endRotation, half);
    StandUpright(endRotation, door->EnterPoint->Position().y);
}

// Breaking in

RoutineOf<bool> CharacterInTransport::CarTheft(Ref<Object> targetPos, float theftTime) {
    constexpr float stepping = 0.5f, pause = 0.2f, givingUp = 0.5f; // s, s, of the stick
    auto& input = Services::Get<RawInput>();

    // The door point looks along the car; the thief turns to the door.
    Vector3 toDoor =
        targetPos->Right() *
        (Dot(targetPos->GetUp<Car>(Inactive::Include).GetPosition() - targetPos->Position(), targetPos->Right()) > 0 ? 1.f : -1.f);
    // The sign picks the side axis that points at the car: a car 1 m to the right of the door
    // point gives +1, one to the left -1.
    SlideTo({targetPos->Position(), LookRotation(Flat(toDoor))}, ShortSlide);
    Vector3 point = targetPos->Position() + toDoor * _carTheftForwardOffset;
    Undo work = WorkOnLock(point);
    MoveTo(GetObject(), point, stepping);
    LockRing ring;
    Undo gunAway = Services::Get<PlayerService>().DisableWeapon();
    Undo standStill([host = Ref(Host())] {
        host->Animator().SetRunValue(0, false);
        KillTweens(host->GetObject());
    });

    // A light touch does not end the work: a stick at 0.4 goes on, one at 0.6 gives up. Death ends
    // it too.
    bool isOpen = co_await ring.Fill(
        theftTime, [&](float) { return !IsDead() && !(input.TouchingMovement() && input.StickMovementSquare().Length() > givingUp); });
    ring.Hide();
    if (!isOpen) co_return false;
    // Has to come before the step back below, because it kills the character's tweens and would
    // end that move.
    standStill.Now();
    work.Now();
    gunAway.Now();
    MoveTo(GetObject(), targetPos->Position(), stepping);
    // Shorter than the 0.5 s step, so the caller goes on while the character is still moving.
    co_await Seconds(pause);
    co_return true;
}

} // namespace Vantor
