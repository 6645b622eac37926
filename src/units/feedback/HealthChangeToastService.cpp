/*
 * Turns a damage amount into a label that flies away from a world position for under a second.
 * Both public calls choose a prefab and meet in ShowToast, which fills a pooled label and starts
 * Fly as a routine. Fly fixes a random direction and height once, then asks one of the two Moment
 * functions for the offset and scale on each frame, and returns the label to the pool at the end.
 */
#include "units/feedback/HealthChangeToastService.h"

#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "platform/time/Ease.h"
#include "ui/root/UISystem.h"
#include "ui/tweening/UIAnimations.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

namespace {

struct Moment {
    float Side, Rise, Scale; // Side and Rise are shares of the full sideways distance and height
};

// A normal number flies in an arc and shrinks in the second half.
Moment MomentOf(float progress) {
    float half = progress * 2 - 1;
    // At progress 0.25, half is -0.5: a quarter of the way sideways, about 0.87 of the height,
    // full scale. At 0.75 the height is the same again and the scale is 0.875.
    if (half < 0) return {progress, Eased(Ease::OutCirc, half + 1), 1};
    return {progress, 1 - Eased(Ease::InCirc, half), 1 - Eased(Ease::InCubic, half)};
}

// A critical number pops up large, trembles at first, and vanishes quickly.
Moment CriticalMomentOf(float seconds) {
    // End must equal the flight time of a critical number in Fly, so that the scale reaches zero
    // as the flight ends.
    constexpr float Trembles = 0.3f, Grows = 0.405f, Shrinks = 0.81f, End = 0.96f;
    // The tremor fades in a straight line: its factor is 0.075 at the start, 0.0375 at 0.15 s and
    // zero from 0.3 s on.
    float tremor = 0.075f * (1 - std::min(1.0f, seconds / Trembles)) * static_cast<float>(GameRandom().Fraction());
    float scale = Lerp(0.3f, 1.2f, Eased(Ease::OutBack, std::min(1.0f, seconds / Grows)));
    // Starts from the 1.2 at which the growth ended, so there is no jump. At 0.885 s half the
    // shrinking time is over and the scale is 1.05.
    if (seconds > Shrinks) scale = 1.2f * (1 - Eased(Ease::InCubic, (seconds - Shrinks) / (End - Shrinks)));
    return {0.3f + tremor, 0.8f, scale};
}

} // namespace

void HealthChangeToastService::ShowDamage(Vector3 position, int damageAmount, bool isCritical) {
    ShowToast(UISystem::Get<UIHealthChangeToastPanel>().DamageToastPrefab(), position, damageAmount, isCritical);
}

void HealthChangeToastService::ShowFarmDamage(Vector3 position, int damageAmount, bool isCritical) {
    ShowToast(UISystem::Get<UIHealthChangeToastPanel>().FarmDamageToastPrefab(), position, damageAmount, isCritical);
}

void HealthChangeToastService::ShowToast(const Label& prefab, Vector3 point, int damageAmount, bool isCritical) {
    auto& panel = UISystem::Get<UIHealthChangeToastPanel>();
    Object& toast = _pool->Pop(prefab.GetObject(), panel.GetObject());
    auto& label = toast.Get<Label>();
    // The minus sign is added here, so callers pass a positive amount: 25 shows as "-25".
    label.SetText(Format("-{0}", damageAmount));
    label.SetColor(panel.ColorOf(isCritical));
    StartRoutine(Fly(toast, point, isCritical));
}

Routine HealthChangeToastService::Fly(Ref<Object> toast, Vector3 from, bool isCritical) {
    auto& panel = UISystem::Get<UIHealthChangeToastPanel>();
    auto& camera = Services::Get<MainCameraService>();
    Vector3 side = Normalize(Flat(camera.CameraTransform().Right())) * GameRandom().Between(1, 2);
    if (GameRandom().Fraction() <= 0.5) side = -side;
    float height = GameRandom().Between(1.5f, 2.5f);
    float seconds = isCritical ? 0.96f : 0.6f;
    auto show = [&](float progress) {
        Moment now = isCritical ? CriticalMomentOf(progress * seconds) : MomentOf(progress);
        Vector3 place = from + side * now.Side + WorldUp * (height * now.Rise);
        // The world place is projected anew on each call, so the number keeps to it while the
        // camera moves.
        toast->SetPosition(WorldToastUtility::CalculateToastPosition(camera.GameplayCamera(), Rectangle::Of(panel), place));
        toast->SetLocalScale(Vector3(now.Scale));
    };
    // Needed before the first wait, because a pooled label may still have the place and scale of
    // its last flight.
    show(0);
    co_await EachFrame(seconds, show);
    _pool->Push(*toast);
}

} // namespace Vantor
