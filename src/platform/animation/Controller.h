#pragma once

#include "platform/animation/Clip.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

enum class ParameterTest : uint8_t { Set, Clear, Equal, Greater, Less };

// `Fall`, `"not Aiming"`, `"Combat mode = 2"`, `"Run value > 0.1"`; several in a list, which all have to hold.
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

// The name of something else in the controller, and where it was written.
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
    const AnimationClip* Clip = nullptr; // none: the layer lets the others through
    std::vector<BlendedClip> Clips; // in place of one: mixed by a parameter, in rising order
    NameHere MixedBy, SpeedFrom; // parameters
    bool KeepsPace = false; // its feet go as fast as the ground
    bool Mirrored = false; // left and right exchanged
    NameHere MirroredBy; // the same, while that one is set
    Conditions On; // begins from any other state; takes the triggers
    Conditions While; // lasts as long as these hold; begins by itself when nothing else has to be played to its end
    NameHere Then; // what follows at its end; none: with While the first state, else it holds its last pose
    float Fade = 0.15f; // seconds in which it takes over
};

struct AnimationLayer {
    std::string Name;
    float Weight = 1;
    std::vector<AnimationState> States; // the first one is where it begins
};

// What an animator plays, by what the game tells it. Layers lie over each other; each moves only the bones that its clips name.
struct AnimationController {
    std::string Id;
    // Its parameters. One of the Floats is written by the animator itself: "Ground speed", metres a second.
    std::vector<std::string> Triggers, Bools, Ints, Floats;
    std::vector<AnimationLayer> Layers;
};

void Check(const AnimationController& controller, Problems& problems);

enum class ParameterId : uint32_t {};
ParameterId ParameterOf(std::string_view name); // once a name, for the whole program
std::string_view NameOf(ParameterId id);

// A controller whose names have become numbers.
struct ControllerPlan {
    struct Test {
        int Parameter;
        ParameterTest Is;
        float Value;
        bool IsTrigger;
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

    std::vector<int> Places; // of the parameters, by their id; -1: none
    int Parameters = 0;
    std::vector<Layer> Layers;
    Skeleton* Body = nullptr;

    int PlaceOf(ParameterId id) const { return size_t(id) < Places.size() ? Places[size_t(id)] : -1; }

    static const ControllerPlan& Of(const AnimationController& controller);
};

} // namespace Vantor::Platform
