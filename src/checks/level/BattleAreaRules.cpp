/*
 * Goes through the battle areas of one level and reports broken rules as problems at the object's
 * place in its scene file. Check looks at the activities first, as this fills the layout counts by
 * id and the set of names. The fight flow is then compared by index with the counts, and the
 * missions by name with the set, so neither may run earlier. A layout that only a config names has
 * no object, so it is reported for the level as a whole.
 */
#include "checks/level/BattleAreaRules.h"

#include "activities/battle_areas/BattleAreaFlowConfig.h"
#include "activities/robbery_missions/RobberyMissionsConfig.h"
#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "cameras/scripted/DirectionArea.h"
#include "checks/level/CheckedLevel.h"
#include "city_life/population/CitizenSpawnPoint.h"
#include "core/geometry/VectorExtensions.h"
#include "hud/minimap/GangAssets.h"
#include "platform/base/Text.h"
#include "platform/physics/Collider.h"
#include "world/culling/UpdatesCullingService.h"
#include "world/levels/AppScenes.h"
#include "world/props/LootChestView.h"

namespace Vantor {

namespace {

class BattleAreaRules {
public:
    explicit BattleAreaRules(const CheckedLevel& level) : _level(level) {}

    void Check() {
        for (const BattleAreaActivity* activity : _level.All<BattleAreaActivity>()) CheckActivity(*activity);
        for (const BanditSpawnPoint* point : _level.All<BanditSpawnPoint>()) {
            // Each search starts from the object found before, so the order counts: a layout that
            // lies only below the group does not pass. Switched-off parents are included.
            auto* group = point->GetObject().FindUp<BanditSpawnGroup>(Inactive::Include);
            auto* layout = group ? group->GetObject().FindUp<BattleAreaActivityLayout>(Inactive::Include) : nullptr;
            if (!layout || !layout->GetObject().FindUp<BattleAreaActivity>(Inactive::Include))
                Add(*point, "a BanditSpawnPoint belongs below a group of an activity's layout");
        }
        // Without any counted activity the flow is not compared at all. Missions are checked
        // regardless, since there a missing area is the very thing to report.
        if (!_layoutCounts.empty()) CheckFlow();
        CheckMissions();
    }

private:
    void Add(const Component& thing, std::string_view text) { _level.Need(false, thing, text); }

    void CheckActivity(const BattleAreaActivity& activity) {
        const auto* area = activity.GetObject().Find<BattleArea>();
        // Without an area or an id the later checks have nothing to work with, so the activity is
        // dropped after one report.
        if (!area) return Add(activity, "an activity needs a BattleArea on its object");
        if (!Guarded("Checking a battle area", [&] { activity.GetId(); })) return Add(activity, "an activity needs an id");
        const std::string& id = activity.GetId();
        _layoutCounts[id] = activity.LayoutCount();

        // The centre must lie in exactly one district rectangle: none and an overlap of two are
        // both reported. A level without districts skips this.
        if (!_level.Districts().empty() && _level.CountDistrictsAt(SceneBattleAreaActivities::CalculateAreaCenter(activity)) != 1)
            Add(activity, Format("the groups of {0} must lie in one district", id));
        if (!Content::Only<GangAssets>().GangBindings.Contains(activity.GangType()))
            Add(activity, Format("GangAssets lacks the gang of {0}", id));
        if (AllBelow<DirectionArea>(activity).empty()) Add(activity, Format("{0} has no DirectionArea", id));

        std::vector<Rect> bounds;
        for (const Ref<AreaChecker>& checker : area->AreaCheckers()) bounds.push_back(ToXZ(checker->GetBounds()));
        // The largest value over all pairs is the width of the whole: with x from 0 to 30 and from
        // 50 to 90, 90 - 0 gives 90. Pairing a rectangle with itself covers an area with one
        // checker. The first excess ends the checks of this activity, so it is reported once.
        for (const Rect& one : bounds)
            for (const Rect& other : bounds) {
                Vector2 across = one.Min + one.Size - other.Min;
                if (std::max(across.x, across.y) > Content::Only<UpdatesCullingConfig>().Distance)
                    return Add(activity, Format("{0} is wider than bandits live around the player", id));
            }
        KeepCitizensOut(id, bounds);
        for (const BattleAreaActivityLayout* layout : activity.Layouts()) CheckLayout(id, *layout, bounds);
        if (const LootChestView* chest = area->LootChestView()) CheckChest(id, *chest);
    }

    // Compares in plan only, so a spawn point above or below the area counts as inside it.
    void KeepCitizensOut(const std::string& id, const std::vector<Rect>& bounds) {
        for (const CitizenSpawnPoint* point : _level.All<CitizenSpawnPoint>())
            if (std::ranges::any_of(bounds, [&](const Rect& bound) { return bound.Contains(ToXZ(point->GetObject().Position())); }))
                Add(*point, Format("citizens keep out of {0}", id));
    }

