/*
 * Runs the game on a flat range where weapons can be timed and their damage measured. `SetUp`
 * boots the city, activates the battle area and subscribes to hits and deaths. A test adds dummies
 * and walls, calls `Arm` to fill the slots and restart the clock, and then lets frames pass. Hits
 * gather in `Hits`, which `DamageTo` filters. Times in `Hits` and `RecordShots` share the clock
 * that `Arm` starts.
 */
#pragma once

#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "cameras/rig/CameraMover.h"
#include "core/persistence/StateServices.h"
#include "hud/input/StickFinger.h"
#include "platform/base/Random.h"
#include "platform/navigation/NavAgent.h"
#include "player/hub/PlayerService.h"
#include "player/tools/PlayerWeaponsManager.h"
#include "units/character/Humanoids.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"

#include "support/Stage.h"

namespace Vantor {

// A shooting range: the player stands at the origin in an active battle area, faces north, and shoots at dummies that neither move nor
// fight back. No hit is critical, and every hit is recorded.
class RangeStage : public Stage {
protected:
    struct Hit {
        float Time; // since `Arm`
        // Only compared, never followed, because a dead receiver is destroyed while its hits stay
        // listed.
        const IUnitView* Receiver;
        float Damage;
        DamageType Type;
    };

    static constexpr float Frames3 = 0.055f; // s

