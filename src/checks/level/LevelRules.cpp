/*
 * Groups the built scenes into levels and runs every rule of a level on its parts. CheckLevels
 * sorts the parts and gives them to one LevelRules, whose Check runs the rules in turn; they all
 * read the same CheckedLevel and add to the same Problems. Rules about ids, districts and packs
 * look at components and configs. Those about solids and grounds first turn boxes into Solid
 * values and then compare them in pairs. The ids gathered on the way go to the story rules at the
 * end.
 */
#include "checks/level/LevelRules.h"

#include "activities/battle_areas/BattleAreaFlowConfig.h"
#include "app/flow/GameplayServicesInitter.h"
#include "checks/level/BattleAreaRules.h"
#include "checks/level/CheckedLevel.h"
#include "checks/level/MapRules.h"
#include "checks/level/StreetRules.h"
#include "checks/level/TextRules.h"
#include "checks/level/ViewRules.h"
#include "checks/story/StoryRules.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/NavMeshAreas.h"
#include "economy/loot_chests/SingleUnlockLootChestPresenter.h"
#include "platform/base/Tables.h"
#include "platform/navigation/NavSurface.h"
#include "platform/physics/Collider.h"
#include "platform/view/Renderers.h"
#include "player/respawn/PlayerRespawnPoint.h"
#include "quests/map/UIMapView.h"
#include "transport/spawning/ITransportSpawnPoint.h"
#include "world/districts/DistrictConfigs.h"
#include "world/districts/DistrictView.h"
#include "world/levels/AppScenes.h"
#include "world/levels/TestLevel.h"
#include "world/rendering/WorldBendController.h"
#include "world/streaming/SceneRootsProvider.h"
#include "world/streaming/WorldPreprocessConfig.h"
#include "world/utility/SceneObjectById.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

namespace {

std::string NameOf(const Object& thing) { return thing.Name().empty() ? "something" : thing.Name(); }

// Negative for a scene that is no numbered part; CheckLevels drops those, so the rules see real
// indexes.
int PartIndexOf(const BuiltScene* part) { return AppScenes::FindPartIndex(SceneNameOf(*part)); }

// A point of the ground that no pack holds. The packs' edges cut the ground into cells, and one point of each cell is tested.
std::optional<Vector2> FindHole(const Rect& ground, const std::vector<LevelsPack>& packs) {
    // With a ground from 0 to 10 in x and one pack from 0 to 6, the sorted edges are 0, 0, 6, 10.
    // The middles are 0, 3 and 8, and 8 lies in no pack. No edge runs through a cell, so one point
    // answers for the whole cell.
    std::vector<float> xs{ground.Min.x, ground.Min.x + ground.Size.x}, zs{ground.Min.y, ground.Min.y + ground.Size.y};
    for (const LevelsPack& pack : packs)
        for (Vector3 corner : {pack.PositionMin, pack.PositionMax}) xs.push_back(corner.x), zs.push_back(corner.z);
    std::ranges::sort(xs), std::ranges::sort(zs);
    for (size_t i = 0; i + 1 < xs.size(); ++i)
        for (size_t k = 0; k + 1 < zs.size(); ++k) {
            Vector2 place((xs[i] + xs[i + 1]) / 2, (zs[k] + zs[k + 1]) / 2);
            // Equal edges make cells without width, and packs that nearly meet leave slivers under
            // 1 cm; neither counts as a hole. Packs also reach past the ground, so cells outside
            // it are dropped.
            bool isReal = xs[i + 1] - xs[i] > 0.01f && zs[k + 1] - zs[k] > 0.01f && ground.Contains(place);
            if (isReal && std::ranges::none_of(packs, [&](const LevelsPack& pack) { return pack.Contains(place); })) return place;
        }
    return std::nullopt;
}

// True if the battle flow of any city lists the segment as a one-time one.
bool IsOneTimeSegment(std::string_view id) {
    return std::ranges::any_of(Content::Only<BattleAreaFlowConfig>().FlowToCityIndices,
        [&](const FlowToCityIndex& city) { return Contains(city.OneTimeSegments, id, &OneTimeSegment::Id); });
}

// A box that stands upright, however it is turned.
struct Solid {
    const BuiltScene* Part;
    BuiltScene::Source Source;
    Vector2 Middle, Along, Across; // unit vectors
    Vector2 Half;
    float Low, High;

