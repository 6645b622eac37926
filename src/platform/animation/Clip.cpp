/*
 * Reads the poses of animation clips, checks them, and compiles them into one curve per animated
 * number. ReadValue keeps names and numbers as written; MotionMaker later resolves the names
 * against the skeleton of the clip's Body, collects the keys in one Line per number and smooths
 * each Line into a curve. ClipMotion::Of does this once per clip and keeps the result, without
 * messages. Check runs the same compilation on a throwaway motion to collect the mistakes, so both
 * follow the same rules. RootAt works apart from this, directly on the clip's root keys.
 */
#include "platform/animation/Clip.h"

#include "platform/animation/Skeleton.h"
#include "platform/base/Reset.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/data/Likely.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace Vantor::Platform {

void ReadValue(PoseKey& key, const Node& node, Reading& reading) {
    key = {};
    if (node.Is != Node::Form::Record) return reading.Mistake(node, "a pose stands in braces: {Time: 0.2, arm: 30}");
    for (const Node& item : node.Items) {
        if (item.Key == "Time") {
            Described<float>().Read(&key.Time, item, reading);
            continue;
        }
        // Starts with one zero so that a plain number has an element to be read into; a list is
        // read into the whole vector instead. The line is kept because bone names are only checked
        // later, when the node is gone.
        PoseKey::Value& value = key.Values.emplace_back(std::string(item.Key), std::vector<float>(1), item.Line);
        if (item.Is == Node::Form::List)
            Described<std::vector<float>>().Read(&value.Numbers, item, reading);
        else
            Described<float>().Read(&value.Numbers.front(), item, reading);
    }
}

namespace {

// Builds a smooth curve through keys. It never overshoots them, and is flat where it turns back.
class Line {
public:
    Line(float length, bool loops) : _length(length), _loops(loops) {}

    // Keys may arrive out of order: with Alternates, the right side's keys wrap around the end of
    // the loop. A key with the same time as another goes after it.
    void Add(float time, float value, bool isOnGround) { // in order of time
        _keys.insert(std::ranges::upper_bound(_keys, time, {}, &Key::Time), {time, value, isOnGround});
    }

    // Needs at least one key, which holds because AddNumber adds one to each Line it creates.
    Curve Smooth() {
        Curve curve;
        float first = _keys.front().Value;
        if (std::ranges::all_of(_keys, [&](const Key& key) { return key.Value == first; })) {
            curve.Keys = {{0, first}}; // most curves are constant, and one key is fastest to evaluate
            return curve;
        }
        auto count = int(_keys.size());
        // A loop also gets its last key one length earlier and its first key one length later, so
        // that the curve covers the seam. With length 1 and keys at 0.2 and 0.7, the curve has
        // keys at -0.3, 0.2, 0.7 and 1.2.
        for (int i = _loops ? -1 : 0; i < count + (_loops ? 1 : 0); ++i) {
            const Key& key = _keys[size_t(Mod(i, count))];
            float time = key.Time + (i < 0 ? -_length : i >= count ? _length : 0), slope = SlopeAt(Mod(i, count));
            curve.Keys.push_back({time, key.Value, slope, slope});
        }
        return curve;
    }

    // Calls back with the duration and distance of each stretch on the ground.
    template <class F> void EachGround(F call) const {
        // In a loop this includes the step from the last key back to the first; otherwise StepFrom
        // gives nothing for the last key.
        for (int i = 0; i < int(_keys.size()); ++i)
            if (std::optional<Step> step = StepFrom(i); step && step->IsOnGround) call(step->Seconds, step->Way);
    }

private:
    struct Key {
        float Time, Value;
        bool IsOnGround;
    };

    struct Step { // to the next key
        float Seconds, Way;
        bool IsOnGround;

        float Slope() const { return Way / Seconds; }
    };

