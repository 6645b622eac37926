/*
 * Reads the conditions and names of an animation controller and compiles it into a plan in which
 * indexes replace names. Parameter names have two numbers: an id shared by all controllers, handed
 * out by ParameterOf, and a place within one controller, which tests and states use. PlanMaker
 * numbers the parameters first and then resolves the states of each layer against them.
 * ControllerPlan::Of keeps one plan per controller and stays silent about mistakes, while Check
 * builds a temporary plan just to report them.
 */
#include "platform/animation/Controller.h"

#include "platform/animation/Skeleton.h"
#include "platform/base/Parse.h"
#include "platform/base/Reset.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/data/Likely.h"
#include "platform/data/Node.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace Vantor::Platform {

namespace {

// Without "not " or a sign, the whole text is a parameter that must be set. Signs need a space on
// both sides, so names may contain spaces: "Combat mode = 2" splits into "Combat mode" and 2.
void ReadOne(Conditions& conditions, const Node& node, Reading& reading) {
    std::string_view text = node.Text;
    bool isText = node.Is == Node::Form::Word || node.Is == Node::Form::Text;
    if (!isText || text.empty()) return reading.Mistake(node, "a condition is a text: Fall, \"not Aiming\", \"Combat mode = 2\"");
    Conditions::One& one = conditions.All.emplace_back();
    if (text.starts_with("not ")) {
        one = {std::string(text.substr(4)), ParameterTest::Clear};
        return;
    }
    constexpr std::pair<std::string_view, ParameterTest> Signs[] = {
        {" = ", ParameterTest::Equal}, {" > ", ParameterTest::Greater}, {" < ", ParameterTest::Less}};
    for (const auto& [sign, test] : Signs) {
        // Searches from the end, so the last such sign separates the number from the name.
        size_t place = text.rfind(sign);
        if (place == std::string_view::npos) continue;
        std::string_view number = text.substr(place + sign.size());
        std::optional<float> value = TryParse<float>(number);
        // After a mistake the condition stays in the list with 0, so that reading can go on.
        one.Value = value.value_or(0);
        if (!value) reading.Mistake(node, Format("{0} is no number", number));
        one.Is = test;
        text = text.substr(0, place);
        break;
    }
    one.Parameter = text;
}

// Indexed by ParameterId. ParameterOf adds to it in step with its map.
std::vector<std::string>& ParameterNames() {
    static std::vector<std::string> names;
    return names;
}

} // namespace

// Accepts a single condition or a list. The line is that of the whole entry, and later messages
// about any of its parameters use it.
void ReadValue(Conditions& conditions, const Node& node, Reading& reading) {
    conditions = {.Line = node.Line};
    if (node.Is != Node::Form::List) return ReadOne(conditions, node, reading);
    for (const Node& item : node.Items) ReadOne(conditions, item, reading);
}

void ReadValue(NameHere& name, const Node& node, Reading& reading) {
    name = {.Line = node.Line};
    TypeOf<std::string>().Read(&name.Text, node, reading);
}

ParameterId ParameterOf(std::string_view name) {
    static std::map<std::string, ParameterId, std::less<>> ids;
    auto found = ids.find(name);
    if (found != ids.end()) return found->second;
    ParameterNames().emplace_back(name);
    // The right side is evaluated before the map grows, so the first name gets id 0, which matches
    // its index in ParameterNames.
    return ids[std::string(name)] = ParameterId(ids.size());
}

// The id must come from ParameterOf, since the index is not checked.
std::string_view NameOf(ParameterId id) { return ParameterNames()[size_t(id)]; }

namespace {

// Resolves a controller's names to indexes, and reports unknown ones.
class PlanMaker {
public:
    // Parameters must come before layers, because the states look them up. Places follow the order
    // of the lists: with two triggers, one bool and one float, the triggers get 0 and 1, the bool
    // 2 and the float 3.
    PlanMaker(const AnimationController& controller, ControllerPlan& plan, Problems* problems)
        : _controller(controller), _plan(plan), _problems(problems) {
        for (const auto* names : {&controller.Triggers, &controller.Bools, &controller.Ints, &controller.Floats})
            for (const std::string& name : *names) AddParameter(name);
        for (const AnimationLayer& layer : controller.Layers) AddLayer(layer);
    }

private:
    void AddParameter(const std::string& name) {
        auto id = size_t(ParameterOf(name));
        // Ids are shared by all controllers, so this table can have gaps; they stay at -1, which
        // PlaceOf returns for a parameter that this controller lacks.
        if (_plan.Places.size() <= id) _plan.Places.resize(id + 1, -1);
        if (_plan.Places[id] >= 0 && _problems) _problems->Add("Id", Format("there are two parameters {0}", name));
        _plan.Places[id] = _plan.Parameters++;
        // Keeps each name at the index that equals its place; FindParameter relies on that.
        _names.push_back(name);
    }

    // Keeps the states in their source order, so that the indexes from FindState fit. The plan
    // points into the controller, which must outlive it.
    void AddLayer(const AnimationLayer& source) {
        ControllerPlan::Layer& layer = _plan.Layers.emplace_back(&source);
        if (source.States.empty() && _problems) _problems->Add("Layers", Format("{0} has no state", source.Name));
        for (const AnimationState& state : source.States) layer.States.push_back(PlanFor(state, source));
    }

