/*
 * Checks the battle areas of a built level and adds each breach of a rule to a list of problems
 * instead of stopping at the first. The constructor collects solid colliders and district
 * rectangles from all parts, and Check then walks the activities and spawn points. That walk also
 * records the layouts it meets, which the later checks of the flow and mission configs compare
 * with the names they use. The order of these steps must therefore stay.
 */
#include "bandits/battle_areas/BattleAreaRules.h"

#include "activities/robbery_missions/RobberyMissionsConfig.h"
#include "app/scenes/AppScenes.h"
#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "bandits/battle_areas/flow/BattleAreaFlowConfig.h"
#include "cameras/scripted/DirectionArea.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/Layers.h"
#include "economy/loot_chests/LootChestView.h"
#include "platform/base/Text.h"
#include "platform/physics/Collider.h"
#include "world/culling/UpdatesCullingService.h"
#include "world/districts/DistrictView.h"

namespace Vantor {

namespace {

class BattleAreaRules {
public:
    // Everything is gathered before any check runs, so a bandit or chest in one part is also
    // measured against solids from the other parts.
    BattleAreaRules(std::span<const BuiltScene* const> parts, Problems& problems) : _parts(parts), _problems(problems) {
        ForEach<Collider>([this](const Collider& collider) {
            // One bit stands for each layer that counts as solid. The shift below binds tighter
            // than the &, so a collider on layer 3 is tested against 1 << 3 = 8.
            constexpr uint32_t solid = MaskOf(Layer::Default, Layer::Walls, Layer::Props);
            if (collider.LocalBox() && !collider.IsTrigger() && (solid & 1u << collider.GetObject().Layer())) _solids.push_back(&collider);
        });
        ForEach<DistrictView>([this](const DistrictView& view) {
            for (const AreaChecker* area : view.Areas()) _districts.push_back(ToXZ(area->GetBounds()));
        });
    }

    void Check() {
        ForEach<BattleAreaActivity>([this](const BattleAreaActivity& activity) { CheckActivity(activity); });
        // Looks for points from the bottom up, since CheckLayout starts at the layouts and would
        // never meet a point that lies outside them.
        ForEach<BanditSpawnPoint>([this](const BanditSpawnPoint& point) {
            auto* group = point.GetObject().FindUp<BanditSpawnGroup>(Inactive::Include);
            auto* layout = group ? group->GetObject().FindUp<BattleAreaActivityLayout>(Inactive::Include) : nullptr;
            if (!layout || !layout->GetObject().FindUp<BattleAreaActivity>(Inactive::Include))
                Add(point, "a BanditSpawnPoint belongs below a group of an activity's layout");
        });
        // A level in which no activity was recorded has nothing for the flow to name, so the flow
        // check is left out.
        if (!_layoutCounts.empty()) CheckFlow();
        // LevelIndex reads the first part, so there must be one.
        if (!_parts.empty()) CheckMissions();
    }

private:
    // Sets _part before each part's components are visited, because Add takes the file and source
    // line from it. Inactive objects are included, so sleeping layouts are checked too.
    template <class T, class F> void ForEach(F act) {
        for (const BuiltScene* part : _parts) {
            _part = part;
            std::vector<T*> found;
            for (const Object* root : part->Roots) root->FindAllDown(found, Inactive::Include);
            for (const T* component : found) act(*component);
        }
    }

    void Add(const Component& thing, std::string_view text) { _problems.AddAt(_part->File, _part->SourceOf(thing.GetObject()).Line, text); }