    // Empty if there is no neighbour: with a single key, or beyond either end of a clip that does
    // not loop.
    std::optional<Step> StepFrom(int i) const {
        auto count = int(_keys.size());
        if (count < 2 || (!_loops && (i < 0 || i >= count - 1))) return std::nullopt;
        const Key &from = _keys[size_t(Mod(i, count))], &to = _keys[size_t(Mod(i + 1, count))];
        // The step across the seam goes back in time, so it needs the length added: from 0.7 to
        // 0.2 in a loop of 1 s takes 0.5 s.
        float seconds = to.Time - from.Time + (to.Time <= from.Time ? _length : 0);
        return Step{seconds, to.Value - from.Value, from.IsOnGround && to.IsOnGround};
    }

    // Steps on the ground come first: both of their ends take the step's own slope, which makes
    // the curve between them straight. Elsewhere the slope is 0 at an open end, at a turning point
    // and beside a level step.
    float SlopeAt(int i) const {
        std::optional<Step> before = StepFrom(i - 1), after = StepFrom(i);
        if (after && after->IsOnGround) return after->Slope();
        if (before && before->IsOnGround) return before->Slope();
        if (!before || !after || before->Way * after->Way <= 0) return 0;
        // A weighted harmonic mean, which stays near the flatter of the two slopes and so prevents
        // overshoot. For slopes 1 and 3 over equal times it gives 1.5, where the plain mean would
        // be 2. The test above ensures that neither slope is 0 here.
        float first = 2 * after->Seconds + before->Seconds, second = after->Seconds + 2 * before->Seconds;
        return (first + second) / (first / before->Slope() + second / after->Slope());
    }

    float _length;
    bool _loops;
    std::vector<Key> _keys;
};

// Compiles the poses of a clip into curves, and reports their mistakes.
class MotionMaker {
public:
    // Does all its work on construction. Without a Body there are no bones to resolve, so the
    // motion stays empty. Problems may be null; mistaken values are then skipped silently.
    MotionMaker(const AnimationClip& clip, ClipMotion& motion, Problems* problems) : _clip(clip), _motion(motion), _problems(problems) {
        if (!clip.Body) return;
        _motion.Body = &Skeleton::Of(**clip.Body);
        for (const PoseKey& key : clip.Poses)
            for (const PoseKey::Value& value : key.Values) Add(key.Time, value);
        MeasurePace();
        for (auto& [number, line] : _lines) {
            auto [mirrored, by] = _motion.Body->Mirrored(number);
            _motion.Parts.push_back({number, mirrored, by, line.Smooth()});
        }
    }

private:
    using Names = std::vector<std::string_view>;

    // Tries a name as a step first, then as a bone, then as a bone's shift. A name such as
    // "stepX", or any step on a body without legs, falls through to the bones.
    void Add(float time, const PoseKey::Value& value) {
        const Skeleton& body = *_motion.Body;
        std::string_view name = value.Name;
        if (name.starts_with("step") && !body.Legs().empty()) {
            std::string_view side = name.substr(4);
            if (side.empty() || side == "Left") AddStep(0, time, value);
            if (side.empty() || side == "Right") AddStep(1, Later(time, side.empty()), value);
            if (side.empty() || side == "Left" || side == "Right") return;
        }
        auto first = Skeleton::Forward;
        int bone = -1;
        bool isPair = false;
        // An exact name wins; only then does "arm" stand for "armLeft" and its twin.
        auto find = [&] {
            bone = body.FindBone(name);
            isPair = bone < 0 && (bone = body.FindBone(std::string(name) + "Left")) >= 0;
            return bone >= 0;
        };
        // The suffix is cut off only if the full name fits no bone, so a bone whose own name ends
        // in "At" can still be turned.
        if (!find() && name.ends_with("At")) {
            name.remove_suffix(2);
            first = Skeleton::X;
            find();
        }
        if (bone < 0) return ReportBone(value);
        if (value.Numbers.size() > 3) return Report(value, Format("{0} has three numbers at most", value.Name));
        AddBone(bone, first, time, value);
        if (isPair) AddBone(body.Bones()[size_t(bone)].Twin, first, Later(time, true), value);
    }