    void SetUp() override {
        Stage::SetUp();
        AddPart(1, 0, R"({name: level, SceneRootsProvider: {}, GameplayServicesInitter: {levelType: City, pack: level}, children: [
            {name: flow, GameplayFlowSceneSetup: {}}, {from: camera_rig}, {name: spawn, PlayerRespawnPoint: {isDefault: true}},
            {name: ground, layer: Ground, at: [0, -5, 0], Collider: {Box: [200, 10, 200]}},
            {name: oldtown, DistrictView: {districtId: oldtown}, children: [{name: ground, scale: [200, 1, 200], AreaChecker: {}}]},
            {name: range, BattleArea: {areaCheckers: [bounds]}, BattleAreaActivity: {id: range, gangType: Razors, playerRespawnPoint: ../spawn}, children: [
                {name: bounds, scale: [60, 10, 60], AreaChecker: {}},
                {name: layout, BattleAreaActivityLayout: {}, children: [{name: group, BanditSpawnGroup: {}, children: [
                    {name: point, at: [0, 0, 5], BanditSpawnPoint: {prefab: razor_brawler, banditConfig: razor_brawler}}]}]}]}]})");
        for (int part = 1; part <= 4; ++part) AddPart(1, part, "{name: part, SceneRootsProvider: {}} {name: house}");
        Boot();
        Services::Get<CameraMover>().ForcePlayerCameraOrientation({});
        Services::Get<CameraMover>().ForceIntro = true;
        SetAreaActive(true);
        Units().HitIsComing.Subscribe(
            _recorder, [this](DamageContext& hit) { Hits.push_back({Now(), hit.Receiver.Get(), hit.Damage, hit.Type}); });
        // Removal is left to a routine, so the character still exists for whatever else handles
        // its death in this frame.
        Units().Died.Subscribe(_recorder, [this](Character& dead) { _recorder.StartRoutine(RemoveSoon(dead)); });
        Run(0.5f);
    }

    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        Stage::TearDown();
    }

    static PlayerService& Service() { return Services::Get<PlayerService>(); }

    static Player& Me() { return Service().Player(); }

    static PlayerWeaponsManager& Weapons() { return Service().WeaponsManager(); }

    static CharacterUnitService& Units() { return Services::Get<CharacterUnitService>(); }

    static InventoryState& Inventory() { return Services::Get<GameStateService>().GetGameState().InventoryState; }

    static BattleAreaActivityHandle Range() { return Services::Get<BattleAreaActivityDataService>().GetActivityHandle("range"); }

    static void SetAreaActive(bool isActive) {
        BattleAreaHandle area = Services::Get<BattleAreaActivityDataService>().GetAreaHandle(Range());
        Services::Get<BattleAreaService>().SetActive(NavigationType::Enemy, area, isActive);
    }

    // The default health outlasts ordinary hits; pass less for a dummy that should die. Once it
    // dies, the returned reference holds only until the end of that frame.
    static Character& AddDummy(Vector3 place, float health = 1e5f, UnitRole role = UnitRole::Enemy) {
        auto& dummy = Clone(Content::Get<Bandit>("bandit"), Pose{place});
        dummy.Init();
        // Without its agent it can't walk, and a kinematic body isn't pushed by hits.
        dummy.Agent()->SetEnabled(false);
        dummy.PhysicsBody()->SetKinematic(true);
        Units().CreateNpcCharacterUnit(dummy, role, health, {});
        return dummy;
    }

    static Object& AddWall(Vector3 center, Vector3 size) {
        Object& wall = Object::Create("wall", Pose{center});
        wall.SetLayer(std::to_underlying(Layer::Walls));
        // `Shape::Box` takes half extents: a wall 4 wide is passed as 2.
        wall.Add<Collider>().SetShape(Shape::Box(size / 2));
        return wall;
    }

    static WeaponSpecification Gun(std::string_view name, Rarity rarity = Rarity::Common) {
        return {.WeaponID = "weapon_" + std::string(name), .Rarity = rarity};
    }

    // Fills the slots in order, and starts the clock of the hits.
    void Arm(std::initializer_list<WeaponSpecification> weapons) {
        // Slots beyond the given weapons are emptied, and weapons beyond the last slot are
        // ignored.
        auto weapon = weapons.begin();
        for (WeaponSlotState& slot : Inventory().EquippedWeapons)
            slot = weapon == weapons.end() ? WeaponSlotState() : WeaponSlotState{"gun", *weapon++, true};
        Weapons().SetSelectedSlotIndex(0);
        Service().RefreshWeapons();
        // Restarted after the refresh, so earlier hits and the time spent arming don't count.
        _begin = Clock::Time();
        Hits.clear();
    }

    float Now() const { return static_cast<float>(Clock::Time() - _begin); }

    // A time already past runs no frame. `Run` counts real time and `Now` game time, so both
    // clocks must advance at the same pace.
    void RunTo(float time) { Run(time - Now()); }

    // When a round is spent, up to that time.
    std::vector<float> RecordShots(float until) {
        // Compares the ammo around each frame. Several rounds spent in one frame give one entry,
        // and a reload, which raises the count, gives none.
        std::vector<float> shots;
        while (Now() < until) {
            int before = Weapons().SelectedAmmo();
            App::RunFrame();
            if (Weapons().SelectedAmmo() < before) shots.push_back(Now());
        }
        return shots;
    }

    std::vector<float> DamageTo(const IUnitView& unit, std::optional<DamageType> type = {}) const {
        std::vector<float> damage;
        // Without a type, `value_or` compares the hit's type with itself, so hits of every type
        // pass.
        for (const Hit& hit : Hits)
            if (hit.Receiver == &unit && hit.Type == type.value_or(hit.Type)) damage.push_back(hit.Damage);
        return damage;
    }

    std::vector<Hit> Hits;
    StickFinger Finger;

private:
    // Draws that never fall below the chance of a critical hit.
    struct NoLuck final : RandomSource {
        NoLuck() : RandomSource(7) { SetGameRandom(this); }

        ~NoLuck() override { SetGameRandom(nullptr); }

        // Lifts draws in the lowest third by a third of the range: 0 becomes `UINT64_MAX / 3`, and
        // larger draws stay as they are. The sum stays below two thirds, so it can't overflow.
        uint64_t Next() override {
            uint64_t draw = RandomSource::Next();
            return draw < UINT64_MAX / 3 ? draw + UINT64_MAX / 3 : draw;
        }
    };

    // Takes the `Ref` by value, so the suspended routine keeps its own copy. The unit is removed
    // while its object still exists.
    static Routine RemoveSoon(Ref<Character> dead) {
        co_await EndOfFrame();
        Units().RemoveUnit(*dead);
        dead->GetObject().Destroy();
    }

    // Installed when the fixture is constructed, thus before `SetUp` boots the game, and withdrawn
    // after `TearDown`.
    NoLuck _random;
    Owner _recorder;
    double _begin = 0;
};

} // namespace Vantor
