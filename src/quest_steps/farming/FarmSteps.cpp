#include "construction/constructs/ConstructConfigs.h"
#include "construction/farming/FarmItemConfig.h"
#include "construction/farming/FarmService.h"
#include "construction/farming/HeavyFarmService.h"
#include "core/persistence/StateServices.h"
#include "economy/rewards/ResourceAssets.h"
#include "economy/rewards/ResourceService.h"
#include "navigation/guidance/GuidanceMark.h"
#include "navigation/guidance/NavigationAssets.h"
#include "platform/data/Content.h"
#include "player/hub/Player.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/farming/FarmConfigs.h"
#include "quests/hud/QuestViewModel.h"
#include "quests/hud/SubElementsController.h"
#include "quests/resource_lines/ResourceLines.h"
#include "quests/steps/SegmentFactory.h"
#include "story/LastingSteps.h"

#include <algorithm>
#include <optional>

namespace Vantor {

namespace {

// A node that a step asks for. It has a pointer and is never culled until it is released.
struct MarkedNode {
    const std::string& Id;
    Vector3 Position;
    GuidanceMark Mark;
    bool HasAppeared = false, IsBroken = false;
};

std::vector<MarkedNode> MarkNodes(const std::vector<std::string>& ids, const NavigationLayer& layer, NavigationType look) {
    auto& farm = Services::Get<FarmService>();
    std::vector<MarkedNode> nodes;
    for (const std::string& id : ids) {
        FarmTarget target = farm.GetFarmSpawnPoint(id);
        farm.SetCullEnabled(id, false);
        nodes.push_back({id, target.Position, GuidanceMark(layer, Format("CullingPoint_{0}", nodes.size()), target.Position)});
        nodes.back().Mark.ShowPointer(look, target.PointerHeightOffset);
    }
    return nodes;
}

void ReleaseNodes(std::vector<MarkedNode>& nodes) {
    for (MarkedNode& node : nodes) {
        node.Mark.Remove();
        Services::Get<FarmService>().SetCullEnabled(node.Id, true);
    }
}

// Decides which nodes count for a step besides its own, and counts those that break. To the player a crate is a crate. Only the story
// leaves out those that break more easily, because it needs what is in the others.
class Lookalikes final : public Owner {
public:
    Lookalikes(const std::vector<std::string>& ids, QuestKind quest) : _quest(quest) {
        auto& farm = Services::Get<FarmService>();
        for (const std::string& id : ids)
            if (const FarmItemConfig* kind = farm.GetFarmSpawnPoint(id).Kind; !Contains(_asked, kind)) _asked.push_back(kind);
        farm.NodeBroken().Subscribe(
            *this, [this, &ids](const FarmSpawnPoint& broken) { Broken += !Contains(ids, broken.Id()) && Include(broken.Config()); });
    }

    bool Include(const FarmItemConfig& kind) const {
        return std::ranges::any_of(_asked, [&](const FarmItemConfig* asked) {
            return kind.View == asked->View && (_quest == QuestKind::Local || kind.Balance().MaxHealth >= asked->Balance().MaxHealth);
        });
    }

    int Broken = 0;

private:
    QuestKind _quest;
    std::vector<const FarmItemConfig*> _asked;
};

// The same resource may be listed twice.
bool WalletHolds(const std::vector<ResourceAmount>& amounts) {
    return std::ranges::all_of(amounts, [&](const ResourceAmount& wanted) {
        int sum = 0;
        for (const ResourceAmount& other : amounts) sum += other.Type == wanted.Type ? other.Amount : 0;
        return Services::Get<ResourceService>().Get(wanted.Type) >= sum;
    });
}

// Leads the player to the nearest node that a step counts, be it one of its own or a lookalike.
class WayToNearest final {
public:
    WayToNearest(const NavigationLayer& layer, NavigationType type, const Lookalikes& others)
        : _layer(layer), _type(type), _others(others) {}

