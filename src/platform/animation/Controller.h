#pragma once

#include "platform/animation/Clip.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

enum class ParameterTest : uint8_t { Set, Clear, Equal, Greater, Less };

// Tests on parameters: `Fall`, `"not Aiming"`, `"Combat mode = 2"`, `"Run value > 0.1"`. In a list, all must hold.
struct Conditions {
    struct One {
        std::string Parameter;
        ParameterTest Is = ParameterTest::Set;
        float Value = 0;
    };

    std::vector<One> All;
    int Line = 0;
};

void ReadValue(Conditions& conditions, const Node& node, Reading& reading);

// A name used in a controller, with its line for error messages.
struct NameHere {
    std::string Text;
    int Line = 0;
};

void ReadValue(NameHere& name, const Node& node, Reading& reading);

struct BlendedClip {
    float At = 0;
    const AnimationClip* Clip = nullptr;
    NameHere SpeedFrom; // a parameter that its speed is multiplied by
};

struct AnimationState {
    NameHere Name;
    std::optional<const AnimationClip*> Clip; // none: the layers below show through
    std::vector<BlendedClip> Clips; // instead of Clip: blended by a parameter, in ascending order
    NameHere MixedBy, SpeedFrom; // parameters
    bool KeepsPace = false; // scales its speed so that the feet match the ground
    bool Mirrored = false; // left and right exchanged
    NameHere MirroredBy; // a parameter that mirrors it while set
    Conditions On; // enters this state from any other; consumes the triggers
    Conditions While; // stays in this state while these hold; enters it unless another state must play to its end
    NameHere Then; // the next state; if empty, a While state returns to the first state and any other holds its last pose
    float Fade = 0.15f; // seconds of the fade into this state
};

struct AnimationLayer {
    std::string Name;
    float Weight = 1;
    std::vector<AnimationState> States; // the first is the initial state
};

// The state machine that an Animator plays, driven by parameters. Layers overlay each other; each moves only the bones that its clips name.
struct AnimationController {
    std::string Id;
    // Its parameters. One of the Floats is written by the animator itself: "Ground speed", metres a second.
    std::vector<std::string> Triggers, Bools, Ints, Floats;
    std::vector<AnimationLayer> Layers;
};

void Check(const AnimationController& controller, Problems& problems);

enum class ParameterId : uint32_t {};
ParameterId ParameterOf(std::string_view name); // interns the name; the id is valid for the whole run
std::string_view NameOf(ParameterId id);

// A controller compiled for playback, with its names resolved to indexes.
struct ControllerPlan {
    struct Test { // whether a parameter lies in a range, or whether it does not
        int Parameter;
        float Least, Most;
        bool IsInside, IsTrigger;
    };

    struct Clip {
        float At;
        const ClipMotion* Played;
        int SpeedFrom;
    };

    struct State {
        const AnimationState* Source;
        std::vector<Clip> Clips;
        int MixedBy, SpeedFrom, MirroredBy, Then;
        std::vector<Test> On, While;
    };

    struct Layer {
        const AnimationLayer* Source;
        std::vector<State> States;
    };

    std::vector<int> Places; // each parameter's index, by its id; -1 if unused
    int Parameters = 0;
    std::vector<Layer> Layers;
    Skeleton* Body = nullptr;

    int PlaceOf(ParameterId id) const { return size_t(id) < Places.size() ? Places[size_t(id)] : -1; }

    static const ControllerPlan& Of(const AnimationController& controller);
};

} // namespace Vantor::Platform
