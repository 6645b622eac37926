#pragma once

#include "construction/home/HomeView.h"

#include <vector>

namespace Vantor {

// Runs one unlocked home: fixes the camera while the player is inside, and lifts the roof of the room the
// player is in.
class HomePresenter {
public:
    explicit HomePresenter(HomeView& homeView);

    void Update(const Object& player);

    bool ContainPoint(Vector3 point) const { return _homeView->Contains(point); }

    bool IsPlayerInside() const { return _wasInside; }

    void SetRoomBuildState(std::string_view roomId, bool isBuild, bool needShowEnterFx); // an unknown room is ignored
    void SetRoofState(bool isVisible);
    std::vector<DoorEntrance*> GetEntrances() const; // of the built rooms

private:
    struct Room {
        Ref<RoomView> View;
        bool IsBuild = false, PlayerWasInside = false;
    };

    Ref<HomeView> _homeView;
    std::vector<Room> _rooms;
    bool _wasInside = false;
};

} // namespace Vantor