    void Update(const std::vector<MarkedNode>& nodes) { // some of them must stand
        FarmTarget nearest = FindNearest(nodes);
        if (_goal == nearest.Position) return;
        _goal = nearest.Position;
        _mark.Remove();
        _mark = GuidanceMark(_layer, "Central", nearest.Position);
        _mark.StartGuiding(_type);
        if (!Contains(nodes, nearest.Position, &MarkedNode::Position)) _mark.ShowPointer(_type, nearest.PointerHeightOffset);
    }

    void Remove() { _mark.Remove(); }

private:
    FarmTarget FindNearest(const std::vector<MarkedNode>& nodes) const {
        constexpr float clearlyNearer = 4; // m, or the arrow would swing to and fro between two
        std::vector<FarmTarget> standing;
        for (const MarkedNode& node : nodes)
            if (!node.IsBroken) standing.push_back({node.Position});
        Services::Get<FarmService>().GetStandingTargets([this](const FarmItemConfig& kind) { return _others.Include(kind); }, standing);
        Vector3 player = Services::Get<Player>().Position();
        return *std::ranges::min_element(standing, {},
            [&](const FarmTarget& target) { return Distance(target.Position, player) - (_goal == target.Position ? clearlyNearer : 0); });
    }

    const NavigationLayer& _layer;
    NavigationType _type;
    const Lookalikes& _others;
    GuidanceMark _mark;
    std::optional<Vector3> _goal;
};

// Spawns manual nodes and leads the player from one to the next until so many are broken, these or others of the same look.
class FarmRespawnableItems final : public RoutineSegment<FarmRespawnableItemsConfig>, public IQuestsViewHandler {
public:
    using RoutineSegment::RoutineSegment;

    std::string_view GetQuestAnnouncerText() const override { return {}; }

private:
    Routine Run() override {
        constexpr float busyTime = 10, lookEvery = 0.5f; // seconds after a break in which the step counts as running; seconds
        auto& farm = Services::Get<FarmService>();
        const std::vector<std::string>& ids = _config.FarmSpawnPointIds;
        int wanted = int(ids.size());
        for (const std::string& id : ids)
            if (farm.IsFarmedSpawnable(id)) farm.SpawnFarmItems({&id, 1}); // a request for a standing node would respawn it once broken
        std::vector<MarkedNode> nodes = MarkNodes(ids, _context.Layer, _context.Type);
        Lookalikes others(ids, _context.Kind);
        WayToNearest way(_context.Layer, _context.Type, others);
        Undo release([&] {
            way.Remove();
            ReleaseNodes(nodes);
        });

        auto countBroken = [&] {
            for (MarkedNode& node : nodes) {
                if (node.IsBroken) continue;
                bool isStanding = !farm.IsFarmedSpawnable(node.Id);
                node.HasAppeared |= isStanding;
                if (isStanding || !(node.HasAppeared || farm.IsFarmed(node.Id))) continue;
                node.IsBroken = true;
                node.Mark.Remove();
            }
            return std::min(int(std::ranges::count(nodes, true, &MarkedNode::IsBroken)) + others.Broken, wanted);
        };
        int shown = 0;
        double nextLook = 0;
        ShowProgress(shown);
        for (double busyUntil = 0;; co_await NextFrame()) {
            int broken = countBroken();
            if (broken != std::exchange(shown, broken)) {
                ShowProgress(broken);
                busyUntil = Clock::Time() + busyTime;
                nextLook = 0;
            }
            if (broken == wanted) co_return;
            if (Clock::Time() >= nextLook) {
                way.Update(nodes);
                nextLook = Clock::Time() + lookEvery;
            }
            _status = Clock::Time() < busyUntil ? QuestStatus::Running : QuestStatus::Standby;
        }
    }

    void ShowProgress(int broken) const {
        const auto& icon = Content::Only<NavigationAssets>().FarmSpecificQuestIcon;
        if (_context.Model) _context.Model->HeaderElementModel = ProgressRow(icon, broken, int(_config.FarmSpawnPointIds.size()));
    }
};

// Leads the player to a cluster of nodes and completes when one of them is broken, or another of the same look.
class FarmSpecificItems final : public RoutineSegment<FarmSpecificItemsConfig>, public IQuestsViewHandler {
public:
    using RoutineSegment::RoutineSegment;

