/*
 * Builds the tweens that move, scale and turn objects. Plain changes go through ValueMotion or To;
 * added turns, paths and swings have a Motion of their own, which is handed to StartTween. Begin
 * reads what the motion needs from the object, and Show then works out the value for a fraction of
 * the time. Punches and shakes share SwingMotion: they only prepare a list of offsets, and it
 * swings the object through them around its home value.
 */
#include "platform/base/Random.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Rectangle.h"

#include <algorithm>
#include <cmath>
#include <concepts>
#include <utility>
#include <vector>

namespace Vantor::Platform {

namespace {

template <class V> using Getter = V (Object::*)() const;
template <class V> using Setter = void (Object::*)(V);

// Tweens a position or scale. Axes that are left out stay free for other writers.
Tween Move(Object& object, Getter<Vector3> get, Setter<Vector3> set, Vector3 end, float seconds, Axes axes) {
    auto read = [&object, get] { return (object.*get)(); };
    auto write = [&object, get, set, axes](Vector3 value) {
        // The other axes are read at every write, not once at the start, so another tween can move
        // them meanwhile. With AxisX alone, {5, 1, 1} written over {2, 7, 3} gives {5, 7, 3}.
        if (axes != AllAxes) {
            Vector3 now = (object.*get)();
            value = {axes & AxisX ? value.x : now.x, axes & AxisY ? value.y : now.y, axes & AxisZ ? value.z : now.z};
        }
        (object.*set)(value);
    };
    return StartTween(object, std::make_unique<ValueMotion<Vector3, decltype(read), decltype(write)>>(read, write, end), seconds);
}

// Turns by the given degrees from the current rotation, about the object's own axes or the world's.
class AddedTurn final : public Motion {
public:
    AddedTurn(Object& object, Vector3 angles, bool isLocal) : _object(object), _angles(angles), _isLocal(isLocal) {}

    void Begin() override { _home = _isLocal ? _object.LocalRotation() : _object.Rotation(); }

    void Show(float fraction, const Easing& ease, int round) override {
        // The angles are scaled before they become a rotation, so turns beyond 180 degrees keep
        // their full way. Completed rounds count as whole turns: 90 degrees, halfway through the
        // third round with a linear ease, gives 90 * 2.5 = 225.
        Quaternion added = FromEuler(_angles * (ease.At(fraction) + static_cast<float>(round)));
        // The order of the factors decides the axes: on the right the turn is about the object's
        // own, on the left about the world's.
        if (_isLocal)
            _object.SetLocalRotation(_home * added);
        else
            _object.SetRotation(added * _home);
    }

private:
    Object& _object;
    Vector3 _angles;
    bool _isLocal;
    Quaternion _home;
};

// Moves through points at constant speed. The curve is sampled into short straight pieces of known length.
class PathMotion final : public Motion {
public:
    PathMotion(Object& object, std::span<const Vector3> points, bool isFlat) : _object(object), _isFlat(isFlat) {
        // Each stretch adds its samples from its start up to nine tenths; its end is the next
        // stretch's start, and the very last point is added after the loop. Three points give 21
        // samples, a single point gives one, and none leaves the path empty.
        for (size_t i = 0; i + 1 < points.size(); ++i) {
            Vector3 a = points[i], b = points[i + 1];
            // The curve needs a neighbor on both sides. At the ends of the path one is made up by
            // continuing the stretch in a straight line.
            Vector3 before = i > 0 ? points[i - 1] : a - (b - a), after = i + 2 < points.size() ? points[i + 2] : b + (b - a);
            for (int sample = 0; sample < SamplesAStretch; ++sample)
                Add(Curved(before, a, b, after, static_cast<float>(sample) / SamplesAStretch));
        }
        if (!points.empty()) Add(points.back());
    }

    // Only the depth is read here: the path starts at its first point, wherever the object stands.
    void Begin() override { _depth = _object.LocalPosition().z; }

