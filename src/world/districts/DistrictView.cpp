#include "world/districts/DistrictView.h"

#include "core/services/Services.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "platform/data/Content.h"
#include "player/hub/Player.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "vehicles/body/Car.h"
#include "world/districts/DistrictConfigs.h"

namespace Vantor {

void DistrictView::Init(bool isLocked) {
    GetObject().FindAllDown(_wallViews, Inactive::Include);
    for (const Ref<WallView>& wall : _wallViews) {
        wall->Init(isLocked);
        wall->GetObject().FindAllDown(_wallColliders, Inactive::Include);
    }
    StopRoutines(); // of the last time that the district's part was shown
    if (isLocked && !_wallViews.empty()) StartRoutine(ExplainRoutine());
}

// Tells a player who runs against the wall why citizens and traffic pass it.
Routine DistrictView::ExplainRoutine() {
    constexpr float interval = 0.25f, pause = 20; // s
    std::string title = Content::Only<DistrictConfigs>().GetIdBinding(_districtId).Title;
    while (std::ranges::any_of(_wallViews, [](const Ref<WallView>& wall) { return wall->IsActiveSelf(); })) {
        co_await Seconds(interval);
        if (!IsPlayerAtWall()) continue;
        UISystem::Get<UIAnnouncerPanel>().ShowNotice("ONLY " + title + " PEOPLE MAY PASS HERE.\nYOUR TASKS WILL OPEN IT FOR YOU.");
        co_await Seconds(pause);
    }
}

bool DistrictView::IsPlayerAtWall() const {
    constexpr float halfWidth = 9, reachOnFoot = 0.9f, reachInCar = 3.2f; // m
    const auto* player = Services::TryGet<Player>();
    if (!player) return false;
    const Car* car = Services::Get<CharacterTransportService>().TryGetPlayerCar();
    Vector3 place = car ? car->GetPosition() : player->Position();
    return std::ranges::any_of(_wallViews, [&](const Ref<WallView>& wall) {
        Vector3 local = wall->GetObject().PointToLocal(place);
        return wall->IsActiveSelf() && std::abs(local.x) < halfWidth && std::abs(local.z) < (car ? reachInCar : reachOnFoot);
    });
}

void DistrictView::CompleteUnlock() {
    for (const Ref<WallView>& wall : _wallViews) wall->Deactivate();
}

std::vector<AreaChecker*> DistrictView::Areas() const {
    std::vector<AreaChecker*> areas;
    GetObject().FindAllDown(areas, Inactive::Include);
    return areas;
}

} // namespace Vantor
