/*
 * Builds a ground slab and the game's services from two small templates, then lets tests place
 * people on it. SetUp clones both before a test can call AddPerson, and TearDown fails the test if
 * an error was logged.
 */
#pragma once

#include "units/character/CharacterAnimator.h"
#include "units/character/Humanoids.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterSkin.h"

#include "support/Stage.h"

namespace Vantor {

// People on an empty street, with the services that they live by.
class Street : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        // The slab is one metre thick and centred at -0.5, so its top lies at height 0, where
        // AddPerson puts people by default.
        Problems problems = Content::Read("templates/street.txt", R"(
            {name: street, layer: Ground, Collider: {Box: [100, 1, 100], Center: [0, -0.5, 0]}}
            {name: services, ShowServices: {pack: show}, children: [{from: camera_rig}]})");
        EXPECT_THAT(problems.Texts(), testing::IsEmpty());
        Clone(Content::Get<Object>("street"));
        Clone(Content::Get<Object>("services"));
    }

    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        Services::Clear();
        Stage::TearDown();
    }

    static CharacterUnitService& Units() { return Services::Get<CharacterUnitService>(); }

    template <class T = Citizen> static T& AddPerson(Vector3 place = {}, std::string_view name = "citizen") {
        T& person = Clone(Content::Get<Object>(name), Pose{place}).template Get<T>();
        person.Init();
        return person;
    }
};

} // namespace Vantor
