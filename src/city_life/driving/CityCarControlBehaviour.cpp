/*
 * Decides when a citizen's car leaves its lane to pass an obstacle, and at what speed it moves
 * meanwhile. Update advances the timers for honking, anger and reversing, TrySwitchState turns
 * them into a change between the lane state and the bypass state, and TryModifyTargets overrides
 * the speed that the current state asked for. The three share the bypass phase with its remaining
 * time, and the prohibited flag kept by the transport service. A negative speed means driving
 * backwards.
 */
#include "city_life/driving/CityCarControlBehaviour.h"

#include "city_life/driving/TrafficLightService.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "platform/navigation/NavAgent.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

MoveBySplineState::MoveBySplineState(const LineCarControlTargetsConfig& config, Car& car)
    : _carControlTargetsProvider(config, Services::Get<TransportService>().TryGetSplineTracker(car)), _car(car) {}

CarControlTargets MoveBySplineState::GetTargets(float) {
    // The tracker was looked up once, in the constructor, and may be null; the provider must not
    // calculate without it.
    if (_carControlTargetsProvider.HasTracker()) return _carControlTargetsProvider.CalculateControlTargets(_car->GetPosition());
    return {ToXZ(_car->Forward()), Flat(_car->Velocity()).Length()};
}

CityCarControlBehaviour::CityCarControlBehaviour(const CityCarControlConfig& config, Car& car, const CarObstacleCaster& carObstacleCaster)
    : _config(config),
      _car(car),
      _driveThroughObstacleState(config.DriveThroughObstacleConfig, config.LineCarControlTargetsConfig, car),
      _moveBySplineState(config.LineCarControlTargetsConfig, car),
      _carObstacleCaster(carObstacleCaster) {}

// The prohibited flag is the one left by the last TryModifyTargets. It keeps drivers at a red
// light from honking or growing angry.
bool CityCarControlBehaviour::IsHeldUp() const { return Flat(_car->Velocity()).Length() < 1 && !_transportService->IsProhibited(*_car); }

void CityCarControlBehaviour::Update(const ICarNpcState& state, float elapsed) {
    constexpr float honkWaitTime = 1, honkChance = 0.33f;
    if (&state == &_moveBySplineState) {
        bool isHeldUp = IsHeldUp();
        _honkTimer = isHeldUp ? _honkTimer + elapsed : 0;
        if (_honkTimer > honkWaitTime) {
            _honkTimer = 0;
            if (RandomChoose(honkChance)) _transportService->Honk(*_car);
        }
        // Anger drains as fast as it fills: 3 s of standing followed by 2 s of free driving leave
        // 1 s.
        _driveThroughObstacleState.ChangeAngerTimer(isHeldUp ? elapsed : -elapsed);
    }
    // Each sighting of the wall restarts the full duration. Once the car rolls backwards the cast
    // returns false, and the time runs down.
    _reverseMotionTimeRemaining = _carObstacleCaster.CastForwardWall() ? _config.FrontWallReverseMotionDuration
                                                                       : std::max(_reverseMotionTimeRemaining - elapsed, 0.0f);
    // While the other car stays within CarMinDistance this restarts the phase, so ReverseTime
    // counts from the moment the gap is wide enough. A retreat is left alone, or it would turn
    // into a new bypass attempt.
    if (_bypass != Bypass::Retreat && _carObstacleCaster.CastCloseCarInFront())
        Begin(Bypass::BackUp, _config.DriveThroughObstacleConfig.ReverseTime);
}

