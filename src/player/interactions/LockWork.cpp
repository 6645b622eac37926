/*
 * Supplies the hand animation, the looping sound and the progress ring that lock interactions
 * share. WorkOnLock and LockRing both keep their cleanup in an Undo, so a routine that holds them
 * as locals is cleaned up however it ends. The expected order is Fill, then Open, then Remove or
 * Hide.
 */
#include "player/interactions/LockWork.h"

#include "core/services/Services.h"
#include "platform/time/Clock.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"
#include "world/sound/SoundService.h"

#include <algorithm>
#include <utility>

namespace Vantor {

Undo WorkOnLock(Vector3 place) {
    Services::Get<Player>().Animator().SetHacking(true);
    Services::Get<SoundService>().PlayHackingLoop(place);
    return Undo([] {
        Services::Get<Player>().Animator().SetHacking(false);
        Services::Get<SoundService>().StopHackingLoop();
    });
}

bool IsWorkingOnLock() {
    const auto* player = Services::TryGet<Player>();
    return player && player->Animator().IsHacking();
}

LockRing::LockRing(bool isShown) {
    if (!isShown) return;
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    _widget = overheads.Add<UIHackOverhead>(Services::Get<Player>().OverheadBubbleAnchor());
    _widget->SetProgress(0);
    overheads.Show(*_widget);
    // The lambda reads _widget when it runs, not now: after Hide has set it to null, there is
    // nothing left to remove.
    _shown = Undo([this] {
        if (_widget) UISystem::Get<UIOverheadSystem>().Remove(*_widget);
    });
}

void LockRing::Hide() { UISystem::Get<UIOverheadSystem>().HideAndRemove(*std::exchange(_widget, nullptr)); }

static RoutineOf<bool> FillRoutine(Ref<UIHackOverhead> ring, float seconds, Function<bool(float)> work) {
    for (float progress = 0; progress < 1; co_await NextFrame()) {
        // The clamp makes the last call get exactly 1. With 2 seconds and frames of 0.5 s, `work`
        // receives 0.25, 0.5, 0.75 and 1.
        progress = std::min(progress + Clock::Delta() / seconds, 1.0f);
        if (!work(progress)) co_return false;
        if (ring) ring->SetProgress(progress);
    }
    co_return true;
}

RoutineOf<bool> LockRing::Fill(float seconds, Function<bool(float)> work) const { return FillRoutine(_widget, seconds, std::move(work)); }

static Routine Pause() { co_await Seconds(0.2f); }

Routine LockRing::Open() const { return _widget ? _widget->Unlock() : Pause(); }

} // namespace Vantor
