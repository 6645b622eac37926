#pragma once

#include "platform/data/Content.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor::Platform {

struct TimelineCall {
    double Time = 0;
    Call What;
};

struct TimelineTrack {
    std::string Path, Property;
    Curve Value;
};

struct Timeline {
    std::string Id;
    double Duration = 0;
    std::vector<TimelineTrack> Tracks;
    std::vector<TimelineCall> Calls;
    std::vector<double> Markers;
};

class TimelinePlayer : public Component {
public:
    void SetTimeline(const Timeline* timeline);
    void Play();
    void Stop();
    bool IsPlaying() const;
    void Evaluate();
    double Time() const;
    void SetTime(double seconds);
    double Duration() const;
    std::span<const double> Markers() const;
};

} // namespace Vantor::Platform