    void Show(float fraction, const Easing& ease, int) override {
        if (_points.empty()) return;
        // Eases that overshoot are held at the ends of the path, which also keeps the search below
        // within the list.
        float way = std::clamp(ease.At(fraction), 0.0f, 1.0f) * _ways.back();
        size_t next = static_cast<size_t>(std::ranges::lower_bound(_ways, way) - _ways.begin());
        Vector3 place = _points[next];
        // Interpolates by distance, which keeps the speed constant. With distances 0, 2 and 5, a
        // way of 3 finds the last point and lies (3 - 2) / 3, a third, of the way to it.
        if (next > 0) place = Between(_points[next - 1], place, (way - _ways[next - 1]) / std::max(_ways[next] - _ways[next - 1], 1e-6f));
        _object.SetPosition(place);
        if (!_isFlat) return;
        // Setting the world position may have changed the local depth, so the depth from Begin is
        // put back and the new x and y are kept.
        Vector3 local = _object.LocalPosition();
        _object.SetLocalPosition({local.x, local.y, _depth});
    }

private:
    static constexpr int SamplesAStretch = 10;

    static Vector3 Curved(Vector3 before, Vector3 a, Vector3 b, Vector3 after, float t) { // Catmull-Rom
        return 0.5f * (2.0f * a + (b - before) * t + (2.0f * before - 5.0f * a + 4.0f * b - after) * (t * t) +
                          (3.0f * a - before - 3.0f * b + after) * (t * t * t));
    }

    void Add(Vector3 point) {
        // Distances add up from 0 and never fall, as the binary search in Show requires.
        _ways.push_back(_points.empty() ? 0 : _ways.back() + Distance(_points.back(), point));
        _points.push_back(point);
    }

