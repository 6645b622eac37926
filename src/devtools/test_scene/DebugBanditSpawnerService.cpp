/*
 * Lets a developer start fights and throw out weapons by walking into zones of the test level. On
 * each update the service passes the player's position to three controllers, one per kind of zone;
 * one that finds the player in an idle zone opens the shared window, fills it and remembers the
 * zone. The spawn button reaches all three, and the one whose value type matches starts a routine
 * for its zone. OnStart must come before AddScene, because it makes the controllers that collect
 * the zones.
 */
#include "devtools/test_scene/DebugBanditSpawnerService.h"

#include "activities/battle_areas/KillBanditGroupsCore.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "devtools/test_scene/DebugSpawnPoints.h"
#include "devtools/test_scene/UIDebugSpawnWindow.h"
#include "economy/rewards/RewardApplyService.h"
#include "platform/content/Content.h"
#include "platform/data/Facts.h"
#include "player/hub/PlayerService.h"
#include "ui/developer/DebugTexts.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"

namespace Vantor {

// Runs the zones of one kind.
class DebugPointsController : public Owner {
public:
    virtual void AddScene(Scene scene) = 0;
    virtual void Update(Vector3 playerPosition) = 0;

    // True while the player stands in one of these zones, busy or idle. It makes the window open
    // once per stay.
    bool IsOnPoint = false;
};

namespace {

constexpr int MaxBanditLevel = 999;

UIDebugSpawnWindow& SpawnWindow() { return UISystem::Get<UIDebugSpawnWindow>(); }

// Opens the window for an idle zone, and runs that zone when the spawn button is pressed on its page. A zone is busy while its routine
// runs.
template <class Point, class Values> class SpawnPointsController : public DebugPointsController {
public:
    SpawnPointsController() {
        SpawnWindow().OnSpawn.Subscribe(*this, [this] { Spawn(); });
    }

    void AddScene(Scene scene) override {
        for (Point* point : scene.Components<Point>(Inactive::Include)) _points.emplace_back(point);
    }

    void Update(Vector3 playerPosition) override {
        bool found = false;
        for (const Ref<Point>& point : _points) {
            if (!point->Contains(playerPosition)) continue;
            found = true;
            // The window was already dealt with during this stay. Filling it again on each update
            // would reset what the developer has selected, and would reopen a window that was
            // closed.
            if (IsOnPoint) break;
            if (_routines[point].IsRunning()) continue;
            SpawnWindow().Show();
            FillWindow(*point);
            _currentPoint = point;
        }
        IsOnPoint = found;
    }

protected:
    virtual void FillWindow(const Point& point) = 0;
    // The zone counts as busy until this routine ends.
    virtual Routine Run(Ref<Point> point, Values values) = 0;

    virtual bool CanRun(const Values&) const { return true; }

    OrderedMap<Ref<Point>, RoutineHandle> _routines;

private:
    void Spawn() {
        if (!_currentPoint) return;
        DebugSpawnValues chosen = SpawnWindow().GetSpawnValues();
        // All controllers hear the same button. If another one's page is showing, get_if gives
        // null, even though _currentPoint may still name a zone visited earlier.
        const auto* values = std::get_if<Values>(&chosen);
        if (!values || !CanRun(*values)) return;
        _routines[_currentPoint] = StartRoutine(Run(_currentPoint, *values));
        SpawnWindow().Hide();
        // If the routine still runs at the next Update, the zone is skipped there and the flag is
        // set again, so its window stays away until the player has left the zone.
        IsOnPoint = false;
    }

    std::vector<Ref<Point>> _points;
    Ref<Point> _currentPoint;
};

// Adds the fight, and the zones that stop it.
template <class Point, class RemovePoint, class Values> class FightPointsController : public SpawnPointsController<Point, Values> {
    using Base = SpawnPointsController<Point, Values>;

public:
    void AddScene(Scene scene) override {
        Base::AddScene(scene);
        for (RemovePoint* point : scene.Components<RemovePoint>(Inactive::Include)) _removePoints.emplace_back(point);
    }

    void Update(Vector3 playerPosition) override {
        for (const Ref<RemovePoint>& point : _removePoints) {
            // Without a running routine there is no core for EndFight to stop. The this-> is
            // needed because _routines belongs to a base that depends on the template parameters.
            if (!point->Contains(playerPosition) || !this->_routines[point->Target].IsRunning()) continue;
            // The routine goes first: it holds a reference to the core that EndFight destroys.
            this->_routines[point->Target].Stop();
            EndFight(point->Target);
        }
        Base::Update(playerPosition);
    }

protected:
    BattleAreaActivityHandle ActivityOf(const Point& point) const { return _data->GetActivityHandle(point.Activity()); }

    void SetAreaActive(const Point& point, bool isActive) const {
        Services::Get<BattleAreaService>().SetActive(NavigationType::Enemy, _data->GetAreaHandle(ActivityOf(point)), isActive);
    }

    // The parameters are taken by value, since a coroutine can outlive its caller's locals. The
    // core is kept in _cores, where Update can reach it through EndFight when a remove zone stops
    // the routine before its last line.
    Routine KillRoutine(Ref<Point> point, std::vector<BanditSpawnGroupHandle> groups) {
        KillBanditGroupsCore& core = *(_cores[point] = Make<KillBanditGroupsCore>(
                                           ActivityOf(*point), groups, KillBanditGroupsCore::Settings{.ShouldShowTutorial = true}));
        co_await core.FightRoutine();
        co_await core.CompleteRoutine();
        EndFight(point);
    }

    Uses<BattleAreaActivityDataService> _data;

private:
    // Called at the end of KillRoutine, or from Update once the routine was stopped. Removing the
    // core destroys it, so references to it end here.
    void EndFight(Ref<Point> point) {
        _cores[point]->Stop();
        _cores.Remove(point);
        SetAreaActive(*point, false);
        Services::Get<BattleAreaActivityService>().Stop(NavigationType::LocalQuest, ActivityOf(*point));
    }

    std::vector<Ref<RemovePoint>> _removePoints;
    OrderedMap<Ref<Point>, Own<KillBanditGroupsCore>> _cores;
};

class DebugBanditPointsController final
    : public FightPointsController<DebugBanditSpawnPoint, DebugRemoveBanditsPoint, DebugEnemySpawnData> {
    void FillWindow(const DebugBanditSpawnPoint& point) override {
        UIDebugBanditPage::InitSpawnData data{.Title = "BANDIT SPAWN", .MaxLevel = MaxBanditLevel, .MaxModifiers = 2};
        // The buttons follow the order of BanditItems, so Run can use the chosen index on that
        // list. An Id such as BanditArcher_new is cut to Archer.
        for (const auto& bandit : point.SpawnList->BanditItems)
            data.EnemyTypes.push_back(Spaced(Replaced(Replaced(bandit.Config->Id, "_new", ""), "Bandit", "")));
        for (const auto& modifier : point.ModifierConfigs)
            data.EnemyModifiers.push_back(std::get<std::string>(FactIn(modifier.Kind(), &*modifier, "AssetId").value()));
        SpawnWindow().SetInitData(data);
    }

    Routine Run(Ref<DebugBanditSpawnPoint> point, DebugEnemySpawnData values) override {
        const auto& bandit = point->SpawnList->BanditItems.at(size_t(values.EnemyTypeIndex));
        NpcModifierConfigList modifiers;
        for (int index : values.ModifiersIndexes) modifiers.push_back(&point->ModifierConfigs.at(size_t(index)));
        std::vector<BanditSpawnGroupHandle> groups;
        // Every point of every group gets the same request: two groups of three points make six.
        // All are added before the area is switched on.
        for (const Ref<BanditSpawnGroup>& group : point->SpawnGroups) {
            groups.push_back(Services::Get<SceneBattleAreaActivities>().GetGroupHandle(*group));
            for (BanditSpawnPointHandle post : _data->GetPointHandles(groups.back()))
                Services::Get<BanditSpawnRequestProvider>().Add(post, bandit.Config, bandit.BanditPrefab, values.Level, modifiers);
        }
        SetAreaActive(*point, true);
        co_await KillRoutine(point, std::move(groups));
    }
};

class DebugBattleAreaPointsController final
    : public FightPointsController<DebugBanditSpawnLayoutPoint, DebugRemoveLayoutPoint, DebugBattleAreaSpawnData> {
    void FillWindow(const DebugBanditSpawnLayoutPoint& point) override {
        UIDebugSpawnAreaPage::InitSpawnData data{.Title = "BATTLE AREA SPAWN", .MaxLevel = MaxBanditLevel};
        // A button's position is the LayoutIndex given to Start, so no layout may be skipped here.
        for (const BattleAreaActivityLayout* layout : point.Activity().Layouts())
            data.SpawnLayers.push_back(UpperCased(Spaced(Replaced(layout->GetObject().Name(), "Bandits_", " "))));
        SpawnWindow().SetInitData(data);
    }

    Routine Run(Ref<DebugBanditSpawnLayoutPoint> point, DebugBattleAreaSpawnData values) override {
        Services::Get<BattleAreaActivityService>().Start(NavigationType::Enemy, ActivityOf(*point), values.LayoutIndex, values.Level);
        auto groups = _data->GetAllGroupHandles(ActivityOf(*point));
        co_await KillRoutine(point, {groups.begin(), groups.end()});
    }
};

class DebugWeaponPointsController final : public SpawnPointsController<DebugWeaponSpawnPoint, DebugWeaponSpawnData> {
    WeaponSpecification SpecificationOf(const DebugWeaponSpawnData& values) const {
        WeaponSpecification weapon;
        weapon.WeaponID = _catalogue.GetIds().at(size_t(values.WeaponTypeIndex));
        weapon.Level = values.Level;
        weapon.Upgrade = values.UpgradeLevel;
        weapon.Rarity = Rarity(values.RarityIndex);
        return weapon;
    }

