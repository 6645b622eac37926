// Draws animation clips, one a row, each at ten moments from left to right: poses OUT.png CLIP ...

#include "platform/animation/Animator.h"
#include "platform/content/Content.h"
#include "platform/device/Window.h"
#include "platform/look/Camera.h"
#include "platform/look/MaterialConfig.h"
#include "platform/view/Environment.h"
#include "platform/view/MeshConfig.h"
#include "platform/view/Renderers.h"
#include "playtest/Kinds.h"

#include <cstdio>
#include <deque>

using namespace Vantor::Platform;

static constexpr int Moments = 10;
static constexpr float Apart = 1.5f, RowHeight = 2.3f; // metres
static constexpr float Away = 20; // metres: limbs that are further away are too small to be drawn

static void AddLight() {
    Object& sun = Object::Create("sun");
    sun.SetRotation(FromEuler({46, 30, 0}));
    auto& light = sun.Add<Light>();
    light.Tint = {1, 0.89f, 0.7f, 1};
    light.Intensity = 1.5f;
    // The camera stands 20 metres off, where fog could dull the figures.
    Environment::FogOn = false;
}

static void AddRow(const AnimationClip& clip, float height) {
    // The animators are given pointers to these controllers, so they must outlive this call and
    // stay where they are. A deque does not move its elements when one is added at the end, as a
    // vector might.
    static std::deque<AnimationController> controllers;
    AnimationController& controller = controllers.emplace_back();
    controller.Layers = {{.Name = "Base", .States = {{.Name = {"Shown"}, .Clip = &clip}}}};
    // The centre lies midway between the first and last figure, at 9 * 1.5 / 2 = 6.75. Half the
    // thickness of 0.1 is taken off the height, so that the feet stand on top.
    Object& floor = Object::Create("floor", {{(Moments - 1) * Apart / 2, height - 0.05f, 0}, {}});
    auto& renderer = floor.Add<MeshRenderer>();
    renderer.SetMesh(MeshNamed("Box"));
    renderer.SetSize({Moments * Apart, 0.1f, 1});
    renderer.SetMaterials({MakeMaterial({.Family = "Ground", .Tint = {0.75f, 0.75f, 0.72f, 1}})});
    for (int i = 0; i < Moments; ++i) {
        Object& person = Clone(**clip.Body, Pose{{float(i) * Apart, height, 0}, FromEuler({0, 70, 0})});
        auto& animator = person.Get<Animator>();
        animator.SetController(&controller);
        // Figure i shows i tenths of the clip, from 0 to 0.9; the very end is left out.
        animator.Advance(clip.Length * float(i) / Moments);
    }
}

int main(int count, char** arguments) {
    if (count < 3) return std::fprintf(stderr, "poses OUT.png CLIP ...\n"), 1;
    Vantor::AddAllKinds();
    Problems problems = Content::Load("content");
    for (const std::string& text : problems.Texts()) std::fprintf(stderr, "%s\n", text.c_str());
    if (!problems.Texts().empty()) return 1;

    AddLight();
    int rows = count - 2;
    // Heights grow upwards, so the first clip gets the largest and stands on top: three rows lie
    // at 4.6, 2.3 and 0.
    for (int i = 0; i < rows; ++i) AddRow(Content::Get<AnimationClip>(arguments[i + 2]), float(rows - 1 - i) * RowHeight);
    float width = Moments * Apart, height = float(rows) * RowHeight + 0.2f;
    // The picture has the shape of the scene: three rows are 15 by 7.1 metres, which makes about
    // 1500 by 710 pixels.
    Window::Use(NoWindow(1500, int(1500 * height / width)));
    // Looks at the middle of the rows. The 0.15 puts the lower edge of the view just below the
    // lowest floor.
    Object& eye = Object::Create("eye", {{width / 2 - Apart / 2, height / 2 - 0.15f, -Away}, {}});
    auto& camera = eye.Add<Camera>();
    // The angle at which the scene's height just fills the picture from this distance: for 7.1
    // metres, 2 * atan(3.55 / 20) is about 20 degrees.
    camera.FieldOfView = 2 * std::atan(height / 2 / Away) * ToDegrees;
    camera.Background = {0.85f, 0.9f, 0.95f, 1};
    Drawing::SaveScreenshot(arguments[1]);
}
