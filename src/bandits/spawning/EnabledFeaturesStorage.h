#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"

#include <vector>

namespace Vantor {

// Remembers which features are switched on for which points.
template <class TPoint, class TFeature> class EnabledFeaturesStorage {
public:
    bool TryChangeEnabledState(const TPoint& point, const TFeature& feature, bool isEnabled) { // false: it was so already
        Entry* entry = FindBy(_storage, feature, &Entry::Feature);
        if (!isEnabled) return entry && entry->Points.Remove(point);
        if (!entry) entry = &_storage.emplace_back(feature);
        return entry->Points.Add(point);
    }

    void GetEnabledFeatures(const TPoint& point, std::vector<TFeature>& buffer) const {
        buffer.clear();
        for (const Entry& entry : _storage)
            if (entry.Points.Contains(point)) buffer.push_back(entry.Feature);
    }

private:
    struct Entry {
        TFeature Feature;
        OrderedSet<TPoint> Points;
    };

    std::vector<Entry> _storage; // a handful at most
};

} // namespace Vantor
