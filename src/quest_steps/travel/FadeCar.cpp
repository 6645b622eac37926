/*
 * Closes a car to passengers at once, then waits and fades it out, and hands back an Undo that
 * restores its look but not its seats.
 */
#include "quest_steps/travel/FadeCar.h"

#include "cameras/buildings/CameraHiddenObject.h"
#include "core/utility/Fading.h"
#include "platform/view/Renderers.h"
#include "transport/service/TransportService.h"

#include <algorithm>

namespace Vantor {

static void SetShadesGround(const Car& car, bool shadesGround) {
    std::vector<GroundShade*> shades;
    car.GetObject().FindAllDown(shades, Inactive::Include);
    for (GroundShade* shade : shades) shade->SetEnabled(shadesGround);
}

RoutineOf<Undo> FadeCarAfter(float seconds, Ref<Car> car) {
    // For 2 s this waits 1.5 s and fades for 0.5 s; for 0.3 s the fade takes all of it.
    float fade = std::min(seconds, 0.5f);
    if (car) Services::Get<TransportService>().SetCarAvailableToSeat(*car, false);
    co_await Seconds(seconds - fade);
    // The car can vanish during the wait; the full time still passes.
    if (!car) {
        co_await Seconds(fade);
        co_return Undo();
    }
    // Made before the hiding starts, so stopping the routine midway also restores the car.
    Undo shows([car] {
        if (!car) return;
        StopFading(car->GetObject());
        SetSeen(car->GetObject(), Seen::Fully);
        SetShadesGround(*car, true);
    });
    SetSeen(car->GetObject(), Seen::Not); // else its shadow would stay to the end
    SetVisibility(car->GetObject(), 1);
    SetShadesGround(*car, false);
    co_await FadeTo(car->GetObject(), 0, fade);
    co_return shows;
}

} // namespace Vantor
