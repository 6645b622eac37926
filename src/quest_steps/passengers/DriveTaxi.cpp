/*
 * Runs one taxi fare as a quest step. A single coroutine waits until the player sits in the taxi,
 * chooses a random pick-up and destination, lets one core board the passenger and another guide
 * the drive, then unloads the passenger and drops the money. Both cores are built once a ride has
 * been chosen, so they are null before that and again after a stop. Progress is kept in `_status`,
 * but until the ride has completed or failed the reported status depends on whether the player is
 * in the taxi.
 */
#include "activities/taxi/TaxiAssets.h"
#include "activities/taxi/TaxiPointsService.h"
#include "activities/travel/GoToPointByCarCore.h"
#include "core/random/RandomExtensions.h"
#include "economy/collectables/CollectablesService.h"
#include "platform/content/Content.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/passengers/PassengerSitInCarCore.h"
#include "quest_steps/passengers/ReleaseQuestCar.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

namespace {

// A random point farther than `minDistance` from `origin`, or else the first one.
template <class Point> Point PickFartherThan(std::vector<Point> points, Vector3 Point::* position, Vector3 origin, float minDistance) {
    // The first point is copied before the filter runs, because the filter may erase it. The list
    // must not be empty, since front() has nothing to return then.
    Point first = points.front();
    // A point exactly at the limit is dropped too. With a minimum of 50, points at 30, 50 and 80 m
    // leave only the one at 80. With a minimum of 100 none is left, and the first one is returned.
    std::erase_if(points, [&](const Point& point) { return Distance(point.*position, origin) <= minDistance; });
    return points.empty() ? first : Next(GameRandom(), points);
}

// One taxi ride: take the taxi, pick up a passenger at a random point, drive to another one and get paid.
class DriveTaxi final : public Segment<DriveTaxiConfig> {
public:
    using Segment::Segment;

    void Start() override { Play(RideRoutine()); }

    void Stop() override {
        // The ride is stopped before the cores it works with are stopped and dropped. Both may
        // still be null if no ride was chosen yet.
        StopRoutines();
        if (_driveCore) _driveCore->Stop();
        if (_passengerCore) _passengerCore->Stop();
        _driveCore = nullptr;
        _passengerCore = nullptr;
        ReleaseQuestCar(_config.TransportId);
        _status = QuestStatus::Standby;
    }

    QuestStatus GetStatus() const override {
        // A final result is kept even if the player leaves the taxi afterwards. Before that the
        // answer comes from the player's seat alone, so getting out in the middle of a ride turns
        // Running back into Standby.
        if (_status == QuestStatus::Completed || _status == QuestStatus::Failed) return _status;
        return IsPlayerInsideCar(Taxi()) ? QuestStatus::Running : QuestStatus::Standby;
    }

private:
    Car* Taxi() const { return Services::Get<QuestTransportService>().TryGetTransport(_config.TransportId); }

    Routine RideRoutine() {
        constexpr float pause = 1.5f; // s before and after the fare
        _status = QuestStatus::Standby;
        for (;; co_await NextFrame()) { // retries until a district with taxi points is unlocked
            // Awaited again on each retry, so a player who got out while no points were available
            // is waited for once more before a ride is chosen.
            co_await _sitInQuestCar->WaitTillPlayerSitQuestCar(_config.TransportId, false, false);
            if (TryChooseRide()) break;
        }

        _status = QuestStatus::Running;
        co_await _passengerCore->RunToQuestCar(Taxi());
        if (_passengerCore->ResultStatus == QuestStatus::Completed) co_await _driveCore->GoToRoutine();
        // One test covers both failures: if the pick-up fails the drive is skipped, and its core
        // has no Completed result to show.
        if (_driveCore->ResultStatus != QuestStatus::Completed) {
            _status = QuestStatus::Failed;
            co_return;
        }

        // Taken before the unloading starts, because the core forgets its passenger once that is
        // over. The taxi's position is stored as well, as the place for the money if the passenger
        // is gone after the pause.
        Ref<Character> passenger = _passengerCore->Passenger();
        Vector3 lastPosition = Taxi()->GetPosition();
        _passengerCore->RunOutQuestCar();
        co_await Seconds(pause);
        PayFare(passenger ? passenger->Position() : lastPosition);
        co_await Seconds(pause);
        // Set last, after both pauses, so the step completes about 3 s after the exit was ordered
        // and the reward already exists by then.
        _status = QuestStatus::Completed;
    }

    // Chooses both ends of the ride and builds the two cores for it. If either list is empty it
    // returns false before changing any member, so the caller can simply try again on a later
    // frame.
    bool TryChooseRide() {
        std::vector<TaxiPassengerPointSpecification> starts;
        std::vector<TaxiTargetPointSpecification> targets;
        auto& points = Services::Get<TaxiPointsService>();
        points.GetUnlockedPassengerPointSpecifications(starts);
        points.GetUnlockedTargetPointSpecifications(targets);
        if (starts.empty() || targets.empty()) return false;

        auto start =
            PickFartherThan(starts, &TaxiPassengerPointSpecification::Position, Taxi()->GetPosition(), _config.MinDistanceToPassenger);
        // The distance is measured from the chosen pick-up point and not from the taxi, so the
        // start has to be picked first.
        auto target = PickFartherThan(
            targets, &TaxiTargetPointSpecification::TransportTargetPosition, start.Position, _config.MinDistanceToTargetPoint);
        // A copy is filled in, so the shared settings such as health and delays come from the
        // config, while the template and the spawn pose belong to this ride alone.
        PassengerConfig passenger = _config.BasicConfig;
        passenger.PassengerPrefab = Next(GameRandom(), Content::Only<TaxiAssets>().PassengerPrefabs);
        passenger.PassengerSpawnPoint = start.Position;
        passenger.PassengerSpawnRotation = start.RotationEulerAngles;
        _passengerCore = Make<PassengerSitInCarCore>(passenger, _context.Layer, _context.Type, _config.TransportId);
        _driveCore = Make<GoToPointByQuestCarCore>(_config.TransportId, _context.Layer, _context.Type, target.TransportTargetPosition,
            FromEuler(target.TransportTargetRotationEulerAngles), false);
        return true;
    }

    static void PayFare(Vector3 position) {
        constexpr int fare = 100, notes = 7;
        constexpr float attractionDelay = 1; // s
        Services::Get<CollectablesService>().CreateAttractedReward(
            {.Reward = Reward::CreateWithResource(ResourceType::Dollar, fare), .Position = position, .BatchCount = notes}, attractionDelay);
    }

    Own<SitInQuestCarStep> _sitInQuestCar = Make<SitInQuestCarStep>(_context.Layer, _context.Type);
    // Both are null until TryChooseRide succeeds and after Stop. RideRoutine uses them without a
    // test because it gets past its first loop only when they exist.
    Own<PassengerSitInCarCore> _passengerCore;
    Own<GoToPointByQuestCarCore> _driveCore;
};

} // namespace

void AddTaxiSteps() { AddSegments<DriveTaxi>(); }

} // namespace Vantor