    void CheckActivity(const BattleAreaActivity& activity) {
        const auto* area = activity.GetObject().Find<BattleArea>();
        if (!area) return Add(activity, "an activity needs a BattleArea on its object");
        // The id is tried under guard first, so a missing one becomes a problem in the list and
        // the calls below can rely on it.
        if (!Guarded("Checking a battle area", [&] { activity.GetId(); })) return Add(activity, "an activity needs an id");
        const std::string& id = activity.GetId();
        // Recorded before the remaining checks, so an activity that fails one of them is still
        // known to CheckFlow.
        _layoutCounts[id] = activity.LayoutCount();

        Vector2 center = ToXZ(SceneBattleAreaActivities::CalculateAreaCenter(activity));
        // Levels without districts skip this rule.
        if (!_districts.empty() && std::ranges::none_of(_districts, [&](const Rect& district) { return district.Contains(center); }))
            Add(activity, Format("the groups of {0} lie in no district", id));
        if (AllBelow<DirectionArea>(activity).empty()) Add(activity, Format("{0} has no DirectionArea", id));

        std::vector<Rect> bounds;
        for (const Ref<AreaChecker>& checker : area->AreaCheckers()) bounds.push_back(ToXZ(checker->GetBounds()));
        // Each rectangle's far corner is measured from every rectangle's near corner, itself
        // included, so the largest result is the extent of them all. With x from 0 to 10 and from
        // 30 to 45, the pairs give 10, -20, 45 and 15, and 45 is the full width. The first pair
        // beyond the limit ends this activity's check, so it is told once and its layouts and
        // chest are not looked at.
        for (const Rect& one : bounds)
            for (const Rect& other : bounds) {
                Vector2 across = one.Min + one.Size - other.Min;
                if (std::max(across.x, across.y) > Content::Only<UpdatesCullingConfig>().Distance)
                    return Add(activity, Format("{0} is wider than bandits live around the player", id));
            }
        for (const BattleAreaActivityLayout* layout : activity.Layouts()) CheckLayout(id, *layout, bounds);
        if (const LootChestView* chest = area->LootChestView()) CheckChest(id, *chest);
    }

    void CheckChest(const std::string& id, const LootChestView& chest) {
        constexpr float offSolids = 2; // metres
        for (const Collider* solid : _solids) {
            // The chest's own colliders would otherwise count as too near.
            if (solid->GetObject().FindUp<LootChestView>(Inactive::Include) == &chest) continue;
            if (DistanceTo(*solid, chest.GetObject().Position() + WorldUp * 0.5f) < offSolids)
                Add(chest, Format("the chest of {0} stands too near {1}", id, solid->GetObject().Name()));
        }
    }

    void CheckLayout(const std::string& id, const BattleAreaActivityLayout& layout, const std::vector<Rect>& bounds) {
        constexpr float offRim = 1.9f, offSolids = 1.5f, apart = 4; // metres
        std::string name = id + "/" + layout.GetObject().Name();
        // The same "activity/layout" form is built in CheckMissions, so both must change together.
        _layoutNames.Add(name);
        std::vector<BanditSpawnPoint*> points = AllBelow<BanditSpawnPoint>(layout);
        if (points.empty()) Add(layout, name + " has no bandits");
        if (layout.NpcModifierCount() > 0 && !layout.NpcModifierConfigPool()) Add(layout, name + " draws perks without a pool");

        for (const BanditSpawnPoint* point : points) {
            Vector3 place = point->Position();
            auto tell = [&](std::string_view what) {
                Add(*point, Format("{0}: the bandit at {1:0.#}, {2:0.#} stands too near {3}", name, place.x, place.z, what));
            };
            // Steps 1.9 metres from the bandit and asks whether any of the area's rectangles holds
            // that place. A border between overlapping rectangles is thus not taken for the rim.
            auto isInside = [&](Vector2 way) {
                return std::ranges::any_of(bounds, [&](const Rect& rect) { return rect.Contains(ToXZ(place) + way * offRim); });
            };
            // Probes along both ground axes. In a single rectangle with x from 0 to 10, a bandit
            // at x = 3 passes with probes at 1.1 and 4.9, while one at x = 1.5 fails because its
            // probe lands at -0.4.
            if (!std::ranges::all_of(std::array<Vector2, 4>{{{1, 0}, {-1, 0}, {0, 1}, {0, -1}}}, isInside)) tell("the area's rim");
            for (const Collider* solid : _solids)
                if (DistanceTo(*solid, place + WorldUp * 0.5f) < offSolids) tell(solid->GetObject().Name());
            // Compares points of the same layout, so bandits of different layouts may share a
            // place. A pair that is too close is told twice, once at each point.
            for (const BanditSpawnPoint* other : points)
                if (other != point && Distance(other->Position(), place) < apart) tell("another");
        }
    }