ICarNpcState* CityCarControlBehaviour::TrySwitchState(const ICarNpcState& state) {
    constexpr float lettingPass = 1; // s
    if (&state != &_moveBySplineState) {
        if (_bypass == Bypass::Retreat) {
            // FindBypassSpeed also sets this time to 0 when the way back is blocked, which ends
            // the retreat early.
            if (_bypassTime > 0) return nullptr;
            Begin(Bypass::Drive);
        } else if (!_driveThroughObstacleState.IsFinished() && _reverseMotionTimeRemaining <= 0) {
            return nullptr;
        }
        return &_moveBySplineState;
    }
    if (!IsHeldUp() || _isSkippingCharacter || !_driveThroughObstacleState.IsAngry()) return nullptr;
    // Plan must come before the traffic check, which reads the path it has chosen. Even without a
    // way it leaves a fallback point, so the path is not empty.
    bool hasWay = _driveThroughObstacleState.Plan();
    if (_driveThroughObstacleState.HasOncomingTraffic()) {
        // One second of anger is taken off, so a driver who is still held up plans again about a
        // second later, perhaps on the other side.
        _driveThroughObstacleState.ChangeAngerTimer(-lettingPass);
        return nullptr;
    }
    if (!hasWay) RetreatFromOtherLane();
    return &_driveThroughObstacleState;
}

void CityCarControlBehaviour::Begin(Bypass phase, float seconds) {
    _bypass = phase;
    _bypassTime = seconds;
}

// Two drivers may meet nose to nose beside an obstacle. The one who has left the lane backs off, and returns to it behind the obstacle.
void CityCarControlBehaviour::RetreatFromOtherLane() {
    constexpr float retreat = 1.8f; // s
    if (_driveThroughObstacleState.HasLeftLane()) Begin(Bypass::Retreat, retreat);
}

bool CityCarControlBehaviour::TryModifyTargets(CarControlTargets& targets, const ICarNpcState& state, float deltaTime) {
    // The flag is cleared on every call and set again by Wait if the reason still holds; otherwise
    // a driver would count as waiting after the light has changed.
    _transportService->SetProhibited(*_car, false);
    if (&state == &_driveThroughObstacleState) {
        targets.Speed = FindBypassSpeed(targets.Speed, deltaTime);
        return true;
    }
    std::optional<float> limit = FindSpeedLimit();
    if (limit) targets.Speed = *limit;
    return limit.has_value();
}

float CityCarControlBehaviour::FindBypassSpeed(float speed, float deltaTime) {
    switch (_bypass) {
    case Bypass::BackUp:
        // A person behind ends the backing up at once, and the driver goes on to let others pass
        // from where the car stands.
        _bypassTime = IsSomebodyBehind() ? 0 : _bypassTime - deltaTime;
        if (_bypassTime > 0) return -speed;
        Begin(Bypass::LetPass);
        return 0;
    case Bypass::Retreat: {
        bool isFree = !IsSomebodyBehind() && _driveThroughObstacleState.HasRoomBehind();
        // Zero time lets TrySwitchState take the car back to its lane; until then it stands still.
        _bypassTime = isFree ? _bypassTime - deltaTime : 0;
        return isFree ? -speed : 0;
    }
    case Bypass::LetPass:
        if (_driveThroughObstacleState.HasOncomingTraffic()) return 0;
        Begin(Bypass::Drive);
        if (!_driveThroughObstacleState.Plan()) RetreatFromOtherLane(); // the old way would now cut the corner
        return 0;
    case Bypass::Drive: break;
    }
    std::optional<float> stopDistance = TrySkipCharacter(false);
    // The curve can only lower the speed here, whereas on the lane its value replaces the target.
    return stopDistance ? std::min(speed, _config.SkipCharactersSlowDownCurve.At(*stopDistance)) : speed;
}

std::optional<float> CityCarControlBehaviour::FindSpeedLimit() {
    // The order is the priority: backing off a wall comes before people, people before cars, and
    // cars before traffic lights.
    if (_reverseMotionTimeRemaining > 0) return -_config.ReverseSpeed;
    std::optional<float> stopDistance = TrySkipCharacter(true);
    _isSkippingCharacter = stopDistance.has_value();
    if (stopDistance) return _config.SkipCharactersSlowDownCurve.At(*stopDistance);
    if (_carObstacleCaster.HasCharacterInForward(false)) return 0;
    if (auto hit = _carObstacleCaster.TryGetCloseCar()) {
        // Waiting spreads back through a queue: the car behind one that waits at a red light waits
        // too, and does not try to pass it. Behind a car that stands for another reason the flag
        // stays clear, so anger can build up.
        if (_transportService->IsValid(hit->Car) && _transportService->IsProhibited(*hit->Car)) Wait();
        return hit->Speed;
    }
    if (!Services::Get<TrafficLightService>().IsProhibited(_car->GetPosition(), _car->Forward())) return std::nullopt;
    Wait();
    return 0;
}