    ControllerPlan::State PlanFor(const AnimationState& source, const AnimationLayer& layer) {
        ControllerPlan::State state{&source};
        // Both ways to name clips end in the same list: a single Clip becomes an entry at 0
        // without a speed parameter.
        auto add = [&](float at, const AnimationClip& clip, const NameHere& speed) {
            state.Clips.push_back({at, &ClipMotion::Of(clip), FindParameter(speed)});
            AddBody(*state.Clips.back().Played, source.Name);
        };
        if (source.Clip) add(0, **source.Clip, {});
        for (const BlendedClip& clip : source.Clips) add(clip.At, *clip.Clip, clip.SpeedFrom);
        state.MixedBy = FindParameter(source.MixedBy);
        state.SpeedFrom = FindParameter(source.SpeedFrom);
        state.MirroredBy = FindParameter(source.MirroredBy);
        state.On = TestsOf(source.On);
        state.While = TestsOf(source.While);
        state.Then = FindState(source, layer);
        if (!std::ranges::is_sorted(state.Clips, {}, &ControllerPlan::Clip::At))
            Report(source.Name, "has clips that do not stand in rising order");
        if (source.MixedBy.Text.empty() && state.Clips.size() > 1)
            Report(source.Name, "has several clips, and no parameter that they are MixedBy");
        return state;
    }

    // The first clip that has a body sets the body of the plan. Clips without one fit any plan.
    void AddBody(const ClipMotion& motion, const NameHere& state) {
        if (motion.Body && _plan.Body && motion.Body != _plan.Body) Report(state, "has a clip of another body: " + motion.Clip->Id);
        if (!_plan.Body) _plan.Body = motion.Body;
    }

    // Turns each test into a range that the value must lie inside or outside of. "not Fall" is
    // inside 0 to 0, and "Fall" is outside it; "= 2" is inside 2 to 2; "> 0.1" is outside minus
    // infinity to 0.1; "< 3" is outside 3 to infinity. A test of an unknown parameter is left out.
    std::vector<ControllerPlan::Test> TestsOf(const Conditions& conditions) {
        std::vector<ControllerPlan::Test> tests;
        for (const Conditions::One& one : conditions.All) {
            bool isTrigger = std::ranges::find(_controller.Triggers, one.Parameter) != _controller.Triggers.end();
            int place = FindParameter({one.Parameter, conditions.Line});
            if (place < 0) continue;
            bool isInside = one.Is == ParameterTest::Clear || one.Is == ParameterTest::Equal;
            float least = one.Is == ParameterTest::Greater ? -INFINITY : one.Value,
                  most = one.Is == ParameterTest::Less ? INFINITY : one.Value;
            tests.push_back({place, least, most, isInside, isTrigger});
        }
        return tests;
    }

    // An empty name is a parameter left out and gives no message, unlike an unknown one. Callers
    // store the -1, and Animator::Parameter then uses its default.
    int FindParameter(const NameHere& name) { // -1 if there is none
        if (name.Text.empty()) return -1;
        auto found = std::ranges::find(_names, name.Text);
        if (found != _names.end()) return int(found - _names.begin());
        Report(name, "is no parameter" + DidYouMean(name.Text, {_names.begin(), _names.end()}));
        return -1;
    }

    int FindState(const AnimationState& source, const AnimationLayer& layer) {
        // Without a Then, -1 means that the state has no successor, and 0 leads back to the first
        // state of the layer once its While no longer holds.
        if (source.Then.Text.empty()) return source.While.All.empty() ? -1 : 0;
        std::vector<std::string_view> names;
        for (const AnimationState& state : layer.States) names.push_back(state.Name.Text);
        auto found = std::ranges::find(names, source.Then.Text);
        if (found != names.end()) return int(found - names.begin());
        Report(source.Then, Format("is no state of {0}{1}", layer.Name, DidYouMean(source.Then.Text, names)));
        return -1;
    }

    void Report(const NameHere& at, std::string_view text) {
        if (_problems) _problems->AddLine(at.Line, Format("{0}: {1} {2}", _controller.Id, at.Text, text));
    }

    const AnimationController& _controller;
    ControllerPlan& _plan;
    Problems* _problems;
    std::vector<std::string> _names;
};

} // namespace

// Compiles on the first call for a controller's address. References to a plan stay valid as others
// are added, since a map does not move its entries.
const ControllerPlan& ControllerPlan::Of(const AnimationController& controller) {
    static Renewed<std::map<const AnimationController*, ControllerPlan>> all;
    auto [found, isNew] = all.try_emplace(&controller);
    if (isNew) PlanMaker(controller, found->second, nullptr);
    return found->second;
}

// Mistakes inside the clips do not show up here, because ClipMotion::Of compiles them without
// messages; the Check for clips reports those.
void Check(const AnimationController& controller, Problems& problems) {
    ControllerPlan plan;
    PlanMaker(controller, plan, &problems);
}

} // namespace Vantor::Platform