    Object& _object;
    bool _isFlat;
    float _depth = 0;
    std::vector<Vector3> _points;
    std::vector<float> _ways; // the distance of each point from the first
};

// One leg of the motion. It leads from the previous offset to this one, which is counted from the
// home value: in degrees for a rotation.
struct Swing {
    float End; // fraction of the whole time
    Vector3 To;
};

// On a canvas this is the anchored position, which stays the same when the screen or a panel changes its size.
Vector3 PlaceOf(const Object& object) {
    Vector3 place = object.LocalPosition();
    const auto* flat = object.Find<Rectangle>();
    return flat ? Vector3(flat->AnchoredPosition().x, flat->AnchoredPosition().y, place.z) : place;
}

void SetPlace(Object& object, Vector3 place) {
    // The depth is dropped on a canvas, so a swing along z does not show there.
    if (auto* flat = object.Find<Rectangle>())
        flat->SetAnchoredPosition({place.x, place.y});
    else
        object.SetLocalPosition(place);
}

// A value that can swing.
template <class V> struct Swung {
    V (*Get)(const Object& object);
    void (*Set)(Object& object, V value);
};

// SwingMotion keeps a reference to these and compares their addresses to tell which value another
// swing changes, so there must be just one of each.
constexpr Swung<Vector3> SwungPlace{PlaceOf, SetPlace};
constexpr Swung<Vector3> SwungScale{
    [](const Object& object) { return object.LocalScale(); }, [](Object& object, Vector3 scale) { object.SetLocalScale(scale); }};
constexpr Swung<Quaternion> SwungRotation{
    [](const Object& object) { return object.LocalRotation(); }, [](Object& object, Quaternion turn) { object.SetLocalRotation(turn); }};

// Swings away from the start value and back, once or many times. Each swing is eased separately. It always leaves the object where it would
// be without it: also when it is killed, when another swing begins meanwhile, or when a layout moves the object.
template <class V> class SwingMotion final : public Motion {
public:
    SwingMotion(Object& object, const Swung<V>& value, std::vector<Swing> swings)
        : _object(object), _value(value), _swings(std::move(swings)) {}

    ~SwingMotion() override { std::erase(Running(), this); }

    void Begin() override {
        // Another swing of the same value must put its home back before this one reads it;
        // otherwise the offset of that moment would become the new home for good. Places and
        // scales share this list, hence the comparison of both object and value.
        for (SwingMotion* other : Running())
            if (&other->_object == &_object && &other->_value == &_value) other->Stop();
        Running().push_back(this);
        _home = _shown = _value.Get(_object);
    }

    void Show(float fraction, const Easing& ease, int) override {
        if (_isStopped) return;
        // A value other than the one last written means that somebody else moved the object, so
        // the swing goes on around the new place.
        if (V now = _value.Get(_object); now != _shown) _home = now;
        Vector3 from{};
        float begin = 0;
        for (const Swing& swing : _swings) {
            // With five swings, fraction 0.5 falls into the third, from 0.4 to 0.6, and is eased
            // at 0.5. A fraction of exactly 0.4 already belongs to the third and starts at the
            // second's offset, so there is no jump.
            if (fraction < swing.End) return Put(Between(from, swing.To, ease.At((fraction - begin) / (swing.End - begin))));
            from = swing.To;
            begin = swing.End;
        }
        // At the end of the time no swing matches, and the object stands exactly at home.
        Put({});
    }

    void Stop() override {
        // Acts once, and only while the object still shows what this swing wrote. A value set by
        // others since then is left alone.
        if (!std::exchange(_isStopped, true) && !_object.IsGone() && _value.Get(_object) == _shown) _value.Set(_object, _home);
    }

private:
    static std::vector<SwingMotion*>& Running() {
        static auto& running = *new std::vector<SwingMotion*>; // never freed, like the tweens
        return running;
    }

    void Put(Vector3 away) {
        if (away == Vector3())
            _value.Set(_object, _home);
        else if constexpr (std::same_as<V, Quaternion>)
            _value.Set(_object, _home * FromEuler(away));
        else
            _value.Set(_object, _home + away);
        // Reads the value back instead of keeping the computed one. On a canvas the depth is not
        // written, so the computed value could differ from the real one, and the next Show would
        // take that for a move by somebody else.
        _shown = _value.Get(_object);
    }

    Object& _object;
    const Swung<V>& _value;
    std::vector<Swing> _swings;
    V _home{}, _shown{};
    bool _isStopped = false;
};

// The product is cut to a whole number: 10 a second for 0.25 seconds gives 2.5, so 2 swings.
int CountSwings(float seconds, int vibrato) { return std::max(static_cast<int>(static_cast<float>(vibrato) * seconds), 2); } // out and back

// A swing's strength. The last is 0, so that the motion ends where it began.
float Strength(int swing, int count, bool fades) {
    if (swing == count) return 0;
    // With five fading swings the strengths are 1, 0.8, 0.6, 0.4 and 0.
    return fades ? 1 - static_cast<float>(swing - 1) / static_cast<float>(count) : 1;
}

Tween Punch(Object& object, const Swung<Vector3>& value, Vector3 by, float seconds, int vibrato, float elasticity) {
    int count = CountSwings(seconds, vibrato);
    std::vector<Swing> swings;
    swings.reserve(static_cast<size_t>(count));
    for (int i = 1; i <= count; ++i) {
        // Odd swings go the given way, even ones to the other side. With five swings and an
        // elasticity of 0.5, the offsets are 1, -0.4, 0.6, -0.2 and 0 times the given vector.
        float side = i % 2 ? 1 : -elasticity;
        swings.push_back({static_cast<float>(i) / static_cast<float>(count), by * (side * Strength(i, count, true))});
    }
    return StartTween(object, std::make_unique<SwingMotion<Vector3>>(object, value, std::move(swings)), seconds);
}

// randomness: the degrees by which a swing may deviate from the opposite of the previous one.
template <class V>
Tween Shake(Object& object, const Swung<V>& value, Vector3 strength, float seconds, int vibrato, float randomness, bool fades) {
    // The fixed seed makes the same calls shake alike in every run. As a static in a template it
    // exists once for each value type, so rotations draw from another generator than places do.
    static RandomSource random(1); // separate, so that shakes take no draws from the gameplay generator
    int count = CountSwings(seconds, vibrato);
    float angle = random.Between(0, 360);
    std::vector<Swing> swings;
    swings.reserve(static_cast<size_t>(count));
    for (int i = 1; i <= count; ++i) {
        Vector3 direction{std::cos(angle * ToRadians), std::sin(angle * ToRadians), 0};
        // The direction starts out in the x-y plane; turning it about the up axis gives it some
        // depth. With a randomness of 0 it stays in the plane.
        direction = AngleAxis(random.Between(-randomness, randomness), WorldUp) * direction;
        swings.push_back({static_cast<float>(i) / static_cast<float>(count), direction * strength * Strength(i, count, fades)});
        // About half a turn on, so that each swing crosses to the other side: from 30 degrees to
        // 210, give or take the randomness.
        angle += 180 + random.Between(-randomness, randomness);
    }
    return StartTween(object, std::make_unique<SwingMotion<V>>(object, value, std::move(swings)), seconds);
}

} // namespace

Tween MoveTo(ObjectOf thing, Vector3 position, float seconds, Axes axes) {
    return Move(thing.Target, &Object::Position, &Object::SetPosition, position, seconds, axes);
}

Tween MoveLocalTo(ObjectOf thing, Vector3 position, float seconds, Axes axes) {
    return Move(thing.Target, &Object::LocalPosition, &Object::SetLocalPosition, position, seconds, axes);
}

Tween MoveAlong(ObjectOf thing, std::span<const Vector3> points, float seconds, bool flat) {
    return StartTween(thing.Target, std::make_unique<PathMotion>(thing.Target, points, flat), seconds);
}

Tween ScaleTo(ObjectOf thing, float scale, float seconds) { return ScaleTo(thing, Vector3(scale), seconds); }

// The scale is the local one, so the scales of the parents still apply on top.
Tween ScaleTo(ObjectOf thing, Vector3 scale, float seconds, Axes axes) {
    return Move(thing.Target, &Object::LocalScale, &Object::SetLocalScale, scale, seconds, axes);
}

Tween TurnTo(ObjectOf thing, Quaternion rotation, float seconds) {
    return To(thing.Target, &Object::Rotation, &Object::SetRotation, rotation, seconds);
}

Tween TurnLocalTo(ObjectOf thing, Vector3 angles, float seconds, Turn turn) {
    Object& object = thing.Target;
    switch (turn) {
    case Turn::AddLocal:
    case Turn::AddWorld: return StartTween(object, std::make_unique<AddedTurn>(object, angles, turn == Turn::AddLocal), seconds);
    case Turn::Full:
        // Angles are interpolated as plain numbers, so a turn from 0 to 270 passes through 90 and
        // 180. The shortest turn below would go 90 degrees backwards instead.
        return To(
            object, [&object] { return ToEuler(object.LocalRotation()); },
            [&object](Vector3 value) { object.SetLocalRotation(FromEuler(value)); }, angles, seconds);
    case Turn::Shortest: break;
    }
    return To(object, &Object::LocalRotation, &Object::SetLocalRotation, FromEuler(angles), seconds);
}

Tween PunchPosition(ObjectOf thing, Vector3 by, float seconds, int vibrato, float elasticity) {
    return Punch(thing.Target, SwungPlace, by, seconds, vibrato, elasticity);
}

Tween PunchScale(ObjectOf thing, Vector3 by, float seconds, int vibrato, float elasticity) {
    return Punch(thing.Target, SwungScale, by, seconds, vibrato, elasticity);
}

Tween ShakePosition(ObjectOf thing, Vector3 strength, float seconds, int vibrato, float randomness, bool fades) {
    return Shake(thing.Target, SwungPlace, strength, seconds, vibrato, randomness, fades);
}

// The offsets are taken as angles in degrees and applied about the object's own axes, on top of
// its local rotation.
Tween ShakeRotation(ObjectOf thing, Vector3 strength, float seconds, int vibrato, float randomness, bool fades) {
    return Shake(thing.Target, SwungRotation, strength, seconds, vibrato, randomness, fades);
}

} // namespace Vantor::Platform