    // Clamps the place to the box in the collider's own space, where its sides are aligned with
    // the axes, and measures in world space so that rotation and scale count. For an unscaled box
    // with half sizes of 1, local (3, 0.5, 0) clamps to (1, 0.5, 0), which is 2 metres away. A
    // place inside the box clamps to itself and gives 0.
    static float DistanceTo(const Collider& solid, Vector3 place) {
        // The solid must have a local box; the constructor keeps no others in _solids.
        auto [center, half] = *solid.LocalBox();
        Vector3 local = solid.GetObject().PointToLocal(place) - center;
        Vector3 nearest{std::clamp(local.x, -half.x, half.x), std::clamp(local.y, -half.y, half.y), std::clamp(local.z, -half.z, half.z)};
        return Distance(solid.GetObject().PointToWorld(nearest + center), place);
    }

    // Finds the level by the file name of the first part, without folder and extension, so _parts
    // must not be empty.
    int LevelIndex() const { return AppScenes::FindLevelIndex(std::filesystem::path(_parts.front()->File).stem().string()); }

    // A mission whose fight is missing from its island could never be won.
    void CheckMissions() {
        if (!AppScenes::IsIslandScene(LevelIndex())) return;
        for (const auto& mission : Content::Only<RobberyMissionsConfig>().GetIslandConfig(LevelIndex()).Layouts)
            for (const auto& [id, layouts] : mission.BattleAreaLayouts)
                for (const std::string& layout : layouts)
                    if (!_layoutNames.Contains(id + "/" + layout))
                        _problems.AddAt(
                            _parts.front()->File, 1, Format("a mission names {0}/{1}, which this island does not have", id, layout));
    }

    void CheckFlow() {
        const std::string& file = _parts.front()->File;
        // Valid indices run from 0 to the count less one: with 3 layouts, 2 passes and 3 is
        // reported. An unknown activity counts as having 0 layouts, so every index fails.
        auto need = [&](const std::string& id, int layoutIndex) {
            if (layoutIndex < 0 || layoutIndex >= _layoutCounts.ValueOr(id))
                _problems.AddAt(file, 1, Format("BattleAreaFlow names layout {0} of {1}, which this level does not have", layoutIndex, id));
        };
        OrderedSet<std::string> repeated;
        for (const FlowToCityIndex& flow : Content::Only<BattleAreaFlowConfig>().FlowToCityIndices) {
            if (flow.CityIndex != LevelIndex()) continue;
            // Segments of other kinds name no fight and are passed over.
            for (const OneTimeSegment& segment : flow.OneTimeSegments)
                if (const auto* fight = segment.SegmentConfig.As<OneTimeBattleAreaConfig>()) need(fight->Id, fight->LayoutIndex);
            for (const RepeatedBattleAreaConfig& area : flow.RepeatedBattleAreas) {
                for (int layoutIndex : area.LayoutIndex) need(area.Id, layoutIndex);
                // Add returns false for an id that is already in the set, which is how a second
                // entry for the same area is noticed.
                if (area.LayoutIndex.empty() || !repeated.Add(area.Id))
                    _problems.AddAt(file, 1, Format("BattleAreaFlow must repeat {0} once, with at least one layout", area.Id));
            }
        }
    }

    // Borrowed from the caller, as is _problems; CheckBattleAreas uses this object up within one
    // statement.
    std::span<const BuiltScene* const> _parts;
    Problems& _problems;
    const BuiltScene* _part = nullptr; // the one that is being walked
    std::vector<const Collider*> _solids;
    std::vector<Rect> _districts;
    OrderedMap<std::string, int> _layoutCounts; // by activity
    OrderedSet<std::string> _layoutNames; // "activity/layout"
};

} // namespace

void CheckBattleAreas(std::span<const BuiltScene* const> parts, Problems& problems) { BattleAreaRules(parts, problems).Check(); }

} // namespace Vantor
