#pragma once

#include "platform/animation/Property.h"
#include "platform/content/Content.h"
#include "platform/data/Type.h"
#include "platform/scene/Listed.h"

#include <span>
#include <vector>

namespace Vantor::Platform {

struct TimelineCall {
    double Time = 0;
    Call What;
};

struct Timeline {
    double Duration = 0;
    std::vector<PropertyTrack> Tracks;
    std::vector<TimelineCall> Calls; // sorted by time
    std::vector<double> Markers;
};

// A cutscene: moves properties of the objects around it, and calls their methods.
class TimelinePlayer : public Listed<TimelinePlayer> {
public:
    void Play(); // continues from its time; restarts if it is at the end
    void Stop();

    bool IsPlaying() const { return _isPlaying; }

    void Evaluate(); // applies the tracks at the current time, without making calls

    double Time() const { return _time; } // after the end: the duration

    void SetTime(double seconds); // skips the calls in between

    double Duration() const { return _timeline.Duration; }

    std::span<const double> Markers() const { return _timeline.Markers; }

    static void Describe(Describer<TimelinePlayer>& type);
    void OnDisabled() override;
    void Advance(double seconds);

private:
    struct Moved {
        Property Place;
        const PropertyTrack* Track;
    };

    Timeline _timeline;
    std::vector<Moved> _moved; // looked up on first use
    double _time = 0;
    bool _isPlaying = false;
};

} // namespace Vantor::Platform
