#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"

#include <optional>
#include <string>
#include <string_view>

namespace Vantor {

// Remembers when each quest was started, in seconds. Not used in this city.
class QuestTimeController {
public:
    void SetTime(const std::string& id, float time) { _times[id] = time; }

    float GetTime(std::string_view id) const { // -1: unknown
        const float* time = _times.Find(id);
        return time ? *time : -1;
    }

    // The quest that was started last; of equal times the later entry. Negative times never count.
    std::optional<std::string> TryGetLastId() const {
        std::optional<std::string> last;
        float latest = 0;
        for (const auto& [id, time] : _times) {
            if (time < latest) continue;
            latest = time;
            last = id;
        }
        return last;
    }

private:
    OrderedMap<std::string, float> _times;
};

} // namespace Vantor
