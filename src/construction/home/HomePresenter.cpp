/*
 * Watches where the player stands in relation to one home and its rooms, and acts when an edge is
 * crossed. The flags from the previous Update decide this, so camera, weather and roofs are
 * switched once per crossing and not every frame. Build states come from outside through
 * SetRoomBuildState and decide which doors GetEntrances returns.
 */
#include "construction/home/HomePresenter.h"

#include "cameras/rig/CameraMover.h"
#include "cameras/weather/CameraFxService.h"

namespace Vantor {

HomePresenter::HomePresenter(HomeView& homeView) : _homeView(homeView) {
    // Rooms start as not built, so they offer no doors until SetRoomBuildState is called.
    for (const Ref<RoomView>& view : homeView.RoomViews()) _rooms.push_back({view});
}

void HomePresenter::Update(const Object& player) {
    bool isInside = _homeView->Contains(player.Position());
    if (std::exchange(_wasInside, isInside) != isInside) {
        auto& camera = Services::Get<CameraMover>();
        auto& weather = Services::Get<CameraFxService>();
        if (isInside) {
            // The half turn makes the camera face against the home's forward axis, looking in from
            // its front.
            camera.StartFixedRotationTargetFollow(player, _homeView->GetObject().Rotation() * AngleAxis(180, WorldUp));
            weather.StopAllFx();
        } else {
            camera.StartSelfControlledTargetFollow();
            weather.StartAllFx();
        }
    }
    for (Room& room : _rooms) {
        bool isInRoom = room.View->IsInRoomPoint(player.Position());
        if (std::exchange(room.PlayerWasInside, isInRoom) != isInRoom) room.View->SetRoofVisibility(!isInRoom);
    }
}

void HomePresenter::SetRoomBuildState(std::string_view roomId, bool isBuild, bool needShowEnterFx) {
    auto room = std::ranges::find_if(_rooms, [&](const Room& one) { return one.View->RoomId() == roomId; });
    if (room == _rooms.end()) return;
    room->IsBuild = isBuild;
    room->View->SetBuildState(isBuild);
    // The enter effect needs both flags, so a room that is not built never shows it.
    room->View->SetActiveEnterFx(needShowEnterFx && isBuild);
}

void HomePresenter::SetRoofState(bool isVisible) {
    // The room the player is in stays open even when roofs are shown. Update would not reopen it,
    // since it touches a roof only when the player enters or leaves.
    for (const Room& room : _rooms) room.View->SetRoofVisibility(isVisible && !room.PlayerWasInside);
}

std::vector<DoorEntrance*> HomePresenter::GetEntrances() const {
    std::vector<DoorEntrance*> entrances;
    for (const Room& room : _rooms) {
        if (!room.IsBuild) continue;
        for (const Ref<DoorEntrance>& entrance : room.View->DoorEntrances()) entrances.push_back(entrance.Get());
    }
    return entrances;
}

} // namespace Vantor