    std::string_view GetQuestAnnouncerText() const override { return {}; }

private:
    Routine Run() override {
        auto& farm = Services::Get<FarmService>();
        auto isAnyBroken = [&] {
            return std::ranges::any_of(_config.FarmSpawnPointIds, [&](const std::string& id) { return farm.IsFarmed(id); });
        };
        if (isAnyBroken()) co_return;
        GuidanceMark central(_context.Layer, "Central", farm.GetFarmSpawnPoint(_config.CentralFarm).Position + _config.ShiftHelp);
        central.StartGuiding(NavigationType::QuestLine);
        std::vector<MarkedNode> nodes = MarkNodes(_config.FarmSpawnPointIds, _context.Layer, NavigationType::Enemy);
        Undo release([&] {
            central.Remove();
            ReleaseNodes(nodes);
        });
        Lookalikes others(_config.FarmSpawnPointIds, _context.Kind);
        for (int shown = -1; !isAnyBroken() && others.Broken == 0; co_await NextFrame()) ShowPurpose(shown);
        if (_context.Model) _context.Model->HeaderElementModel.reset();
    }

    // The row tells what the nodes are broken for.
    void ShowPurpose(int& shown) const {
        std::span<const ResourceAmount> cost = GetConstructConfigs().GetWorkbenchBuildCost(_config.ForWorkbench);
        if (cost.empty() || !_context.Model) return;
        auto [type, needed] = cost.front();
        int held = std::min(Services::Get<ResourceService>().Get(type), needed);
        if (std::exchange(shown, held) == held) return;
        const auto& icon = Content::Only<ResourceAssets>().TypeBindings.Get(type).WhiteOutlineSprite;
        _context.Model->HeaderElementModel = ProgressRow(icon, held, needed);
    }
};

// Switches the culling of some nodes. The setting outlasts the step.
class SetFarmCullingItems final : public RoutineSegment<SetFarmCullingItemsConfig> {
public:
    using RoutineSegment::RoutineSegment;

private:
    Routine Run() override {
        for (const std::string& id : _config.FarmSpawnPointIds) Services::Get<FarmService>().SetCullEnabled(id, _config.Enabled);
        _status = QuestStatus::Standby;
        co_await NextFrame();
    }
};

class AllowHeavyFarm final : public InstantSegment<AllowHeavyFarmConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override { Services::Get<HeavyFarmService>().SetFarmable(true); }
};

// Shows a line for each resource until the wallet holds them all.
class WaitForResourceGather final : public RoutineSegment<WaitForResourceGatherConfig>, public IQuestsViewHandler {
public:
    using RoutineSegment::RoutineSegment;

    std::string_view GetQuestAnnouncerText() const override { return _config.Title; }

private:
    Routine Run() override {
        auto& lines = Services::Get<SubElementsController>();
        _status = QuestStatus::Standby;
        ShowResourceLines(_config.Resources, nullptr);
        Undo clear([&] { lines.Clear(); });
        co_await Until([this] { return WalletHolds(_config.Resources); });
    }
};

// Takes all or nothing: while the wallet is short, the step waits. It is complete as soon as it has taken something, so no save can lie
// between the two.
class TakeResource final : public Segment<TakeResourceConfig> {
public:
    using Segment::Segment;

    void Start() override {
        _status = QuestStatus::Standby;
        if (!TryPay()) Play(WaitAndPay());
    }

private:
    bool TryPay() {
        if (!WalletHolds(_config.TakeResourceAmounts)) return false;
        for (auto [type, amount] : _config.TakeResourceAmounts) Services::Get<ResourceService>().Spend(type, amount);
        _status = QuestStatus::Completed;
        return true;
    }

    Routine WaitAndPay() {
        while (!TryPay()) co_await NextFrame();
    }
};

} // namespace

void AddFarmSteps() {
    AddSegments<FarmRespawnableItems, FarmSpecificItems, SetFarmCullingItems, AllowHeavyFarm, WaitForResourceGather, TakeResource>();
}

} // namespace Vantor
