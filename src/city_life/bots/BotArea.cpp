#include "city_life/bots/BotArea.h"

#include "core/random/RandomExtensions.h"
#include "platform/navigation/Navigation.h"
#include "platform/scene/Scenes.h"
#include "world/districts/DistrictService.h"

#include <algorithm>

namespace Vantor {

Vector3 BotArea::YieldRandomPoint(RandomSource& random) const {
    float u = NextFloat(random);
    return EvaluatePoint({u, 0, NextFloat(random)});
}

bool BotArea::Contains(Vector3 worldPoint) const {
    Vector3 local = GetObject().PointToLocal(worldPoint);
    return std::abs(local.x) <= 0.5f && std::abs(local.z) <= 0.5f;
}

BotAreaStorage::BotAreaStorage() {
    std::vector<BotArea*> areas;
    Scenes::FindAll(areas, Inactive::Skip);
    for (BotArea* area : areas) _areasByKind[size_t(area->Kind())].push_back(area);
}

std::vector<Ref<BotArea>> BotAreaStorage::GetOpenAreas(BotAreaKind kind, std::optional<int> quarter) const {
    const auto* districts = Services::TryGet<DistrictService>();
    std::vector<Ref<BotArea>> open;
    for (const Ref<BotArea>& area : GetAreas(kind))
        if ((!quarter || area->Quarter() == *quarter) && (!districts || !districts->IsPointWalledOff(area->GetObject().Position())))
            open.push_back(area);
    return open;
}

Vector3 BotAreaStorage::TakePlace(const BotArea& area, RandomSource& random, Undo& place) {
    constexpr float apart = 5; // m: their names are up to 3 m wide
    constexpr int tries = 12;
    place.Now();
    Vector3 best;
    float bestRoom = -1;
    for (int i = 0; i < tries && bestRoom < apart; ++i) {
        Vector3 point = area.YieldRandomPoint(random);
        point = Navigation::Nearest(point, INFINITY).value_or(point);
        float room = INFINITY;
        for (const auto& [id, taken] : _takenPlaces) room = std::min(room, Distance(taken, point));
        if (room > bestRoom) bestRoom = room, best = point;
    }
    int id = ++_lastPlace;
    _takenPlaces.Add(id, best);
    place = Undo([this, id] { _takenPlaces.Remove(id); });
    return best;
}

bool BotAreaStorage::IsInAnyArea(Vector3 worldPoint, BotAreaKind areaKind) const {
    return std::ranges::any_of(GetAreas(areaKind), [&](const Ref<BotArea>& area) { return area->Contains(worldPoint); });
}

} // namespace Vantor
