/*
 * Takes a price out of the wallet in single units and shows them flying to a target. RunRoutine
 * spends a unit, reports its departure and starts its flight, and the landing reports back through
 * the delegate. Flights run on their own, so several can be in the air while the loop goes on.
 * ResourcesLockPresenter uses the static pacing and flight helpers without creating a taker.
 */
#include "economy/locks/ResourcesTaker.h"

#include "core/persistence/ResourceService.h"
#include "core/services/CoroutineHost.h"
#include "economy/collectables/CollectableItem.h"
#include "economy/collectables/CollectableRewardItemFactory.h"
#include "hud/feedback/ResourcesFlyHelper.h"
#include "units/character/Player.h"
#include <cmath>

namespace Vantor {

// The wait shrinks with the square root of the time, so the pace rises quickly at first. With the
// default minimum it is 0.2 s at the start, 0.105 s after 0.875 s (the root of a quarter is a
// half) and 0.01 s from 3.5 s on.
float ResourcesTaker::GetTimeToWait(float timer, float minInterval) {
    constexpr float maxInterval = 0.2f, timeToFullSpeed = 3.5f; // seconds
    return std::lerp(maxInterval, minInterval, std::min(1.0f, std::sqrt(timer / timeToFullSpeed)));
}

static Routine PaidUnitFlight(ResourceType type, Vector3 target, Ref<Owner> owner, Function<void(Vector3)> landed) {
    constexpr float flight = 0.75f; // seconds
    CollectableRewardRequest request{.Reward = Reward::CreateWithResource(type, 1),
        .Position = Services::Get<Player>().Position(),
        .ItemSpreadSpeed = 0,
        .ItemAngularSpeed = 0,
        .AreFxStopped = true,
        .IsMotionStopped = true};
    auto item = Services::Get<CollectableRewardItemFactory>().Create(request).at(0).Item;
    co_await ResourcesFlyHelper::FlyRoutine(item->GetObject(), ResourcesFlyData::CreateDefault(target, flight));
    // The item may have gone during the flight; the landing is reported all the same.
    if (item) item->Release();
    if (owner) landed(target);
}

void ResourcesTaker::FlyUnit(ResourceType type, Vector3 target, Owner& owner, Function<void(Vector3)> landed) {
    // Runs on the CoroutineHost and not on the owner, so stopping the owner's routine does not
    // leave a paid unit hanging in the air.
    Services::Get<CoroutineHost>().StartRoutine(PaidUnitFlight(type, target, owner, std::move(landed)));
}

void ResourcesTaker::Run() {
    // The handle stays set after the routine has ended by itself, so a new Run needs a Stop before
    // it.
    if (_runRoutine) throw InvalidOperation("The resources taker is already running");
    _runRoutine = StartRoutine(RunRoutine());
}

void ResourcesTaker::Stop() {
    if (_runRoutine) _runRoutine->Stop();
    _runRoutine.reset();
}

Routine ResourcesTaker::RunRoutine() {
    auto& wallet = Services::Get<ResourceService>();
    int remaining = _targetAmount - _lockDelegate.GetTakenAmount();
    _isGiven = remaining <= 0;
    // With nothing to pay no unit will land, so the lock is opened here.
    if (_isGiven) _isUnlocked = true;
    for (float timer = 0; !_isGiven;) {
        if (wallet.Get(_resourceType) < 1) {
            timer = 0;
            co_await NextFrame();
            continue;
        }
        wallet.Spend(_resourceType, 1);
        _lockDelegate.OnFlyStart(1);
        // Each flight keeps its own number, because `remaining` drops further before it lands.
        // With 3 to pay the flights carry 2, 1 and 0, and the one with 0 unlocks.
        FlyUnit(_resourceType, _lockDelegate.TakerTargetPoint(), *this, [this, left = --remaining](Vector3) {
            if (left < 1) _isUnlocked = true;
            _lockDelegate.OnFlyEnd(left);
        });
        _isGiven = remaining < 1;
        float wait = GetTimeToWait(timer);
        timer += wait;
        co_await Seconds(wait);
    }
}

} // namespace Vantor
