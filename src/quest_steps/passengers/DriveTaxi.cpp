#include "activities/taxi/TaxiAssets.h"
#include "activities/taxi/TaxiPointsService.h"
#include "core/random/RandomExtensions.h"
#include "economy/collectables/CollectablesService.h"
#include "navigation/routes/RoadNavigationService.h"
#include "platform/data/Content.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/passengers/PassengerSitInCarCore.h"
#include "quest_steps/passengers/ReleaseQuestCar.h"
#include "quest_steps/travel/GoToPointByCarCore.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

namespace {

// A random point farther than `minDistance` from `origin`, or else the first one.
template <class Point> Point PickFartherThan(std::vector<Point> points, Vector3 Point::* position, Vector3 origin, float minDistance) {
    Point first = points.front();
    std::erase_if(points, [&](const Point& point) { return Distance(point.*position, origin) <= minDistance; });
    return points.empty() ? first : Next(GameRandom(), points);
}

// One taxi ride: take the taxi, pick up a passenger at a random point, drive to another one and get paid. Day work asks for any fare, so
// one that is driven for another task counts, too.
class DriveTaxi final : public Segment<DriveTaxiConfig>, public IQuestsViewHandler {
public:
    using Segment::Segment;

    void Start() override {
        if (_context.Kind == QuestKind::Local) _rides->FareDriven.Subscribe(*this, [this] { _isFareDriven = true; });
        _context.SetQuestText(GetQuestAnnouncerText()); // also after a failed ride
        Play(RideRoutine());
    }

    void Stop() override {
        StopRoutines();
        _rides->FareDriven.Unsubscribe(*this);
        _isFareDriven = false;
        if (_driveCore) _driveCore->Stop();
        if (_passengerCore) _passengerCore->Stop();
        _driveCore = nullptr;
        _passengerCore = nullptr;
        ReleaseQuestCar(_config.TransportId);
        _status = QuestStatus::Standby;
    }

    QuestStatus GetStatus() const override {
        if (_isFareDriven) return QuestStatus::Completed;
        if (_status == QuestStatus::Completed || _status == QuestStatus::Failed) return _status;
        return IsPlayerInsideCar(Taxi()) ? QuestStatus::Running : QuestStatus::Standby;
    }

    std::string_view GetQuestAnnouncerText() const override {
        if (!_passengerCore) return "TAKE THE TAXI";
        return _passengerCore->ResultStatus == QuestStatus::Completed ? "DROP THE PASSENGER OFF" : "PICK UP THE PASSENGER";
    }

private:
    Car* Taxi() const { return Services::Get<QuestTransportService>().TryGetTransport(_config.TransportId); }

    Routine RideRoutine() {
        constexpr float pause = 1.5f; // s before and after the fare
        _status = QuestStatus::Standby;
        for (;; co_await NextFrame()) { // retries until a district with taxi points is unlocked
            co_await _sitInQuestCar->WaitTillPlayerSitQuestCar(_config.TransportId, false, false);
            if (TryChooseRide()) break;
        }

        co_await TurnBayRoutine();
        _driveCore = Make<GoToPointByQuestCarCore>(_config.TransportId, _context.Layer, _context.Type, _bay.TransportTargetPosition,
            FromEuler(_bay.TransportTargetRotationEulerAngles), false);

        _status = QuestStatus::Running;
        _context.SetQuestText(GetQuestAnnouncerText());
        if (Taxi()) co_await _passengerCore->RunToQuestCar(Taxi());
        _context.SetQuestText(GetQuestAnnouncerText());
        if (_passengerCore->ResultStatus == QuestStatus::Completed) co_await _driveCore->GoToRoutine();
        if (_driveCore->ResultStatus != QuestStatus::Completed) {
            _status = QuestStatus::Failed;
            co_return;
        }

        Ref<Character> passenger = _passengerCore->Passenger();
        Vector3 lastPosition = Taxi()->GetPosition();
        _passengerCore->RunOutQuestCar();
        co_await Seconds(pause);
        PayFare(passenger ? passenger->Position() : lastPosition);
        co_await Seconds(pause);
        _status = QuestStatus::Completed;
        _rides->FareDriven.Raise();
    }

    bool TryChooseRide() {
        std::vector<TaxiPassengerPointSpecification> starts;
        std::vector<TaxiTargetPointSpecification> targets;
        _rides->GetUnlockedPassengerPointSpecifications(starts);
        _rides->GetUnlockedTargetPointSpecifications(targets);
        if (starts.empty() || targets.empty()) return false;

        auto start =
            PickFartherThan(starts, &TaxiPassengerPointSpecification::Position, Taxi()->GetPosition(), _config.MinDistanceToPassenger);
        _pickUp = start.Position;
        _bay = PickFartherThan(
            targets, &TaxiTargetPointSpecification::TransportTargetPosition, start.Position, _config.MinDistanceToTargetPoint);
        PassengerConfig passenger = _config.BasicConfig;
        passenger.PassengerPrefab = Next(GameRandom(), Content::Only<TaxiAssets>().PassengerPrefabs);
        passenger.PassengerSpawnPoint = start.Position;
        passenger.PassengerSpawnRotation = start.RotationEulerAngles;
        _passengerCore = Make<PassengerSitInCarCore>(passenger, _context.Layer, _context.Type, _config.TransportId);
        return true;
    }

    // Of the bays on the two sides of the street, takes the one that faces the way in which the taxi will arrive.
    Routine TurnBayRoutine() {
        constexpr float acrossStreet = 10; // m
        auto route = Make<RoadNavigationPathBuildResult>();
        co_await Services::Get<RoadNavigationService>().BuildPath(_pickUp, _bay.TransportTargetPosition, *route);
        const std::vector<Vector3>& road = route->RoadPoints;
        if (road.size() < 2) co_return;
        Vector3 arrival = road.back() - road[road.size() - 2], place = _bay.TransportTargetPosition;
        std::vector<TaxiTargetPointSpecification> bays;
        _rides->GetUnlockedTargetPointSpecifications(bays);
        for (const TaxiTargetPointSpecification& bay : bays)
            if (Distance(bay.TransportTargetPosition, place) < acrossStreet &&
                Dot(FromEuler(bay.TransportTargetRotationEulerAngles) * Vector3(0, 0, 1), arrival) > 0)
                _bay = bay;
    }

    static void PayFare(Vector3 position) {
        constexpr int fare = 100, notes = 7;
        constexpr float attractionDelay = 1; // s
        Services::Get<CollectablesService>().CreateAttractedReward(
            {.Reward = Reward::CreateWithResource(ResourceType::Dollar, fare), .Position = position, .BatchCount = notes}, attractionDelay);
    }

    Uses<TaxiPointsService> _rides;
    Own<SitInQuestCarStep> _sitInQuestCar = Make<SitInQuestCarStep>(_context.Layer, _context.Type);
    bool _isFareDriven = false; // by this step or another one
    Vector3 _pickUp;
    TaxiTargetPointSpecification _bay;
    Own<PassengerSitInCarCore> _passengerCore;
    Own<GoToPointByQuestCarCore> _driveCore;
};

} // namespace

void AddTaxiSteps() { AddSegments<DriveTaxi>(); }

} // namespace Vantor