void CityCarControlBehaviour::Wait() {
    _transportService->SetProhibited(*_car, true);
    _transportService->SetSoftStop(*_car, true);
}

std::optional<float> CityCarControlBehaviour::TrySkipCharacter(bool waitsForWalkers) const {
    Vector3 position = _car->GetPosition(), forward = _car->Forward(), apex = position - forward * _config.CarAngleCenterBackOffset;
    // A stop distance beyond the range stands for nobody found; the last line turns it into an
    // empty result.
    float range = _config.SkipCharactersSlowDownCurve.EndTime(), stopDistance = range + 1;
    static std::vector<Character*> characters;
    Services::Get<CharacterUnitService>().GetAllCharactersInRange(position, range, characters);
    for (const Character* character : characters) {
        if (!character->PhysicsBody() || Services::Get<CharacterTransportService>().HasTransport(*character)) continue;
        Vector3 place = character->GetObject().Position(); // the feet: at close range the hips lie above the narrow cone
        if (Angle(forward, place - apex) > _config.AngleToDetectCitizen) continue;
        // Anyone in the box right ahead settles the matter, whether they stand or walk. Outside it
        // only walking agents other than the player count.
        if (IsPositionInFront(place)) return Distance(place, position);

        const NavAgent* agent = character->Agent();
        if (!agent || !agent->IsEnabled() || agent->Speed <= 0 || dynamic_cast<const Player*>(character)) continue;
        stopDistance = std::min(stopDistance, Distance(place, position));
        if (!waitsForWalkers) continue;
        // Both headings are flat, so this comes out near zero on level ground: a car waits for anyone who walks across its cone.
        Vector3 normal = Cross(Flat(forward), Flat(character->GetObject().Forward()));
        // Parallel headings give a zero normal, which must not be divided by; then the plain
        // distance stands.
        if (normal != Vector3())
            stopDistance = std::min(stopDistance, std::abs(Dot(normal, position - place)) / Dot(normal, normal) * Flat(forward).Length());
    }
    return stopDistance <= range ? std::optional(stopDistance) : std::nullopt;
}

bool CityCarControlBehaviour::IsPositionInFront(Vector3 position) const {
    float width = _car->CollisionShape().Size.x + _config.CarAdditionalWidth;
    return InRectXZ(position - _car->GetPosition(), _config.CarSafeAreaInFront, width, Normalize(Flat(_car->Forward())));
}

bool CityCarControlBehaviour::IsSomebodyBehind() const {
    constexpr float room = 2, berth = 0.5f; // m behind the car, and on either side; with more, those who walk by would hold it up
    Vector3 position = _car->GetPosition(), back = -Normalize(Flat(_car->Forward()));
    Vector2 size = _car->CollisionShape().Size;
    // The box is measured from the car's middle. For a car of 4 by 1.8 m it is 4 m long and 2.8 m
    // wide; its far corners lie 4.24 m away, within the search radius of 4.5 m.
    float length = size.y / 2 + room, width = size.x + 2 * berth;
    static std::vector<Character*> characters;
    Services::Get<CharacterUnitService>().GetAllCharactersInRange(position, length + berth, characters);
    return std::ranges::any_of(characters, [&](const Character* character) {
        return character->PhysicsBody() && !Services::Get<CharacterTransportService>().HasTransport(*character) &&
               InRectXZ(character->GetObject().Position() - position, length, width, back);
    });
}

} // namespace Vantor
