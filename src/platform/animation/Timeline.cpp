/*
 * Plays a timeline by writing each track's value at the current time through a Property, and runs
 * the calls whose time has come. Play and Advance both go through Evaluate; SetTime only moves the
 * time, so Evaluate must follow to show it.
 */
#include "platform/animation/Timeline.h"

#include "platform/base/Log.h"

#include <algorithm>

namespace Vantor::Platform {

void TimelinePlayer::Play() {
    if (_time >= _timeline.Duration) _time = 0;
    _isPlaying = true;
    Evaluate();
}

void TimelinePlayer::Stop() { _isPlaying = false; }

void TimelinePlayer::OnDisabled() {
    Listed::OnDisabled();
    Stop();
}

void TimelinePlayer::SetTime(double seconds) { _time = std::clamp(seconds, 0.0, _timeline.Duration); }

void TimelinePlayer::Evaluate() {
    if (_moved.empty())
        for (const PropertyTrack& track : _timeline.Tracks) _moved.push_back({Property(GetObject(), track.Path, track.Property), &track});
    for (Moved& moved : _moved) moved.Place.Write(moved.Track->Value.At(float(_time)));
}

void TimelinePlayer::Advance(double seconds) {
    if (!_isPlaying) return;
    double from = _time;
    _time = std::min(_time + seconds, _timeline.Duration);
    bool isOver = _time >= _timeline.Duration;
    if (isOver) _isPlaying = false;
    Evaluate();
    std::vector<const Call*> due; // collected first, because a call may stop this player
    // A call exactly at the new time waits for the next step, so that two steps in a row do not
    // both run it. The last step has no successor and takes a call at the duration too.
    for (const TimelineCall& call : _timeline.Calls)
        if (call.Time >= from && (call.Time < _time || isOver)) due.push_back(&call.What);
    for (const Call* call : due) Guarded("A timeline's call", [&] { call->Run(&GetObject()); });
}

} // namespace Vantor::Platform
