#include "player/movement/ClimbStates.h"

#include "core/geometry/DDraw.h"
#include "core/geometry/VectorExtensions.h"
#include "hud/input/RawInput.h"
#include "platform/physics/Body.h"
#include "player/movement/PlayerMovement.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "world/rendering/CameraSceneSetup.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void ClimbState::Enter() {
    _gunAway = Movement.Gun().Block();
    View.SetColliderEnabled(false);
    View.Get<CharacterAnimatorEvents>()->SideStepTriggered.Subscribe(
        *this, [this] { Services::Get<SoundService>().PlaySideStepSound(View.Position()); });
}

void ClimbState::SlideTo(const Pose& place, float seconds) {
    PlayerBody.SetVelocity({});
    PlayerBody.SetSpin({});
    _place = place;
    _slideTime = seconds;
}

void ClimbState::EndWith(Event<>& end) {
    constexpr float longest = 4; // s
    _clipTime = longest;
    end.Subscribe(*this, [this] { Movement.ToRun(); });
}

// The slide runs per frame, like the clips. In physics steps it would stutter.
void ClimbState::Update(float delta) {
    if (IsSliding()) {
        Object& player = View.GetObject();
        float part = std::min(1.0f, delta / _slideTime);
        player.SetPose({Lerp(player.Position(), _place.Position, part), Slerp(player.Rotation(), _place.Rotation, part)});
        _slideTime -= delta;
    }
    if (_clipTime > 0 && (_clipTime -= delta) <= 0) Movement.ToRun();
}

void ClimbState::Exit() {
    View.SetColliderEnabled(true);
    Animator.SetRootMotionFlags(CharacterRootMotionFlags::None);
}

// Fences and boxes

void ClimbLowFenceState::Enter() {
    constexpr float thickest = 0.35f, farthest = 3, knees = 0.5f; // metres
    ClimbState::Enter();
    PlayerBody.SetVelocity({}); // the clip carries on at the pace of the run
    PlayerBody.SetSpin({}); // left over from brushing a wall, it would bend the vault into that wall
    View.GetObject().SetRotation(LookRotation(Flat(-_hit.Normal)));
    Vector3 behind = SetY(_hit.Point, PlayerBody.Position().y + knees) - _hit.Normal * thickest;
    std::optional<Hit> wall = DDraw::Raycast(behind, -_hit.Normal, farthest, Physics::Settings().Footing, Triggers::Skip);
    _room = thickest + (wall ? wall->Distance : farthest) - 2 * Movement.Config().CapsuleRadius;
    Animator.SetRootMotionFlags(CharacterRootMotionFlags::All);
    EndWith(View.Get<CharacterAnimatorEvents>()->ClimbLowFenceEnded);
    Animator.TriggerClimbLowFence();
}

// A vault that begins right at the fence reaches far behind it, and nothing collides with the player meanwhile.
void ClimbLowFenceState::Update(float delta) {
    Object& player = View.GetObject();
    float tooFar = Dot(_hit.Point - player.Position(), _hit.Normal) - _room;
    if (tooFar > 0) player.SetPosition(player.Position() + _hit.Normal * tooFar);
    ClimbState::Update(delta);
}

void ClimbObstacleState::Enter() {
    constexpr float away = 0.588f; // m from the wall, where the clips begin
    ClimbState::Enter();
    Vector3 place = _hit.Point + _hit.Normal * away;
    SlideTo({{place.x, PlayerBody.Position().y, place.z}, LookRotation(Flat(-_hit.Normal))}, _way.SlideTime);
    Animator.SetRunValue(0, false);
    (Animator.*_way.Trigger)();
    Animator.SetRootMotionFlagsSoon(CharacterRootMotionFlags::All);
    EndWith(View.Get<CharacterAnimatorEvents>()->*_way.Ended);
}

// Ladders

void ClimbLadderState::Enter() {
    constexpr float slideTime = 0.3f; // s
    ClimbState::Enter();
    Animator.SetClimbLadderEnabled(true);
    Animator.SetClimbLadderValue(0);
    if (_ladder->IsBottomEnter()) {
        Animator.TriggerClimbLadderStart();
        SlideTo(_ladder->EnterPointBottom().GetPose(), slideTime);
    } else {
        Animator.TriggerClimbLadderStartTopDown();
        Animator.SetRootMotionFlagsSoon(CharacterRootMotionFlags::All);
        View.Get<CharacterAnimatorEvents>()->ClimbLadderStartTopDownEnded.Subscribe(*this, [this] { _downSpeed = 1; });
        SlideTo(_ladder->EnterPointTop().GetPose(), slideTime);
    }
}

// The push that led onto the ladder goes on: up while it points to the wall, down until it is pulled back there. Any other goes up if it
// points to the wall, or up on the screen. Before a camera that looks out from the wall only the wall counts, or a player who climbs in
// short pushes would go up and down in turns.
float ClimbLadderState::ChooseWay() {
    constexpr float pastWall = 0.1f, pulledBack = 0.7f; // cosines of the angle between the push and the way to the wall
    if (Movement.LadderWay() == 0) { // the push is new or has turned
        const auto& input = Services::Get<RawInput>();
        Vector2 wall = Rotate(ToXZ(GetForward()), Services::Get<CameraSceneSetup>().RotationAngle()); // on the screen
        Vector2 push = Normalize(input.StickMovement());
        bool isUp = _ladder->IsBottomEnter();
        _isLedHere &= input.TouchingMovement() && (isUp ? Dot(push, wall) > pastWall : Dot(push, wall) < pulledBack);
        Vector2 upwards(wall.x, wall.y + 1 - std::abs(wall.y));
        Movement.SetLadderWay(!_isLedHere ? Dot(push, upwards) : isUp ? 1 : -1);
    }
    return Movement.LadderWay();
}

void ClimbLadderState::FixedUpdate(float delta) {
    constexpr float foot = 0.01f, top = 0.99f; // shares of the ladder's height
    constexpr float gain = 4; // gain in descent speed per second
    if (_isLeaving || (IsSliding() && !_ladder->IsBottomEnter())) return;
    float place = _ladder->InverseLerp(PlayerBody.Position().y), way = ChooseWay();
    if (!Services::Get<RawInput>().TouchingMovement()) {
        Rest();
    } else if (way > 0) {
        if (place >= top) return LeaveAtTop();
        _downSpeed = 1;
        Animator.SetClimbLadderValue(1);
        Animator.SetClimbLadderUpSpeed(1);
    } else if (way < 0) {
        if (place < foot) return Movement.ToRun();
        _downSpeed += gain * delta;
        _goDown = true;
        Animator.SetClimbLadderValue(-1);
        Animator.SetClimbLadderUpSpeed(1);
    }
    Animator.SetClimbLadderDownSpeed(_downSpeed);
}

void ClimbLadderState::Rest() {
    _downSpeed = 1;
    Animator.SetClimbLadderValue(0);
    if (std::exchange(_goDown, false)) Animator.SetClimbLadderUpSpeed(0);
}

void ClimbLadderState::LeaveAtTop() {
    _isLeaving = true;
    Animator.SetClimbLadderValue(0);
    Animator.TriggerClimbLadderEnd();
    EndWith(View.Get<CharacterAnimatorEvents>()->ClimbLadderTopEnded);
}

void ClimbLadderState::Exit() {
    Animator.SetClimbLadderEnabled(false);
    Animator.SetClimbLadderValue(0);
    ClimbState::Exit();
}

} // namespace Vantor