    void CheckChest(const std::string& id, const LootChestView& chest) {
        constexpr float offSolids = 2; // metres
        // The chest is passed as the exception, or a collider of its own would count as too near.
        if (const Collider* solid = _level.FindSolidNear(chest.GetObject().Position(), offSolids, &chest.GetObject()))
            Add(chest, Format("the chest of {0} stands too near {1}", id, solid->GetObject().Name()));
    }

    void CheckLayout(const std::string& id, const BattleAreaActivityLayout& layout, const std::vector<Rect>& bounds) {
        constexpr float offRim = 1.9f, offSolids = 1.5f, apart = 4; // metres
        std::string name = id + "/" + layout.GetObject().Name();
        _layoutNames.Add(name);
        std::vector<BanditSpawnPoint*> points = AllBelow<BanditSpawnPoint>(layout);
        if (points.empty() && !layout.GetObject().FindUp<BattleArea>(Inactive::Include)->LootChestView())
            Add(layout, name + " has no bandits, and no chest to show");
        if (layout.NpcModifierCount() > 0 && !layout.NpcModifierConfigPool()) Add(layout, name + " draws perks without a pool");

        for (const BanditSpawnPoint* point : points) {
            Vector3 place = point->Position();
            auto tell = [&](std::string_view what) {
                Add(*point, Format("{0}: the bandit at {1:0.#}, {2:0.#} stands too near {3}", name, place.x, place.z, what));
            };
            // Each probe, 1.9 m away along a world axis, may lie in a different rectangle, so a
            // point on the seam of two adjoining checkers passes. At x = 1 in a rectangle from 0
            // to 10, the probe at -0.9 fails.
            auto isInside = [&](Vector2 way) {
                return std::ranges::any_of(bounds, [&](const Rect& rect) { return rect.Contains(ToXZ(place) + way * offRim); });
            };
            if (!std::ranges::all_of(std::array<Vector2, 4>{{{1, 0}, {-1, 0}, {0, 1}, {0, -1}}}, isInside)) tell("the area's rim");
            if (const Collider* solid = _level.FindSolidNear(place, offSolids)) tell(solid->GetObject().Name());
            // A close pair is reported twice, once at either point, as both run through this loop.
            for (const BanditSpawnPoint* other : points)
                if (other != point && Distance(other->Position(), place) < apart) tell("another");
        }
    }

    // A mission whose fight is missing from its island could never be won.
    void CheckMissions() {
        if (!AppScenes::IsIslandScene(_level.Index())) return;
        for (const auto& mission : Content::Only<RobberyMissionsConfig>().GetIslandConfig(_level.Index()).Layouts)
            for (const auto& [id, layouts] : mission.BattleAreaLayouts)
                for (const std::string& layout : layouts)
                    _level.Need(_layoutNames.Contains(id + "/" + layout),
                        Format("a mission names {0}/{1}, which this island does not have", id, layout));
    }

    void CheckFlow() {
        auto need = [&](const std::string& id, int layoutIndex) {
            // An unknown id counts as having no layouts, so every index fails. With 3 layouts, 0
            // to 2 pass.
            _level.Need(layoutIndex >= 0 && layoutIndex < _layoutCounts.ValueOr(id),
                Format("BattleAreaFlow names layout {0} of {1}, which this level does not have", layoutIndex, id));
        };
        // Declared outside the loop, so an id is also caught when two flow entries of this city
        // repeat it.
        OrderedSet<std::string> repeated;
        for (const FlowToCityIndex& flow : Content::Only<BattleAreaFlowConfig>().FlowToCityIndices) {
            if (flow.CityIndex != _level.Index()) continue;
            for (const OneTimeSegment& segment : flow.OneTimeSegments)
                if (const auto* fight = segment.SegmentConfig.As<OneTimeBattleAreaConfig>()) need(fight->Id, fight->LayoutIndex);
            for (const RepeatedBattleAreaConfig& area : flow.RepeatedBattleAreas) {
                for (int layoutIndex : area.LayoutIndex) need(area.Id, layoutIndex);
                _level.Need(!area.LayoutIndex.empty() && repeated.Add(area.Id),
                    Format("BattleAreaFlow must repeat {0} once, with at least one layout", area.Id));
            }
        }
    }

    const CheckedLevel& _level;
    OrderedMap<std::string, int> _layoutCounts; // by activity
    OrderedSet<std::string> _layoutNames; // "activity/layout"
};

} // namespace

void CheckBattleAreas(const CheckedLevel& level) { BattleAreaRules(level).Check(); }

} // namespace Vantor
