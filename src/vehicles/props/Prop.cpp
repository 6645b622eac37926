/*
 * Takes a prop through an endless routine: spawn intact, wait for a break, let the pieces lie,
 * sink and hide them, then start again. The routine and the frame tests talk through flags: the
 * routine sets _canBreak, OnFrame or Break sets _isBroken, and the routine polls it. Init must run
 * before the first SetAlive, because it records the place and builds the two physics handles that
 * the cycle works on.
 */
#include "vehicles/props/Prop.h"

#include "platform/base/Random.h"
#include "platform/time/Clock.h"
#include "vehicles/props/PhysicsEventsTransmitter.h"
#include "world/culling/UpdatesCullingService.h"

namespace Vantor {

void Prop::Init() {
    _place = GetObject().Position();
    _whole = PhysicObject(Whole());
    _pieces = PhysicObject(Pieces());
    SetActive(false);
}

void Prop::SetAlive(bool isAlive) {
    // The cycle never ends by itself, so a running routine means alive. A repeated call with the
    // same value does not restart the prop.
    if (isAlive == _lifeCycle.IsRunning()) return;
    // This can cut the cycle at any of its waits. Spawn resets flags, poses and visibility, so the
    // next start needs nothing from the old one.
    _lifeCycle.Stop();
    SetActive(isAlive);
    if (isAlive) _lifeCycle = _life.StartRoutine(LifeCycle());
}

Routine Prop::LifeCycle() {
    for (;;) {
        Spawn();
        co_await Seconds(_unbreakableDelay);

        _whole.StoreStartState();
        _canBreak = true;
        bool hasPhysics = IsPlayerWithin(_physicsCalculationDistance);
        SetPhysicsActive(hasPhysics);
        co_await Frames(GameRandom().Below(10)); // spreads the props' tests over frames
        while (!_isBroken) {
            // Physics is switched only when the player crosses the limit, not on every pass.
            if (hasPhysics != IsPlayerWithin(_physicsCalculationDistance)) SetPhysicsActive(hasPhysics = !hasPhysics);
            // With the default distances, a prop 20 m away has no physics but is looked at every 5
            // frames; at 40 m it is disabled and the range is checked every 30 frames.
            bool isTested = hasPhysics || IsPlayerWithin(_minSpawnDistanceToPlayer);
            SetEnabled(isTested);
            co_await Frames(isTested ? 5 : 30);
        }

        SetObstacleActive(false);
        // Comes before the physics calls, since Show may move the pieces to where the intact prop
        // stands.
        Show(false, true);
        _pieces.EnableColliders(true);
        _pieces.ActivateRigidBodies();
        Broken.Raise();
        // With the default times the pieces vanish 5 + 19 + 5 = 29 s after this point, and the
        // prop returns 15 s later at the earliest.
        co_await Seconds(_interactiveTime);
        _pieces.Disable();
        co_await Seconds(_stayTime);
        _pieces.ActivateRigidBodies(); // without colliders they sink into the ground
        co_await Seconds(_timeToDestroy);
        Show(false, false);
        co_await Seconds(_respawnDelay);
        co_await Until([this] { return !IsPlayerWithin(_minSpawnDistanceToPlayer); });
    }
}

// The pieces are handled before the whole. In PropSimple both are the same object, so a later
// _pieces.Disable() would undo the activation of the intact prop.
void Prop::Spawn() {
    _canBreak = _isBroken = _isPreBreak = false;
    ResetPieces();
    _pieces.Disable();
    _whole.ResetToSpawnState();
    if (!_isBreaksDownByCar) _whole.ActivateRigidBodies();
    SetObstacleActive(true);
    Show(true, false);
}

void Prop::SetPhysicsActive(bool isActive) {
    if (!isActive) return _whole.Disable();
    _whole.EnableColliders(true);
    // A prop that only cars can move gets its colliders here, but its rigid bodies wait for
    // PreBreak.
    if (!_isBreaksDownByCar) _whole.ActivateRigidBodies();
}

void Prop::SetObstacleActive(bool isActive) {
    if (_navMeshObstacle) _navMeshObstacle->SetEnabled(isActive);
}

void Prop::PreBreak() {
    _isPreBreak = true;
    if (_isBreaksDownByCar) _whole.ActivateRigidBodies();
}

void Prop::OnFrame() {
    if (!_canBreak || _isBroken || Clock::Frame() % FramesPerTest() != 0) return;
    // A prop for cars is not tested until PreBreak has announced one. The return above also keeps
    // this assignment from clearing a break set by Break.
    if (!_isBreaksDownByCar || _isPreBreak) _isBroken = HasBroken();
}

// Either of the two measures is enough, and a value equal to its limit does not count as broken.
bool Prop::HasBroken() const {
    if (_checkByVelocities) return _whole.GetAverageAngleSpeed() > _angularVelocityError || _whole.GetAverageVelocity() > _velocityError;
    return _whole.GetAverageAngle() > _angleError || _whole.GetAverageOffset() > _offsetError;
}

// Measured from the recorded place, so a prop that has been pushed away still follows the range of
// its spawn point.
bool Prop::IsPlayerWithin(float distance) const { return Services::Get<UpdatesCullingService>().IsInPlayerRange(_place, distance); }

// The kinds of props

void PropSimple::Show(bool isWhole, bool isBroken) {
    // One object serves both states, so it is hidden only when neither is shown.
    _brokenObject->SetActive(isWhole || isBroken);
    if (_onSpawnObject) _onSpawnObject->SetActive(isWhole);
    if (_onBrokenObject) _onBrokenObject->SetActive(isBroken);
}

void PropBreakable::Init() {
    Prop::Init();
    // Kept because Show may move the pieces, and ResetPieces has to bring them back.
    _brokenPose = _broken->GetPose();
    if (auto contacts = ContactsOf(GetObject())) contacts->Began.Subscribe(*this, [this] { Break(); });
}

// The pieces' spawn poses are poses in the world: their parent must be back in its place first.
void PropBreakable::ResetPieces() {
    _broken->SetPose(_brokenPose);
    Prop::ResetPieces();
}

void PropBreakable::Show(bool isWhole, bool isBroken) {
    if (isBroken && _isAlignBrokenToClean) _broken->SetPose(_clean->GetPose());
    _clean->SetActive(isWhole);
    _broken->SetActive(isBroken);
}

} // namespace Vantor