    // Half the length of the footprint's shadow on the axis, which must be a unit vector. A box
    // with half sizes 2 and 1, seen at 45 degrees, reaches 0.71 * 2 + 0.71 * 1 = 2.12 m.
    float ReachAlong(Vector2 axis) const { return std::abs(Dot(axis, Along)) * Half.x + std::abs(Dot(axis, Across)) * Half.y; }

    // Two rectangles are apart exactly if a side direction of one of them separates them, so four
    // axes are enough. Two squares with half size 1 whose middles are 1.5 m apart along x overlap
    // by 1 + 1 - 1.5 = 0.5 m there and by 2 m across; the least, 0.5, is the result.
    float Covers(const Solid& other) const { // the overlap seen from above, in metres; 0 or less if they are apart
        float least = INFINITY;
        for (Vector2 axis : {Along, Across, other.Along, other.Across})
            least = std::min(least, ReachAlong(axis) + other.ReachAlong(axis) - std::abs(Dot(axis, other.Middle - Middle)));
        return least;
    }

    // The smallest of the overlaps in plan and in height, so a box that merely rests on another
    // gets 0 however much of it they share from above.
    float DepthIn(const Solid& other) const { return std::min(Covers(other), std::min(High, other.High) - std::max(Low, other.Low)); }
};

class LevelRules {
public:
    LevelRules(std::vector<const BuiltScene*> parts, Problems& problems) : _level(std::move(parts), problems), _problems(problems) {}

    void Check() {
        CheckParts();
        CheckBeginning();
        // The ids are collected here because CheckStory needs the full list below.
        LevelIds ids = CheckIds();
        CheckChests();
        CheckDistricts();
        CheckSolids();
        CheckGround();
        CheckBattleAreas(_level);
        CheckStreets(_level);
        CheckMap(_level);
        if (_level.IsStoryCity()) {
            CheckViews(_level);
            CheckTexts(_level);
        }
        if (!IsTestLevel()) CheckStory(_level, ids);
    }

private:
    bool IsTestLevel() const { return _level.Index() == TestLevelIndex; }

    template <class T> void NeedOne(size_t part, std::string_view name) {
        int count = 0;
        for (const T* component : _level.AllInPart<T>(part)) {
            _level.Need(++count == 1, *component, Format("a second {0}", name));
            _level.Need(IsActiveAsWritten(component->GetObject()), *component, Format("{0} must be active", name));
        }
        if (count == 0) _problems.AddAt(_level.Parts()[part]->File, 1, Format("{0} is missing", name));
    }

    void CheckParts() {
        // The parts are sorted, so the first index that differs from the count marks the gap. With
        // 00, 01 and 03 the third part has i = 2 and index 3, and part 02 is reported as missing.
        // The return ends this rule only; the others still run.
        for (int i = 0; const BuiltScene* part : _level.Parts()) {
            if (PartIndexOf(part) != i) return _problems.AddAt(part->File, 1, Format("part {0:00} before it is missing", i));
            NeedOne<SceneRootsProvider>(i++, "SceneRootsProvider");
        }
        NeedOne<GameplayServicesInitter>(0, "GameplayServicesInitter");
        NeedOne<WorldBendController>(0, "WorldBendController");
        for (const WorldBendController* bend : _level.AllInPart<WorldBendController>(0))
            _level.Need(bend->GetObject().FindUp<SceneRootsProvider>(Inactive::Include), *bend,
                "WorldBendController belongs below the SceneRootsProvider, which is on from the start");
    }

