/*
 * Base for tests that need people on a street together with the services that act on them. SetUp
 * loads the content, lays out the ground and clones an object that brings the services, so tests
 * can call Units and AddPerson right away. Time passes only through Run, which plays whole frames.
 * TearDown clears the services again for the next test.
 */
#pragma once

#include "app/Program.h"
#include "core/utility/Layers.h"
#include "platform/data/Content.h"
#include "platform/scene/Frame.h"
#include "platform/time/Clock.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Humanoids.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterSkin.h"

#include <gmock/gmock.h>

namespace Vantor {

// People on an empty street, with the services of their health.
class Stage : public testing::Test {
protected:
    void SetUp() override {
        // A static is initialized once, so kinds and layers are registered a single time for the
        // whole process, however many tests run.
        static const bool isSetUp = (AddAllKinds(), SetUpLayers(), true);
        (void)isSetUp;
        ExpectNone(Content::Load("content"));
        // From here on each logged error fails the running test, even if no check looks for it.
        LogWritten().Subscribe(_listener, [](const LogLine& line) {
            if (line.Kind == LogKind::Error) ADD_FAILURE() << line.Text;
        });
        Object& street = Object::Create("street", {{0, -0.5f, 0}});
        street.SetLayer(std::to_underlying(Layer::Ground));
        street.Add<Collider>().SetShape(Shape::Box({50, 0.5f, 50}));
        ExpectNone(Content::Read("templates/test.txt", "{name: services, ShowServices: {pack: level}, children: [{from: camera_rig}]}"));
        Clone(Content::Get<Object>("services"));
    }

    void TearDown() override { Services::Clear(); }

    static void ExpectNone(const Problems& problems) {
        for (const std::string& text : problems.Texts()) ADD_FAILURE() << text;
    }

    static CharacterUnitService& Units() { return Services::Get<CharacterUnitService>(); }

    template <class T = Citizen> static T& AddPerson(Vector3 place = {}, std::string_view name = "citizen") {
        // The named template must carry a component of type T, and Init has to run before the
        // person is used.
        T& person = Clone(Content::Get<Object>(name), {place}).template Get<T>();
        person.Init();
        return person;
    }

    static void Run(float seconds) {
        // The 0.1 ms taken off keeps rounding in the clock from adding a frame.
        for (double end = Clock::RealTime() + seconds - 1e-4; Clock::RealTime() < end;) App::RunFrame();
    }

private:
    Owner _listener;
};

} // namespace Vantor
