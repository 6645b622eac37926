/*
 * Swaps an offer's overhead for an offline notice and back as the connection changes. The first
 * ShowWithAutoHide picks one of the two and starts a watcher, which checks once a second and
 * exchanges them when the answer has changed. Hide and HideAndRemove stop the watcher; otherwise
 * it could bring an overhead back.
 */
#include "online/ads/OverheadWithNoInternetContainer.h"

#include "hud/overheads/RewardOverheads.h"
#include "online/cloud/NetworkService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

static UIOverheadSystem& Overheads() { return UISystem::Get<UIOverheadSystem>(); }

IOverheadContainer::IOverheadContainer(UIOverheadElement& overhead, const Object* pivot)
    : _overhead(overhead), _noInternetOverhead(Overheads().Add<UINoInternetOverhead>()) {
    // Only the notice gets the pivot here; the offer's overhead is left as the caller passed it.
    if (pivot) Overheads().SetPivot(*_noInternetOverhead, *pivot);
}

bool IOverheadContainer::HasInternetConnection() const { return Services::Get<NetworkService>().HasInternetConnection(); }

// Controllers call this every frame, so a repeated call leaves the watcher's second running.
void IOverheadContainer::ShowWithAutoHide(float maxDistance) {
    // Stored even on a repeated call, so a new distance is used at the watcher's next swap.
    _maxDistance = maxDistance;
    if (std::exchange(_isOverheadShown, true)) return;
    _hasInternetBefore = HasInternet();
    Overheads().ShowWithAutoHide(OverheadFor(_hasInternetBefore), maxDistance);
    _watcher = StartRoutine(WatchRoutine());
}

Routine IOverheadContainer::WatchRoutine() {
    for (;;) {
        co_await Seconds(1, TimeKind::Real);
        if (HasInternet() == _hasInternetBefore) continue;
        Overheads().Hide(OverheadFor(_hasInternetBefore));
        // Flipped between the two calls, so OverheadFor names the old overhead above and the new
        // one below.
        _hasInternetBefore = !_hasInternetBefore;
        Overheads().ShowWithAutoHide(OverheadFor(_hasInternetBefore), _maxDistance);
    }
}

void IOverheadContainer::Hide() {
    if (!std::exchange(_isOverheadShown, false)) return;
    // Either of the two may be up, so both are hidden.
    Overheads().Hide(*_overhead);
    Overheads().Hide(*_noInternetOverhead);
    _watcher.Stop();
}

static Routine RemoveOverheadsRoutine(Ref<UIOverheadElement> first, Ref<UIOverheadElement> second) {
    co_await Overheads().HideAndRemoveRoutine(first);
    co_await Overheads().HideAndRemoveRoutine(second);
}

// The routine does not belong to the container, which may be dropped at once.
Routine IOverheadContainer::HideAndRemove() {
    _watcher.Stop();
    return RemoveOverheadsRoutine(_overhead, _noInternetOverhead);
}

void IOverheadContainer::SetShiftedPivot(const Object& pivot, Vector3 up) {
    Overheads().SetShiftedPivot(*_overhead, pivot, up);
    Overheads().SetShiftedPivot(*_noInternetOverhead, pivot, up);
}

void IOverheadContainer::DrawAboveOthers() { _overhead->BaseRectTransform().GetObject().SetSiblingIndex(-1); }

} // namespace Vantor