    bool CanRun(const DebugWeaponSpawnData& values) const override { return _catalogue.IsKnown(SpecificationOf(values)); }

    void FillWindow(const DebugWeaponSpawnPoint&) override { ShowSelection({.Level = 1}); }

    // Fills the page for one choice and passes a callback that runs this method again when another
    // type or rarity is picked. That rebuilds the rarities, icon and name, while level and upgrade
    // are carried over.
    void ShowSelection(const DebugWeaponSpawnData& values) {
        WeaponSpecification weapon = SpecificationOf(values);
        // AvailableRarityIndexes starts as a present but empty list. Left as an empty optional, it
        // would make the grid show every rarity, and the push_back through it would be undefined.
        UIDebugWeaponPage::InitSpawnData data{.Title = "WEAPON SPAWN",
            .SelectedWeaponType = values.WeaponTypeIndex,
            .MinLevel = 1,
            .MaxLevel = 100,
            .SelectedLevel = values.Level,
            .MaxUpgrade = 25,
            .SelectedUpgrade = values.UpgradeLevel,
            .SelectedRarity = values.RarityIndex,
            .AvailableRarityIndexes = std::vector<int>(),
            .BackGroundColor = Content::Only<WeaponAssets>().GetBackgroundColor(weapon.Rarity)};
        for (const std::string& id : _catalogue.GetIds()) data.WeaponTypes.push_back(UpperCased(Spaced(Replaced(id, "weapon_", ""))));
        // The grid compares these numbers with button positions, and SpecificationOf casts a
        // position back to Rarity, so the enum's values must run 0, 1, 2 in the order MembersOf
        // lists them.
        for (auto [rarity, name] : MembersOf<Rarity>()) {
            data.RarityTypes.emplace_back(name);
            if (_catalogue.HasRarity(weapon.WeaponID, rarity)) data.AvailableRarityIndexes->push_back(int(rarity));
        }
        if (CanRun(values)) {
            data.WeaponIcon = _catalogue.GetIcon(weapon);
            data.WeaponName = _catalogue.GetName(weapon);
        }
        SpawnWindow().SetInitData(data, [this] {
            DebugSpawnValues chosen = SpawnWindow().GetSpawnValues();
            if (const auto* now = std::get_if<DebugWeaponSpawnData>(&chosen)) ShowSelection(*now);
        });
    }

