/*
 * Boots the game into a small in-memory city and gives tests helpers to place, steer and observe
 * the player. `SetUp` must add the scene texts before it loads the boot scene, then waits until
 * the player exists and the black screen is gone. Only then does it unlock parkour and fix the
 * camera. Tests usually `Put` the player somewhere, `Hold` the stick and read the state.
 */
#pragma once

#include "cameras/rig/CameraMover.h"
#include "hud/input/StickFinger.h"
#include "player/hub/PlayerService.h"
#include "player/hub/PlayerSkillBlocker.h"
#include "units/character/Humanoids.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "world/levels/LoadingViewService.h"

#include "support/Stage.h"

namespace Vantor {

// The player on a square between a few things to climb, at the edge of a deep sea.
class PlayerStage : public Stage {
protected:
    static constexpr int FarPart = 4; // of the city: nowhere is it near

    virtual std::string MoreThings() const { return {}; } // content that a test adds to the square

    void SetUp() override {
        Stage::SetUp();
        // The ground's top lies at height 0: its centre is at -5 and its box is 10 high. It
        // reaches 20 m from the origin on each side, and the water lies 1 m below.
        AddPart(1, 0,
            R"({name: level, SceneRootsProvider: {}, GameplayServicesInitter: {levelType: City, pack: level}, children: [
            {name: flow, GameplayFlowSceneSetup: {}}, {from: camera_rig}, {name: spawn, PlayerRespawnPoint: {isDefault: true}},
            {name: water, at: [0, -1, 0], WaterService: {characterY: -1}},
            {name: ground, layer: Ground, at: [0, -5, 0], Collider: {Box: [40, 10, 40]}},
            {name: step, layer: Ground, at: [-10, 0, 0], box: [4, 0.15, 4]},
            {name: ledge, layer: Ground, at: [-10, 0, 10], box: [4, 0.7, 4]},
            {from: climb_box_low, at: [0, 0, 8]},
            {from: house_brick, at: [10, 0, 9], box: [6, 3, 6]}, {from: ladder, at: [10, 0, 6]},)" +
                MoreThings() + "]}");
        for (int part = 1; part <= FarPart; ++part) AddPart(1, part, "{name: part, SceneRootsProvider: {}} {name: house}");
        Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
        // `TryGet` allows for frames in which the player's service isn't there yet; the later
        // conditions rely on it being found.
        ASSERT_TRUE(RunUntil([] {
            auto* service = Services::TryGet<PlayerService>();
            return service && service->HasPlayer() && !Services::Get<LoadingViewService>().IsBlackScreenActive();
        }));
        Service().SkillBlocker().Unlock(PlayerSkillType::Parkour);
        auto& camera = Services::Get<CameraMover>();
        camera.ForcePlayerCameraOrientation({});
        camera.ForceIntro = true; // it stands still, so that the stick's up is always north
    }

    static PlayerService& Service() { return Services::Get<PlayerService>(); }

    static Player& Me() { return Service().Player(); }

    static Vector3 Place() { return Me().PhysicsBody()->Position(); }

    static float Speed() { return Flat(Me().PhysicsBody()->Velocity()).Length(); }

    static CharacterUnitService& Units() { return Services::Get<CharacterUnitService>(); }

    static void Put(Vector3 place) {
        Service().Teleport(place, {});
        Run(0.3f); // to the ground
    }

    // Nothing here lets go of the stick when the time is up.
    void Hold(Vector2 stick, float seconds) {
        _finger.Hold(stick);
        Run(seconds);
    }

    // Succeeds without running a frame if the player is already in that state, and gives up with
    // false after 5 seconds.
    template <class T> static bool RunUntilIn() {
        return RunUntil([] { return Service().IsInMovementState<T>(); }, 5);
    }

private:
    StickFinger _finger;
};

} // namespace Vantor
