/*
 * Gives the animation tests their common ground: a fixture that reads content, makes animators and
 * lets frames pass, and a component that notes which events reach it. Add puts both components on
 * one object, and Heard later collects the notes.
 */
#pragma once

#include "platform/animation/Animator.h"
#include "platform/animation/Kinds.h"
#include "platform/animation/Skeleton.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"
#include "platform/view/Kinds.h"

#include <gmock/gmock.h>

#include <string>
#include <vector>

namespace Vantor::Platform {

// Records the clip events that it receives.
class Listener : public Component {
public:
    std::vector<std::string> Heard;

    void Step(const std::string& how) { Heard.push_back("step " + how); }

    void Hit() { Heard.push_back("hit"); }

    void End() { Heard.push_back("end"); }

    // Clips call methods by name, and a name that no component describes is reported when the clip
    // is read.
    static void Describe(Describer<Listener>& type) { type.Methods<&Listener::Step, &Listener::Hit, &Listener::End>(); }
};

class AnimationTest : public testing::Test {
protected:
    // The static makes this happen once per run, although the fixture is built anew for each test.
    AnimationTest() { [[maybe_unused]] static bool isAdded = (AddViewKinds(), AddAnimationKinds(), AddKinds<Component, Listener>(), true); }

    static void Read(std::string_view text) {
        Problems problems = Content::Read("animation/test.txt", text);
        for (const std::string& problem : problems.Texts()) ADD_FAILURE() << problem;
    }

    static Animator& Add(std::string_view controller, Object* parent = nullptr) {
        auto& animator = Object::Create("thing", parent).Add<Animator>();
        animator.GetObject().Add<Listener>();
        animator.SetController(&Content::Get<AnimationController>(controller));
        return animator;
    }

    // The exchange leaves an empty list behind.
    static std::vector<std::string> Heard(Animator& animator) { return std::exchange(animator.GetObject().Get<Listener>().Heard, {}); }

    static void Run(float seconds) {
        // Adding a half rounds to the nearest frame, so that 0.3f gives 18 even if the product
        // falls just below.
        for (int left = int(seconds * 60 + 0.5f); left > 0; --left) App::RunFrame();
    }
};

} // namespace Vantor::Platform
