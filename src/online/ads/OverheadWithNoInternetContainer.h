#pragma once

#include "ui/overheads/UIOverheadElement.h"

#include <concepts>

namespace Vantor {

// Holds the overhead of an offer that needs the network. While the device is offline, a notice shows in its place.
class IOverheadContainer : public Owner {
public:
    void ShowWithAutoHide(float maxDistance); // metres from the player
    void Hide();
    Routine HideAndRemove(); // removes the offer's overhead and the notice
    void SetShiftedPivot(const Object& pivot, Vector3 up);
    void DrawAboveOthers();

    void DontCheckInternet(bool dontCheckInternet) { _dontCheckInternet = dontCheckInternet; } // for offers that are free

    bool IsShown() const { return _isOverheadShown && _overhead->IsShown(); } // false while the notice shows

    bool HasInternet() const { return _dontCheckInternet || HasInternetConnection(); }

protected:
    IOverheadContainer(UIOverheadElement& overhead, const Object* pivot);
    virtual bool HasInternetConnection() const;

    Ref<UIOverheadElement> _overhead;

private:
    UIOverheadElement& OverheadFor(bool hasInternet) const { return hasInternet ? *_overhead : *_noInternetOverhead; }

    Routine WatchRoutine();

    Ref<UIOverheadElement> _noInternetOverhead;
    bool _isOverheadShown = false, _dontCheckInternet = false;
    bool _hasInternetBefore = false; // which of the two was shown last
    float _maxDistance = 0;
    RoutineHandle _watcher;
};

// Make<OverheadWithNoInternetContainer<UIGoldBatOverhead>>(*overheads.Add<UIGoldBatOverhead>())
template <std::derived_from<UIOverheadElement> T> class OverheadWithNoInternetContainer : public IOverheadContainer {
public:
    explicit OverheadWithNoInternetContainer(T& overhead) : IOverheadContainer(overhead, nullptr) {}

    OverheadWithNoInternetContainer(T& overhead, const Object& pivot) : IOverheadContainer(overhead, &pivot) {}

    T& Overhead() const { return static_cast<T&>(*_overhead); }
};

} // namespace Vantor
