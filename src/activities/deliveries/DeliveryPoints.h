#pragma once

#include "navigation/zones/SuckZone.h"
#include "platform/navigation/NavObstacle.h"
#include "quests/business/BusinessSpotView.h"
#include "quests/world/QuestTransportSpawnPoint.h"
#include "world/buildings/AreaChecker.h"
#include "world/buildings/DoorEntrance.h"

// The scene components that deliveries and cargo runs use.
namespace Vantor {

// A garage that cars are brought to. TransportDeliveryService opens and closes its door.
class TransportDeliveryDestinationView final : public Component {
public:
    const std::string& Id() const { return _id; } // may be empty

    Object& TargetPoint() const { return *_targetPoint; }

    DoorEntrance& Entrance() const { return *_door; } // its lock point looks out of the garage

    NavObstacle& NavMeshObstacle() const { return *_navMeshObstacle; }

    Vector3 PlayerExitPosition() const { return _playerExitAnchor->Position(); }

    Quaternion PlayerExitRotation() const { return _playerExitAnchor->Rotation(); }

    bool IsInsideArea(Vector3 point) const { return _areaChecker->Contains(point); }

    static void Describe(Describer<TransportDeliveryDestinationView>& type) {
        using View = TransportDeliveryDestinationView;
        type.Fields<&View::_id, &View::_targetPoint, &View::_door, &View::_navMeshObstacle, &View::_playerExitAnchor,
            &View::_areaChecker>();
    }

private:
    std::string _id;
    Ref<Object> _targetPoint, _playerExitAnchor;
    Ref<DoorEntrance> _door;
    Ref<NavObstacle> _navMeshObstacle;
    Ref<AreaChecker> _areaChecker;
};

// Marks the quest car on or below its object as the start of a delivery.
class TransportDeliverySpawnPoint final : public Component {
public:
    const std::string& QuestTransportSpawnPointId() const {
        if (const auto* point = GetObject().FindDown<QuestTransportSpawnPoint>(Inactive::Include)) return point->Id();
        throw InvalidOperation("A delivery start has no quest car");
    }

    static void Describe(Describer<TransportDeliverySpawnPoint>&) {}
};

// Where cars are delivered to a business.
class TransportDeliveryBusinessSpot final : public Component {
public:
    Vantor::BusinessId BusinessId() const { return _view->BusinessId(); }

    Pose GetDeliveryTargetPlacement() const { return _deliveryTargetAnchor->GetPose(); }

    static void Describe(Describer<TransportDeliveryBusinessSpot>& type) {
        type.Fields<&TransportDeliveryBusinessSpot::_view, &TransportDeliveryBusinessSpot::_deliveryTargetAnchor>();
    }

private:
    Ref<BusinessSpotView> _view;
    Ref<Object> _deliveryTargetAnchor;
};

// The spawn point of a delivery car that is not a quest car. Not used in this city.
class DeliveryTransportSpawnPoint final : public ConfiguredTransportSpawnPoint {
public:
    const std::string& Id() const { return _id; } // may be empty

    static void Describe(Describer<DeliveryTransportSpawnPoint>& type) {
        type.Base<ConfiguredTransportSpawnPoint>().Fields<&DeliveryTransportSpawnPoint::_id>();
    }

private:
    std::string _id;
};

// Where the van of a cargo run stops, and where the cargo lies.
class CargoDeliverySourcePoint final : public Component {
public:
    Vector3 PilePosition() const { return _pilePoint->Position(); }

    Vector3 PileRotation() const { return ToEuler(_pilePoint->Rotation()); }

    static void Describe(Describer<CargoDeliverySourcePoint>& type) { type.Fields<&CargoDeliverySourcePoint::_pilePoint>(); }

private:
    Ref<Object> _pilePoint;
};

// A zone at which cargo is dropped off. Not used in this city.
class CargoDeliveryDestinationView final : public Component {
public:
    bool Shown = false;

    void Init() { _suckZone->Init(); }

    Vantor::SuckZone& SuckZone() const { return *_suckZone; }

    Vector3 Position() const { return _bubbleAnchor->Position(); }

    Object& OverheadWorldPivot() const { return *_bubbleAnchor; }

    Vector3 DropPosition() const { return _lootDropPivot->Position(); }

    int DistrictIndex() const { return _districtIndex; }

    static void Describe(Describer<CargoDeliveryDestinationView>& type) {
        using View = CargoDeliveryDestinationView;
        type.Fields<&View::_suckZone, &View::_bubbleAnchor, &View::_lootDropPivot, &View::_districtIndex>();
    }

private:
    Ref<Vantor::SuckZone> _suckZone;
    Ref<Object> _bubbleAnchor, _lootDropPivot;
    int _districtIndex = 0;
};

} // namespace Vantor