    // Services that a level cannot do without: they stand in its main part, or its pack brings them.
    void CheckBeginning() {
        // Starts with the main part's components; the templates of the pack are added to the same
        // list below, so that one search covers both.
        std::vector<Component*> components = _level.AllInPart<Component>(0);
        bool isCity = false;
        for (const GameplayServicesInitter* initter : _level.AllInPart<GameplayServicesInitter>(0)) {
            isCity = !initter->IsDungeon();
            if (!initter->Pack()) continue;
            for (const SceneComponentService* service : initter->Pack()->SceneComponentServices) {
                const Object& top = service->GetObject();
                // The whole template is gathered from its top object down, because a needed
                // component may sit on a child of the service.
                top.FindAllDown(components, Inactive::Include);
                _level.Need(top.IsActiveSelf(), *initter, Format("the template {0} of its pack must be active", top.Name()));
            }
        }
        // Kinds are compared by name, and an inactive component counts as well. The list must be
        // complete before the first call.
        auto need = [&](std::string_view kind) {
            auto isIt = [&](const Component* component) { // the sun is the light on the default layer
                return TypeOf(*component).KindName() == kind && (kind != "Light" || component->GetObject().Layer() == 0);
            };
            _level.Need(std::ranges::any_of(components, isIt), Format("{0} is missing: neither this part nor its pack has one", kind));
        };
        for (std::string_view kind : {"CoroutineHost", "SoundService", "HapticManager", "LockRenderingService", "Light"}) need(kind);
        // Dungeons and islands do without these two.
        if (isCity && !AppScenes::IsIslandScene(_level.Index()))
            for (std::string_view kind : {"DayNightCycle", "WaterService"}) need(kind);
    }

    // Ids need to be unique only within one kind: two components of different kinds may share one.
    // The result holds each id once, by kind, for the story rules.
    LevelIds CheckIds() {
        LevelIds known;
        for (const Component* component : _level.All<Component>()) {
            std::string id = ContentIdOf(*component), kind(TypeOf(*component).KindName());
            // Add tells whether the id was new, so only a repeated id gets past this line.
            if (id.empty() || known[kind].Add(id)) continue;
            bool mayRepeat = dynamic_cast<const SceneObjectById*>(component); // all with that id are switched together
            _level.Need(mayRepeat, *component, Format("there is a second {0} {1}", kind, id));
        }
        return known;
    }

    void CheckChests() {
        for (const auto* spot : _level.All<SingleUnlockLootChestSpawnPoint>())
            _level.Need(_level.IsInMainPart(*spot) && IsActiveAsWritten(spot->GetObject()), *spot,
                "a once-only chest must be active in the main part: only those are found at the start");
    }

    // Compares districts in both directions: each view needs its configs, and each configured
    // district needs a view. A level without any DistrictView leaves at once and so skips the
    // respawn and pack rules too.
    void CheckDistricts() {
        std::vector<DistrictView*> views = _level.All<DistrictView>();
        if (views.empty()) return;
        const auto& config = Content::Only<DistrictConfigs>();
        const auto& packs = Content::Only<WorldPreprocessConfig>().LevelsPacks;
        for (const DistrictView* view : views) {
            // Null if the config does not know the district, hence the test of binding in both
            // conditions below.
            const auto* binding = FindBy(config.IdBindings, view->DistrictId(), &DistrictConfigs::IdBinding::DistrictId);
            _level.Need(binding && binding->RespectAmount > 0, *view,
                Format("DistrictConfigs has no {0} with a RespectAmount", view->DistrictId()));
            _level.Need(binding && IsOneTimeSegment(binding->BossFight), *view, "its BossFight is no one-time segment");
            for (const UIMapView* map : Content::All<UIMapView>())
                _level.Need(!map->GetIndex(view->DistrictId()).empty(), *view, "the districtBindings of the world map lack it");
            // At most one hole is told for each area, since FindHole stops at the first.
            for (const AreaChecker* area : view->Areas())
                if (std::optional<Vector2> hole = FindHole(ToXZ(area->GetBounds()), packs))
                    _level.Need(false, *view, Format("no pack holds its point {0}, {1}", hole->x, hole->y));
        }
        if (!IsTestLevel()) // it borrows one district, because battle areas need one
            for (const auto& binding : config.IdBindings)
                _level.Need(Contains(views, binding.DistrictId, &DistrictView::DistrictId),
                    Format("no part has the DistrictView of {0}", binding.DistrictId));
        CheckRespawnPoints(packs.front());
        CheckPacks(packs);
    }

