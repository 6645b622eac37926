#include "player/interactions/PlayerEnterInBuilding.h"

#include "cameras/rig/CameraMover.h"
#include "construction/heists/BuildingLockService.h"
#include "hud/overheads/UIOverheadSkillBlocker.h"
#include "platform/physics/Body.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"
#include "world/sound/SoundService.h"

namespace Vantor {

DoorEntrance* PlayerBuildingEnterLookUp::TryGetNearestEntrance(Vector3 player) {
    _buildingLockService->GetAvailableToUnlockEntrances(_entrances);
    DoorEntrance* nearest = nullptr;
    float least = INFINITY;
    for (DoorEntrance* entrance : _entrances) {
        if (!entrance->DoorCenter()) continue;
        Vector3 way = entrance->DoorCenter()->Position() - player;
        if (Dot(way, way) > std::min(least, entrance->SqrActivationDistance())) continue;
        least = Dot(way, way);
        nearest = entrance;
    }
    return nearest;
}

void PlayerEnterInBuilding::Update() {
    DoorEntrance* entrance = _enterLookUp.TryGetNearestEntrance(_player.Position());
    if (_blockerOverhead) return ShowBlocker(entrance);
    if (entrance && !_buildingLockService->IsPointInsideEnterArea(*entrance, _player.Position())) entrance = nullptr;
    UpdateEntranceArea(entrance);
    if (entrance && _hacking->IsRunRelevant()) OpenDoor(*entrance);
}

void PlayerEnterInBuilding::UpdateEntranceArea(DoorEntrance* entrance) {
    if (entrance == _prevEntrance.Get()) return;
    if (_prevEntrance && _prevEntrance->ShowAreaView()) _prevEntrance->ShowAreaView()->SetEntered(false);
    if (entrance && entrance->ShowAreaView()) entrance->ShowAreaView()->SetEntered(true);
    _prevEntrance = entrance;
}

void PlayerEnterInBuilding::OpenDoor(DoorEntrance& entrance) {
    if (!_opening.IsRunning() && _buildingLockService->CanUnlock(entrance)) _opening = StartRoutine(OpenDoorRoutine(entrance));
}

Routine PlayerEnterInBuilding::OpenDoorRoutine(Ref<DoorEntrance> entrance) {
    constexpr float endZoom = 0.9f, pause = 0.2f;
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    auto& camera = Services::Get<CameraMover>();
    Ref<UIHackOverhead> overhead = overheads.Add<UIHackOverhead>(_player.OverheadBubbleAnchor());
    overhead->SetProgress(0);
    overheads.Show(*overhead);
    _player.PhysicsBody()->SetKinematic(true);
    _player.Animator().SetHacking(true);
    Services::Get<SoundService>().PlayHackingLoop(_player.Position());
    Undo stopHacking([overhead, player = Ref(_player), parent = _player.GetObject().Parent()] {
        if (!player || !overhead) return;
        UISystem::Get<UIOverheadSystem>().Remove(*overhead);
        bool isCarried = player->GetObject().Parent() != parent; // by a seat or a ragdoll, which releases the body itself
        if (!isCarried) player->PhysicsBody()->SetKinematic(false);
        player->Animator().SetRunValue(0, true);
        player->Animator().SetHacking(false);
        Services::Get<SoundService>().StopHackingLoop();
        Services::Get<CameraMover>().SetZoomProgress(1);
    });

    float total = _buildingLockService->UnlockDoorTime();
    for (float left = total; left > 0; left -= Clock::Delta()) {
        if (!_hacking->IsRunRelevant() || !_buildingLockService->CanUnlock(*entrance)) co_return;
        float progress = 1 - left / total;
        _hacking->TurnPlayerTo(entrance->LockPoint().Position());
        overhead->SetProgress(progress);
        camera.SetZoomProgress(std::lerp(1.f, endZoom, progress));
        co_await NextFrame();
    }
    _buildingLockService->HideEntranceArea(*entrance);
    camera.SetZoomProgress(1);
    co_await overhead->Unlock();
    stopHacking.Now();
    co_await Seconds(pause);
    _buildingLockService->UnlockBuildingByEntrance(*entrance);
}

// While the skill is locked

void PlayerEnterInBuilding::Block() {
    if (!_blockerOverhead) _blockerOverhead = UISystem::Get<UIOverheadSystem>().Add<UIOverheadSkillBlocker>();
}

void PlayerEnterInBuilding::Unblock() {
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
