/*
 * Finds the nearest unlockable entrance, marks its area as entered and runs the routine that hacks
 * the door and unlocks the building. While a blocker overhead exists, Update only places that at
 * the entrance and opens nothing. The routine keeps its cleanup in Undo objects, so the player and
 * the camera are also restored when the hack is given up.
 */
#include "player/interactions/PlayerEnterInBuilding.h"

#include "cameras/rig/CameraMover.h"
#include "construction/heists/BuildingLockService.h"
#include "hud/overheads/UIOverheadSkillBlocker.h"
#include "platform/physics/Body.h"
#include "player/interactions/LockWork.h"
#include "player/interactions/PlayerHackingPresenter.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"

namespace Vantor {

DoorEntrance* PlayerBuildingEnterLookUp::TryGetNearestEntrance(Vector3 player) {
    _buildingLockService->GetAvailableToUnlockEntrances(_entrances);
    DoorEntrance* nearest = nullptr;
    float least = INFINITY;
    for (DoorEntrance* entrance : _entrances) {
        if (!entrance->DoorCenter()) continue;
        Vector3 way = entrance->DoorCenter()->Position() - player;
        // Squared distances save the root. A candidate must be within its own activation distance
        // and no farther than the best so far: after a door at 2 m, least is 4, and one at 1.5 m
        // replaces it with 2.25.
        if (Dot(way, way) > std::min(least, entrance->SqrActivationDistance())) continue;
        least = Dot(way, way);
        nearest = entrance;
    }
    return nearest;
}

void PlayerEnterInBuilding::Update() {
    DoorEntrance* entrance = _enterLookUp.TryGetNearestEntrance(_player.Position());
    if (_blockerOverhead) return ShowBlocker(entrance);
    // The lookup goes by the distance to the door's centre, so an entrance it finds can still be
    // dropped here. The blocker is shown before this test and needs only the lookup.
    if (entrance && !_buildingLockService->IsPointInsideEnterArea(*entrance, _player.Position())) entrance = nullptr;
    UpdateEntranceArea(entrance);
    if (entrance && PlayerHackingPresenter::IsRunRelevant()) OpenDoor(*entrance);
}

void PlayerEnterInBuilding::UpdateEntranceArea(DoorEntrance* entrance) {
    // SetEntered is called only when the entrance changes, not in each frame.
    if (entrance == _prevEntrance.Get()) return;
    if (_prevEntrance && _prevEntrance->ShowAreaView()) _prevEntrance->ShowAreaView()->SetEntered(false);
    if (entrance && entrance->ShowAreaView()) entrance->ShowAreaView()->SetEntered(true);
    _prevEntrance = entrance;
}

void PlayerEnterInBuilding::OpenDoor(DoorEntrance& entrance) {
    // Update comes here in each frame while the player stands at the door, so a running routine
    // must not be started again.
    if (!_opening.IsRunning() && _buildingLockService->CanUnlock(entrance)) _opening = StartRoutine(OpenDoorRoutine(entrance));
}

Routine PlayerEnterInBuilding::OpenDoorRoutine(Ref<DoorEntrance> entrance) {
    constexpr float endZoom = 0.9f, pause = 0.2f;
    auto& camera = Services::Get<CameraMover>();
    LockRing ring;
    Undo work = WorkOnLock(_player.Position());
    _player.PhysicsBody()->SetKinematic(true);
    // The parent is remembered from the start of the hack, to notice later whether something else
    // has taken over the player.
    Undo release([&camera, player = Ref(_player), parent = _player.GetObject().Parent()] {
        bool isCarried = player->GetObject().Parent() != parent; // by a seat or a ragdoll, which releases the body itself
        if (!isCarried) player->PhysicsBody()->SetKinematic(false);
        player->Animator().SetRunValue(0, true);
        camera.SetZoomProgress(1);
    });

    bool isUnlocked = co_await ring.Fill(_buildingLockService->UnlockDoorTime(), [&](float progress) {
        // Tested in each frame: moving the stick, dying or losing the right to unlock this door
        // ends the hack before anything is unlocked.
        if (!PlayerHackingPresenter::IsRunRelevant() || !_buildingLockService->CanUnlock(*entrance)) return false;
        PlayerHackingPresenter::TurnPlayerTo(entrance->LockPoint().Position());
        // The zoom goes from 1 through 0.95 at half progress to 0.9.
        camera.SetZoomProgress(std::lerp(1.f, endZoom, progress));
        return true;
    });
    if (!isUnlocked) co_return;
    _buildingLockService->HideEntranceArea(*entrance);
    camera.SetZoomProgress(1);
    co_await ring.Open();
    // On success the cleanup runs here by hand, so that the player is released before the pause
    // and not only when the routine ends.
    ring.Remove();
    work.Now();
    release.Now();
    co_await Seconds(pause);
    _buildingLockService->UnlockBuildingByEntrance(*entrance);
}

// While the skill is locked

void PlayerEnterInBuilding::Block() {
    if (!_blockerOverhead) _blockerOverhead = UISystem::Get<UIOverheadSystem>().Add<UIOverheadSkillBlocker>();
}

void PlayerEnterInBuilding::Unblock() {
    // Clearing the reference also sends Update back to its normal path and lets Block add a new
    // overhead later.
    if (_blockerOverhead) UISystem::Get<UIOverheadSystem>().HideAndRemove(*std::exchange(_blockerOverhead, nullptr));
}

void PlayerEnterInBuilding::ShowBlocker(DoorEntrance* entrance) {
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    if (!entrance) return overheads.Hide(*_blockerOverhead);
    overheads.SetPivot(*_blockerOverhead, entrance->LockPoint());
    _blockerOverhead->SetShowTarget(entrance->LockPoint());
    overheads.ShowWithAutoHide(*_blockerOverhead);
}

} // namespace Vantor