    void CheckRespawnPoints(const LevelsPack& firstPack) {
        constexpr float carRoom = 3; // m between the player and the middle of a car
        int defaults = 0;
        for (const PlayerRespawnPoint* point : _level.All<PlayerRespawnPoint>()) {
            Vector3 place = point->GetObject().Position();
            // Exactly one: a point outside all districts fails, and so does one where two overlap.
            _level.Need(_level.CountDistrictsAt(place) == 1, *point, "must stand in one district");
            auto isHere = [&](const ITransportSpawnPoint* car) { return Distance(car->Position(), place) < carRoom; };
            _level.Need(std::ranges::none_of(_level.All<ITransportSpawnPoint>(), isHere), *point, "the player would stand up in a car");
            // Only the default point goes on to the rules below; the others may stand in any pack.
            if (!point->CreateSpecification().IsDefault) continue;
            _level.Need(++defaults == 1, *point, "a second default PlayerRespawnPoint");
            _level.Need(firstPack.Contains(ToXZ(place)), *point, "the default PlayerRespawnPoint must stand in the first pack");
        }
        // There is no component to blame here, so this one is reported at the main part.
        _level.Need(defaults > 0, "there is no default PlayerRespawnPoint");
    }

    // A collider or a thing with an id must be in a part that is on while the player is there. A thing with an id must be in the first
    // part of that pack.
    void CheckPacks(const std::vector<LevelsPack>& packs) {
        // Starts at 1, as things in the main part are not tied to a pack.
        for (size_t part = 1; part < _level.Parts().size(); ++part) {
            // Packs list part numbers, not positions in Parts(). After a gap the two differ: with
            // 00, 01 and 03, position 2 is part 3.
            int index = PartIndexOf(_level.Parts()[part]);
            for (const Component* component : _level.AllInPart<Component>(part)) {
                bool isPlace = !ContentIdOf(*component).empty();
                if (!isPlace && !dynamic_cast<const Collider*>(component)) continue;
                auto report = [&](const std::string& text) { _level.Need(false, *component, NameOf(component->GetObject()) + text); };
                Vector2 place = ToXZ(component->GetObject().Position());
                // Where packs overlap, the first in the config decides.
                auto pack = std::ranges::find_if(packs, [&](const LevelsPack& other) { return other.Contains(place); });
                if (pack == packs.end())
                    report(" stands in no pack");
                else if (!Contains(pack->LevelIndexes, index))
                    report(Format(" stands where part {0} is off", index));
                else if (isPlace && pack->LevelIndexes.front() != index)
                    report(Format(" belongs to part {0}", pack->LevelIndexes.front()));
            }
        }
    }

    // Brings a local box into the world for an upright object. Along is the object's right side
    // seen from above and goes with the half size in x; Across is Along turned by 90 degrees and
    // goes with z. A middle at 1.5 m, a half height of 0.5 and a scale of 3 give Low 0 and High 3.
    Solid MakeSolid(const Object& object, const Box& local) const {
        const BuiltScene& part = _level.PartOf(object);
        Vector3 scale = object.LossyScale(), middle = object.PointToWorld(local.Center);
        Vector2 along = Normalize(ToXZ(object.Right()));
        return {&part, part.SourceOf(object), ToXZ(middle), along, Vector2(-along.y, along.x),
            Vector2(local.HalfSize.x * scale.x, local.HalfSize.z * scale.z), middle.y - local.HalfSize.y * scale.y,
            middle.y + local.HalfSize.y * scale.y};
    }

