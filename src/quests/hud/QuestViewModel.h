#pragma once

#include "core/Core.h"
#include "core/utility/StringConstants.h"
#include "core/utility/TimeSpanExtensions.h"

#include <memory>
#include <optional>
#include <string>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

// One line of a quest's row: an icon with a bar and a counter, or with a plain description.
struct QuestResourceElementModel {
    std::shared_ptr<const Platform::Sprite> Sprite;
    std::string Description;
    bool HasBar = false;
    int CurrentProgress = 0;
    int MaxProgress = 0;
    bool Completed = false;

    float BarProgress() const { return MaxProgress == 0 ? 0 : float(CurrentProgress) / float(MaxProgress); }
};

// A line with a bar and the counter "2/3".
inline QuestResourceElementModel ProgressRow(std::shared_ptr<const Platform::Sprite> icon, int current, int max) {
    return {std::move(icon), StringConstants::GetCounterText(current, max), true, current, max, current >= max};
}

// What a quest's row shows. The quest's steps write it, and a QuestViewPresenter copies it into the row.
class QuestViewModel final : public Owner {
public:
    // These two are applied every frame, so writing them does not mark the model dirty.
    std::optional<QuestResourceElementModel> HeaderElementModel;
    std::string QuestText;

    bool IsDirty = false;

    void SetDirtyState() { IsDirty = true; }

    void SetUpdatedState() { IsDirty = false; }

    const std::string& Title() const { return _title; }

    void SetTitle(std::string_view title) { Write(_title, title); }

    bool IsTimerShowing() const { return _isTimerShowing; }

    void SetIsTimerShowing(bool isShowing) {
        if (isShowing != _isTimerShowing) Write(_isTimerShowing, isShowing);
    }

    TimeSpan TimerTime() const { return _timerTime; }

    void SetTimerTime(TimeSpan time) { Write(_timerTime, time); }

    float TimerProgress() const { return _timerProgress; } // 0 to 1

    void SetTimerProgress(float progress) { Write(_timerProgress, progress); }

    bool ShowToolUpgrade() const { return _showToolUpgrade; } // not used in this city

    void SetShowToolUpgrade(bool isShown) { Write(_showToolUpgrade, isShown); } // not used in this city

private:
    void Write(auto& member, const auto& value) {
        member = value;
        IsDirty = true;
    }

    std::string _title;
    bool _isTimerShowing = false, _showToolUpgrade = false;
    TimeSpan _timerTime{};
    float _timerProgress = 0;
};

} // namespace Vantor
