/*
 * Holds the placed parts of a home and its rooms and exposes them to HomePresenter and
 * HomeService. The views answer where a point lies and switch their looks, while the decisions and
 * flags stay with those two classes. Ids tie the parts together: a home is looked up by its id,
 * and a room by its id within that home.
 */
#pragma once

#include "platform/view/ParticleEffect.h"
#include "world/buildings/AreaChecker.h"
#include "world/buildings/DoorEntrance.h"
#include "world/sound/SoundConfig.h"
#include "world/streaming/SceneRootsProvider.h"

#include <string>
#include <vector>

namespace Vantor {

// One room of a home, with a broken and a built look.
class RoomView final : public Component {
public:
    const std::string& RoomId() const { return _roomId; }

    const std::vector<Ref<DoorEntrance>>& DoorEntrances() const { return _doorEntrances; } // they open once the room is built

    // Drives the roof: HomePresenter hides it when the player enters this area and shows it again
    // on leaving.
    bool IsInRoomPoint(Vector3 point) const { return _areaChecker->Contains(point); }

    void SetBuildState(bool isBuild);
    void SetActiveEnterFx(bool isActive);
    void SetRoofVisibility(bool isVisible);

    // A reference used without a null test belongs in Fields; _enterFx is the one that may be
    // absent and is tested before use.
    static void Describe(Describer<RoomView>& type) {
        type.Fields<&RoomView::_roomId, &RoomView::_roofBuildingParts, &RoomView::_brokenStateObjects, &RoomView::_buildStateObjects,
            &RoomView::_areaChecker, &RoomView::_doorEntrances>();
        type.Optional<&RoomView::_enterFx>();
    }

private:
    // HomePresenter takes the first match, so the id must be unique within a home.
    std::string _roomId;
    // The broken and built objects are switched in opposition, so an object in both lists would
    // end up in its built state.
    std::vector<Ref<Object>> _roofBuildingParts, _brokenStateObjects, _buildStateObjects;
    Ref<AreaChecker> _areaChecker;
    std::vector<Ref<DoorEntrance>> _doorEntrances;
    Ref<Object> _enterFx;
};

// A house of the player, driven by HomeService. The camera looks in from where its forward axis points.
class HomeView final : public Component, public ISceneRootHost {
public:
    const std::string& Id() const { return _id; }

    const std::vector<Ref<RoomView>>& RoomViews() const { return _roomViews; }

    // The minimap icon is placed here, and HomeService returns this position as the navigation
    // target.
    Object& EntranceNavigationPivot() const { return *_entranceNavigationPivot; }

    bool Contains(Vector3 point) const { return _areaChecker->Contains(point); }

    void SetBuild(bool isBuild, bool isActiveEnterFx);
    void SetActiveFx(bool isActive);

    void AddSceneRoots(std::vector<Object*>& buffer) override { buffer.push_back(&GetObject()); }

    static void Describe(Describer<HomeView>& type) {
        type.Fields<&HomeView::_id, &HomeView::_roomViews, &HomeView::_areaChecker, &HomeView::_entranceNavigationPivot,
            &HomeView::_particleSystems, &HomeView::_fxSound>();
    }

private:
    // Keys the maps in HomeService, so it must be unique among all homes.
    std::string _id;
    std::vector<Ref<RoomView>> _roomViews;
    // Covers the home as a whole. Crossing it switches the camera and weather, separately from the
    // rooms' own areas.
    Ref<AreaChecker> _areaChecker;
    Ref<Object> _entranceNavigationPivot;
    std::vector<Ref<ParticleEffect>> _particleSystems;
    SoundData _fxSound; // plays when the effects start
};

} // namespace Vantor