    // Shifts the right side of a pair by half a loop. In a clip of 1.2 s, 0.2 becomes 0.8, and 0.9
    // becomes 1.5, which wraps to 0.3. Keys that name the right side alone are not shifted.
    float Later(float time, bool isPair) const {
        if (!_clip.Alternates || !isPair) return time;
        time += _clip.Length / 2;
        return time >= _clip.Length ? time - _clip.Length : time;
    }

    // Always keys three numbers, with 0 for those left out: after "arm: 30" the other two angles
    // are keyed at 0, not interpolated from other poses.
    void AddBone(int bone, Skeleton::BoneNumber first, float time, const PoseKey::Value& value) {
        _motion.Body->MarkMoved(bone);
        for (int i = 0; i < 3; ++i) AddNumber(_motion.Body->NumberOf(bone, Skeleton::BoneNumber(first + i)), time, NumberIn(value, i));
    }

    void AddStep(int leg, float time, const PoseKey::Value& value) {
        if (value.Numbers.size() > 3) return Report(value, Format("{0} has three numbers at most", value.Name));
        const Skeleton::Leg& bones = _motion.Body->Legs()[size_t(leg)];
        for (int bone : {bones.Hip, bones.Knee, bones.Foot}) _motion.Body->MarkMoved(bone);
        // Exactly 0 counts as ground, also when the height is left out, as in "step: 0.3". Only
        // the Ahead curve gets the mark, because it alone must run at constant speed there.
        bool isOnGround = NumberIn(value, 1) == 0; // below it are a swimmer's feet
        for (int i = 0; i < 3; ++i)
            AddNumber(_motion.Body->NumberOf(leg, Skeleton::LegNumber(i)), time, NumberIn(value, i), isOnGround && i == Skeleton::Ahead);
        // Its keys are all 1, so it becomes a constant curve: once any pose places a leg, the leg
        // counts as placed for the whole clip.
        AddNumber(_motion.Body->NumberOf(leg, Skeleton::Placed), time, 1);
    }

    static float NumberIn(const PoseKey::Value& value, int i) { return size_t(i) < value.Numbers.size() ? value.Numbers[size_t(i)] : 0; }

    void AddNumber(int number, float time, float value, bool isOnGround = false) {
        _lines.try_emplace(number, _clip.Length, _clip.Loops).first->second.Add(time, value, isOnGround);
    }

    // Averages over the ground stretches of all legs, weighted by time, and leaves Pace at 0 if
    // the clip does not loop or has no such stretch.
    void MeasurePace() {
        float seconds = 0, way = 0, slowest = INFINITY, fastest = 0;
        for (int leg = 0; leg < int(_motion.Body->Legs().size()); ++leg) {
            auto found = _lines.find(_motion.Body->NumberOf(leg, Skeleton::Ahead));
            if (found == _lines.end()) continue;
            found->second.EachGround([&](float time, float moved) {
                // A foot on the ground moves backwards relative to the body, hence the minus. From
                // 0.3 to -0.3 in 0.5 s is a pace of 1.2 m/s.
                seconds += time, way -= moved;
                slowest = std::min(slowest, -moved / time), fastest = std::max(fastest, -moved / time);
            });
        }
        if (!_clip.Loops || seconds <= 0) return;
        _motion.Pace = way / seconds;
        // Tolerates a spread of 5 % of the fastest speed, but at least 0.05 m/s: 0.1 at 2 m/s, and
        // 0.05 at 0.4 m/s.
        if (_problems && fastest - slowest > 0.05f * std::max(1.0f, fastest))
            _problems->Add("Poses", Format("its feet slide: on the ground they move at {0:0.00} to {1:0.00} m/s", slowest, fastest));
    }

    void Report(const PoseKey::Value& value, std::string text) {
        if (_problems) _problems->AddLine(value.Line, std::move(text));
    }