    void CheckSolids() {
        constexpr float Touching = 0.1f; // metres that two things may overlap
        std::vector<Solid> solids, streets;
        for (const Collider* collider : _level.Solids()) solids.push_back(MakeSolid(collider->GetObject(), *collider->LocalBox()));
        for (const MeshRenderer* road : _level.Roads()) streets.push_back(MakeSolid(road->GetObject(), road->LocalBounds()));
        // A thing that stands on a street only touches its top, which would give a depth of 0.
        // Raised by 2 m, the street overlaps what stands on it, while a sign that hangs 2.5 m
        // above it stays free.
        for (Solid& street : streets) street.High += 2; // metres of headroom
        for (size_t i = 0; i < solids.size(); ++i) {
            for (const Solid& street : streets)
                if (solids[i].DepthIn(street) > Touching) Report(solids[i], "stands on", street);
            // Counting k up to i takes each pair once and never a box with itself. Boxes with the
            // same source thing may overlap, as they are parts of one object.
            for (size_t k = 0; k < i; ++k)
                if (solids[i].Source.Thing != solids[k].Source.Thing && solids[i].DepthIn(solids[k]) > Touching)
                    Report(solids[i], "stands in", solids[k]);
        }
    }

    // Two materials in one plane flicker.
    void CheckGround() {
        // Tops at 0 and 0.005 m count as one plane, tops at 0 and 0.01 m do not. Neighbours may
        // overlap by up to 2 cm at their seam.
        constexpr float SamePlane = 0.008f, Seam = 0.02f; // metres
        std::vector<std::pair<Solid, const Material*>> grounds;
        for (const MeshRenderer* renderer : _level.All<MeshRenderer>()) {
            // Only the first material is looked at; a renderer without one is passed over.
            const Material* material = renderer->Materials().empty() ? nullptr : renderer->Materials()[0].get();
            if (!material || material->Family != "Ground" || !IsActiveAsWritten(renderer->GetObject())) continue;
            grounds.emplace_back(MakeSolid(renderer->GetObject(), renderer->LocalBounds()), material);
        }
        for (size_t i = 0; i < grounds.size(); ++i)
            for (size_t k = 0; k < i; ++k) {
                const auto& [one, first] = grounds[i];
                const auto& [other, second] = grounds[k];
                // Two pieces of the very same material may lie in one plane, as it does not show
                // which of them is drawn.
                if (first != second && std::abs(one.High - other.High) < SamePlane && one.Covers(other) > Seam)
                    Report(one, "lies in one plane with", other);
            }
    }

    // Filed under the first thing's line; the text gives file and line of the second, which may be
    // in another part.
    void Report(const Solid& one, std::string_view how, const Solid& other) {
        _problems.AddAt(one.Part->File, one.Source.Line,
            Format(
                "{0} {1} {2} ({3}:{4})", NameOf(*one.Source.Thing), how, NameOf(*other.Source.Thing), other.Part->File, other.Source.Line));
    }

    CheckedLevel _level;
    Problems& _problems;
};

} // namespace

void CheckLevels(std::span<const BuiltScene> scenes, Problems& problems) {
    OrderedMap<std::string, std::vector<const BuiltScene*>> levels;
    // Taken by reference, because the address is kept: the parts point into the caller's scenes.
    for (const BuiltScene& scene : scenes) {
        std::string name = SceneNameOf(scene);
        // The part number is cut off at the last underscore, so City_01_00 and City_01_02 both
        // land under City_01.
        if (AppScenes::TryGetLevelType(name) && PartIndexOf(&scene) >= 0) levels[name.substr(0, name.rfind('_'))].push_back(&scene);
    }
    for (auto& [name, parts] : levels) {
        // CheckedLevel takes the first part as the main one, and CheckParts finds gaps by
        // counting, so both rely on this order.
        std::ranges::sort(parts, {}, PartIndexOf);
        LevelRules(std::move(parts), problems).Check();
    }
}

} // namespace Vantor
