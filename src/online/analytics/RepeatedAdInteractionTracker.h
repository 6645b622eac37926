#pragma once

#include "online/analytics/AnalyticsService.h"
#include "platform/base/Tables.h"

namespace Vantor {

// Reports each offer of a video once, however often it comes into view, until the video was watched.
template <class T> class RepeatedAdInteractionTracker {
public:
    void TrackIfNeeded(const T& key, const std::string& placement, const std::string& uniqueId) {
        if (_tracked.Add(key)) _analyticsService->SendRewardedAdInteraction(placement, uniqueId);
    }

    void RemoveTracking(const T& key) { _tracked.Remove(key); }

private:
    Uses<AnalyticsService> _analyticsService;
    OrderedSet<T> _tracked;
};

} // namespace Vantor