    Routine Run(Ref<DebugWeaponSpawnPoint> point, DebugWeaponSpawnData values) override {
        Vector3 forward = Services::Get<PlayerService>().Player().GetObject().Forward();
        // The y part is dropped so that the throw is level. The rest is not brought back to unit
        // length: a forward of (0.6, 0.8, 0) gives (1.2, 0, 0), shorter than the 2 of a level
        // look.
        co_await Services::Get<RewardApplyService>().ApplyDirectionalCollectableRewardRoutine(
            Reward::CreateWithWeaponSpecification(SpecificationOf(values)), point->GetObject().Position(),
            Vector3(forward.x, 0, forward.z) * 2);
        // Keeps the zone busy for three seconds after the reward routine.
        co_await Seconds(3);
    }

    const WeaponConfigCollection& _catalogue = Content::Only<WeaponConfigCollection>();
};

} // namespace

// Defined here because the header only forward-declares DebugPointsController, and destroying the
// owned controllers needs the full class.
DebugBanditSpawnerService::DebugBanditSpawnerService() = default;
DebugBanditSpawnerService::~DebugBanditSpawnerService() = default;

void DebugBanditSpawnerService::OnStart() {
    _controllers.push_back(Make<DebugBanditPointsController>());
    _controllers.push_back(Make<DebugBattleAreaPointsController>());
    _controllers.push_back(Make<DebugWeaponPointsController>());
}

void DebugBanditSpawnerService::AddScene(Scene scene) {
    for (const auto& controller : _controllers) controller->AddScene(scene);
    for (auto* activator : scene.Components<TestSceneBattleAreaActivator>(Inactive::Skip))
        activator->StartRoutine(activator->ActivateAreas());
}

void DebugBanditSpawnerService::OnUpdate() {
    auto& player = Services::Get<PlayerService>();
    if (!player.HasPlayer()) return;
    for (const auto& controller : _controllers) controller->Update(player.Player().GetObject().Position());
    // The controllers share one window, so it is hidden only when none has the player in a zone. A
    // controller hiding it for itself would close another's page.
    if (std::ranges::none_of(_controllers, [](const auto& controller) { return controller->IsOnPoint; })) SpawnWindow().Hide();
}

} // namespace Vantor
