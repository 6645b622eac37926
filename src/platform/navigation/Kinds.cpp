/*
 * Registers the navigation components and tells how content sets their fields. Areas are given by
 * name and turned into numbers by their place in Ground::AreaNames, so that list must be filled
 * before such content is read.
 */
#include "platform/navigation/Kinds.h"

#include "platform/data/Describe.h"
#include "platform/navigation/Ground.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/navigation/NavSurface.h"

#include <algorithm>

namespace Vantor::Platform {

namespace {

struct AreaName { // how content files give an area
    uint8_t Number = 0;
};

void ReadValue(AreaName& area, const Node& node, Reading& reading) {
    const std::vector<std::string_view>& names = Ground::Get().AreaNames;
    auto found = std::ranges::find(names, node.Text);
    if (found == names.end()) return reading.Mistake(node, "there is no area of the ground named " + std::string(node.Text));
    // The place in the list is the number: the second name gets 1, which the bake takes as
    // NotWalkableArea.
    area.Number = static_cast<uint8_t>(found - names.begin());
}

} // namespace

void NavArea::Describe(Describer<NavArea>& type) {
    type.Setter("Area", +[](NavArea& ground, AreaName area) { ground.Area = area.Number; }).Field("Number", &NavArea::Area);
}

void NavAgent::Describe(Describer<NavAgent>& type) {
    type.Setter(
        "Areas", +[](NavAgent& agent, std::vector<AreaName> areas) {
            // The default mask has every bit set, so it is cleared first. Areas 0 and 2 then give
            // 1 + 4 = 5.
            agent.Areas = 0;
            for (AreaName area : areas) agent.Areas |= 1u << area.Number;
        });
    type.Fields<&NavAgent::Speed, &NavAgent::Acceleration, &NavAgent::TurnsBody, &NavAgent::Stopped>().Field("AreaMask", &NavAgent::Areas);
    type.View<&NavAgent::Velocity>().View<&NavAgent::RemainingDistance>();
}

void AddNavigationKinds() { AddKinds<Component, NavSurface, NavArea, NavObstacle, NavAgent>(); }

} // namespace Vantor::Platform
