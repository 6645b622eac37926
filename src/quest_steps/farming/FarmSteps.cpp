#include "construction/farming/FarmService.h"
#include "construction/farming/HeavyFarmService.h"
#include "core/persistence/ResourceService.h"
#include "navigation/guidance/GuidanceMark.h"
#include "navigation/guidance/NavigationAssets.h"
#include "platform/content/Content.h"
#include "platform/time/Clock.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/farming/FarmConfigs.h"
#include "quests/hud/QuestViewModel.h"
#include "quests/hud/SubElementsController.h"
#include "quests/resource_lines/ResourceLines.h"
#include "quests/steps/SegmentFactory.h"
#include "story/LastingSteps.h"

#include <algorithm>
#include <utility>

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

// The same resource may be listed twice.
bool WalletHolds(const std::vector<ResourceAmount>& amounts) {
    return std::ranges::all_of(amounts, [&](const ResourceAmount& wanted) {
        int sum = 0;
        for (const ResourceAmount& other : amounts) sum += other.Type == wanted.Type ? other.Amount : 0;
        return Services::Get<ResourceService>().Get(wanted.Type) >= sum;
    });
}

// Spawns manual nodes and leads the player from one to the next until all are broken.
class FarmRespawnableItems final : public RoutineSegment<FarmRespawnableItemsConfig>, public IQuestsViewHandler {
public:
    using RoutineSegment::RoutineSegment;

    std::string_view GetQuestAnnouncerText() const override { return {}; }

private:
    Routine Run() override {
        constexpr float busyTime = 10; // seconds after a break in which the step counts as running
        auto& farm = Services::Get<FarmService>();
        for (const std::string& id : _config.FarmSpawnPointIds)
            if (farm.IsFarmedSpawnable(id)) farm.SpawnFarmItems({&id, 1}); // a request for a standing node would respawn it once broken
        std::vector<MarkedNode> nodes = MarkNodes(_config.FarmSpawnPointIds, _context.Layer, _context.Type);
        GuidanceMark central;
        Undo release([&] {
            central.Remove();
            ReleaseNodes(nodes);
        });
        const MarkedNode* goal = nullptr;
        double busyUntil = 0;
        ShowProgress(0);
        for (int shown = 0;; co_await NextFrame()) {
            for (MarkedNode& node : nodes) UpdateNode(node);
            int broken = int(std::ranges::count(nodes, true, &MarkedNode::IsBroken));
            if (std::exchange(shown, broken) != broken) {
                ShowProgress(broken);
                busyUntil = Clock::Time() + busyTime;
            }
            auto next = std::ranges::find(nodes, false, &MarkedNode::IsBroken);
            if (next == nodes.end()) co_return;
            if (std::exchange(goal, &*next) != &*next) {
                central.Remove();
                central = GuidanceMark(_context.Layer, "Central", next->Position);
                central.StartGuiding(_context.Type);
            }
            _status = Clock::Time() < busyUntil ? QuestStatus::Running : QuestStatus::Standby;
        }
    }

    // After a restart of the step, the broken nodes of the last run may still be falling apart.
    static void UpdateNode(MarkedNode& node) {
        const auto& farm = Services::Get<FarmService>();
        bool isStanding = !farm.IsFarmedSpawnable(node.Id);
        node.HasAppeared |= isStanding;
        if (node.IsBroken || isStanding || !(node.HasAppeared || farm.IsFarmed(node.Id))) return;
        node.IsBroken = true;
        node.Mark.Remove();
    }

    void ShowProgress(int broken) const {
        const auto& icon = Content::Only<NavigationAssets>().FarmSpecificQuestIcon;
        if (_context.Model) _context.Model->HeaderElementModel = ProgressRow(icon, broken, int(_config.FarmSpawnPointIds.size()));
    }
};

// Leads the player to a cluster of nodes and completes when one of them is broken.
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
        co_await Until(isAnyBroken);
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
    void Act() override { Services::Get<HeavyFarmService>().SetFarmable(_config.Farmable); }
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