    void ReportBone(const PoseKey::Value& value) {
        if (!_problems) return;
        std::vector<std::string> names{"step"};
        for (const Skeleton::Bone& bone : _motion.Body->Bones()) {
            names.push_back(bone.Name);
            // Also suggests the name of the pair, by cutting "Left" off the left bone's name.
            if (bone.Side < 0) names.push_back(bone.Name.substr(0, bone.Name.size() - 4));
        }
        Report(value,
            Format("{0} has no bone {1}{2}", (*_clip.Body)->Name(), value.Name, DidYouMean(value.Name, {names.begin(), names.end()})));
    }

    const AnimationClip& _clip;
    ClipMotion& _motion;
    Problems* _problems;
    std::map<int, Line> _lines; // by index in the pose
};

} // namespace

// The clip's address is the key, so a change to a clip that is already compiled does not reach its
// curves.
const ClipMotion& ClipMotion::Of(const AnimationClip& clip) {
    static Renewed<OrderedMap<const AnimationClip*, ClipMotion>> all;
    if (const ClipMotion* known = all.Find(&clip)) return *known;
    ClipMotion& motion = all[&clip];
    motion.Clip = &clip;
    MotionMaker(clip, motion, nullptr);
    return motion;
}

void Check(const AnimationClip& clip, Problems& problems) {
    // Written as a negation so that NaN fails too. It returns at once because the checks below
    // compare with the length.
    if (!(clip.Length > 0)) return problems.Add("Length", "a clip lasts longer than nothing");
    if (clip.Alternates && !clip.Loops) problems.Add("Alternates", "only what loops has a second half to do it again");
    if (!clip.Poses.empty() && !clip.Body) problems.Add("Poses", "of what Body?");
    // Keys must lie in the clip and must not go back in time; equal times are accepted. The flag
    // tells whether a key may stand exactly at the end.
    auto check = [&](const char* field, const auto& keys, bool mayRepeat) {
        for (size_t i = 0; i < keys.size(); ++i) {
            bool isInside = keys[i].Time >= 0 && (keys[i].Time < clip.Length || (keys[i].Time == clip.Length && mayRepeat));
            if (!isInside) problems.Add(field, Format("{0} s lies outside the clip", keys[i].Time));
            if (i > 0 && keys[i].Time < keys[i - 1].Time) problems.Add(field, Format("{0} s comes too late", keys[i].Time));
        }
    };
    check("Poses", clip.Poses, !clip.Loops); // a loop ends where it begins
    check("Events", clip.Events, true);
    check("Root", clip.Root, true);
    for (const ClipEvent& event : clip.Events) { // gameplay may wait for an event, so its method must exist
        // An empty argument means that the method is called without one, so the method must exist
        // in that form.
        size_t texts = event.Argument.empty() ? 0 : 1;
        auto has = [&](const Type* kind) { return kind->HasMethod(event.Method, texts); };
        if (std::ranges::none_of(KindsOf<Component>, has))
            problems.Add("Events", Format("no component has a method {0} that takes {1} texts", event.Method, texts));
    }
    ClipMotion motion;
    MotionMaker(clip, motion, &problems);
}

// Starts from an implied key at time 0 with no movement. If the first key is at 1 s, the pose at
// 0.5 s is halfway to it. After the last key its pose is held, and the result carries that key's
// time. Expects keys in order of time.
RootKey RootAt(const AnimationClip& clip, float time) {
    RootKey before;
    for (const RootKey& key : clip.Root) {
        if (key.Time > time) {
            // The divisor is positive for times from 0 on, since this key lies after the time and
            // the one before does not.
            float part = (time - before.Time) / (key.Time - before.Time);
            return {time, Lerp(before.Position, key.Position, part), Lerp(before.Yaw, key.Yaw, part)};
        }
        before = key;
    }
    return before;
}

} // namespace Vantor::Platform
