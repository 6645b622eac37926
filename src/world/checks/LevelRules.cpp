/*
 * Checks built levels and reports each problem with a file and a line. CheckLevels groups the
 * scenes by level and gives each group to its own LevelRules, whose Check runs the rules one after
 * another over the sorted parts. The rules for single parts, ids, districts and overlapping shapes
 * are here; those for battle areas, streets, map, views and story are called with a CheckedLevel
 * made from the same scenes. Much of the code takes the first part after sorting to be the main
 * one.
 */
#include "world/checks/LevelRules.h"

#include "app/flow/GameplayServicesInitter.h"
#include "app/scenes/AppScenes.h"
#include "app/scenes/TestLevel.h"
#include "bandits/battle_areas/BattleAreaRules.h"
#include "cameras/rig/WorldBendController.h"
#include "city_life/population/StreetRules.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/NavMeshAreas.h"
#include "economy/loot_chests/SingleUnlockLootChestPresenter.h"
#include "platform/base/Tables.h"
#include "platform/navigation/NavSurface.h"
#include "platform/physics/Collider.h"
#include "platform/view/Renderers.h"
#include "player/respawn/PlayerRespawnPoint.h"
#include "quest_steps/checks/StoryRules.h"
#include "world/checks/CheckedLevel.h"
#include "world/checks/MapRules.h"
#include "world/checks/ViewRules.h"
#include "world/districts/DistrictConfigs.h"
#include "world/districts/DistrictView.h"
#include "world/streaming/SceneRootsProvider.h"
#include "world/streaming/WorldPreprocessConfig.h"

#include <cmath>
#include <filesystem>

namespace Vantor {

namespace {

struct Part {
    // Not owned: it points into the span given to CheckLevels, which must outlive the check.
    const BuiltScene* Scene;
    int Index;
};

std::string NameOf(const Object& thing) { return thing.Name().empty() ? "something" : thing.Name(); }

// A box that stands upright, however it is turned.
struct Solid {
    // Points into LevelRules::_parts, so that list must not change while solids exist.
    const Part* Where;
    BuiltScene::Source Source;
    Vector2 Middle, Along, Across; // unit vectors
    // Half the length along Along (x) and along Across (y), in metres with the object's scale
    // applied.
    Vector2 Half;
    float Low, High;

    // Half the length of the box's shadow on the axis, which must be a unit vector. A box with
    // Half (2, 1), turned by 45 degrees to the axis, reaches 0.707 * 2 + 0.707 * 1 = 2.12.
    float ReachAlong(Vector2 axis) const { return std::abs(Dot(axis, Along)) * Half.x + std::abs(Dot(axis, Across)) * Half.y; }

    float Covers(const Solid& other) const { // metres, seen from above, at the thinnest; not above 0: they are apart
        float least = INFINITY;
        // Two rectangles are apart exactly when their shadows are apart along one of their side
        // directions, so the smallest overlap decides. Two squares with Half (1, 1), side by side
        // with middles 1.5 apart, give 1 + 1 - 1.5 = 0.5; with middles 3 apart they give -1.
        for (Vector2 axis : {Along, Across, other.Along, other.Across})
            least = std::min(least, ReachAlong(axis) + other.ReachAlong(axis) - std::abs(Dot(axis, other.Middle - Middle)));
        return least;
    }

    // The smaller of the overlap from above and the overlap in height. Either one at or below 0
    // means that the two do not stand in each other.
    float DepthIn(const Solid& other) const { return std::min(Covers(other), std::min(High, other.High) - std::max(Low, other.Low)); }
};

class LevelRules {
public:
    LevelRules(std::vector<Part> parts, Problems& problems) : _parts(std::move(parts)), _problems(problems) {
        // CheckParts compares each index with its place in the list, and other checks take the
        // front as the main part, so both rely on this order.
        std::ranges::sort(_parts, {}, &Part::Index);
    }

    // CheckIds must run before CheckStory, which takes the ids it collects. The CheckedLevel
    // receives the scenes in part order. Problems found early do not stop the later checks.
    void Check() {
        CheckParts();
        CheckBeginning();
        LevelIds ids = CheckIds();
        CheckChests();
        CheckDistricts();
        CheckSolids();
        CheckGround();
        std::vector<const BuiltScene*> scenes;
        for (const Part& part : _parts) scenes.push_back(part.Scene);
        CheckedLevel level(std::move(scenes), _problems);
        CheckBattleAreas(level);
        CheckStreets(level);
        CheckMap(level);
        if (level.IsStoryCity()) CheckViews(level);
        if (AppScenes::TryGetLevelType(NameOfLevel()) == LevelType::City && !IsTestLevel()) CheckStory(level, ids);
    }

private:
    void Add(const Part& part, const Object& thing, std::string_view text) {
        _problems.AddAt(part.Scene->File, part.Scene->SourceOf(thing).Line, text);
    }

    // Includes components on inactive objects; a rule that wants only active ones must ask for
    // that itself. All roots add to one list before the first call of act.
    template <class T, class F> void ForEach(const Part& part, F act) const {
        std::vector<T*> found;
        for (const Object* root : part.Scene->Roots) root->FindAllDown(found, Inactive::Include);
        for (T* component : found) act(*component);
    }

    // The part pointers lead into _parts, which lets CheckChests compare addresses to recognise
    // the main part.
    template <class T> std::vector<std::pair<const Part*, T*>> All() const {
        std::vector<std::pair<const Part*, T*>> all;
        for (const Part& part : _parts) ForEach<T>(part, [&](T& component) { all.emplace_back(&part, &component); });
        return all;
    }

    template <class T> void NeedOne(const Part& part, std::string_view name) {
        int count = 0;
        ForEach<T>(part, [&](const T& component) {
            if (++count > 1) Add(part, component.GetObject(), Format("a second {0}", name));
            if (!IsActiveAsWritten(component.GetObject())) Add(part, component.GetObject(), Format("{0} must be active", name));
        });
        if (count == 0) _problems.AddAt(part.Scene->File, 1, Format("{0} is missing", name));
    }

    void CheckParts() {
        for (size_t i = 0; i < _parts.size(); ++i) {
            // In a sorted list the first index that differs from its place shows a gap: with parts
            // 0, 1 and 3, place 2 holds index 3, and part 02 is reported at the file of part 3.
            // The return also skips the remaining checks of this method.
            if (_parts[i].Index != int(i)) return _problems.AddAt(_parts[i].Scene->File, 1, Format("part {0:00} before it is missing", i));
            NeedOne<SceneRootsProvider>(_parts[i], "SceneRootsProvider");
        }
        NeedOne<GameplayServicesInitter>(_parts.front(), "GameplayServicesInitter");
        NeedOne<WorldBendController>(_parts.front(), "WorldBendController");
        ForEach<WorldBendController>(_parts.front(), [&](const WorldBendController& bend) {
            if (!bend.GetObject().FindUp<SceneRootsProvider>(Inactive::Include))
                Add(_parts.front(), bend.GetObject(),
                    "WorldBendController belongs below the SceneRootsProvider, which is on from the start");
        });
    }

    // Services that a level cannot do without: they stand in its main part, or its pack brings them.
    void CheckBeginning() {
        // Holds the kind names found in the main part and in the templates of its pack. Later only
        // the presence of a name is asked for, not how often it occurs.
        OrderedSet<std::string_view> there;
        auto add = [&](const Object& top) {
            std::vector<Component*> components;
            top.FindAllDown(components, Inactive::Include);
            for (const Component* component : components) {
                std::string_view kind = TypeOf(*component).KindName();
                if (kind != "Light" || component->GetObject().Layer() == 0) there.Add(kind); // the sun is on the default layer
            }
        };
        for (const Object* root : _parts.front().Scene->Roots) add(*root);
        bool isCity = false;
        ForEach<GameplayServicesInitter>(_parts.front(), [&](const GameplayServicesInitter& initter) {
            // Set before the return for a missing pack, so that a city without a pack is still
            // asked for the services of a city. Without any initter it stays false, and those are
            // not asked for.
            isCity = !initter.IsDungeon();
            if (!initter.Pack()) return;
            for (const SceneComponentService* service : initter.Pack()->SceneComponentServices) {
                // Searches the whole template, so a service that sits on a child object of it
                // counts as well.
                add(service->GetObject());
                if (!service->GetObject().IsActiveSelf())
                    Add(_parts.front(), initter.GetObject(),
                        Format("the template {0} of its pack must be active", service->GetObject().Name()));
            }
        });
        auto need = [&](std::string_view name) {
            if (!there.Contains(name))
                _problems.AddAt(_parts.front().Scene->File, 1, Format("{0} is missing: neither this part nor its pack has one", name));
        };
        for (std::string_view name : {"CoroutineHost", "SoundService", "HapticManager", "LockRenderingService", "Light"}) need(name);
        // Islands and dungeons may do without these two.
        if (isCity && !AppScenes::IsIslandScene(AppScenes::FindLevelIndex(NameOfLevel())))
            for (std::string_view name : {"DayNightCycle", "WaterService"}) need(name);
    }

    // The file name without its extension, with the part's suffix still on it. CheckLevels cuts
    // that suffix off for its grouping key only, so the two names are not interchangeable.
    std::string NameOfLevel() const { return std::filesystem::path(_parts.front().Scene->File).stem(); }

    bool IsTestLevel() const { return AppScenes::FindLevelIndex(NameOfLevel()) == TestLevelIndex; }

    LevelIds CheckIds() {
        LevelIds known;
        for (const auto& [part, component] : All<Component>()) {
            std::string id = ContentIdOf(*component), kind(TypeOf(*component).KindName());
            // An id must be unique within its kind over all parts of the level; two kinds may
            // share one. Components with an empty id are left out before known[kind] is touched,
            // so they add no entry to the result.
            if (!id.empty() && !known[kind].Add(id)) Add(*part, component->GetObject(), Format("there is a second {0} {1}", kind, id));
        }
        return known;
    }

    void CheckChests() {
        for (const auto& [part, spot] : All<SingleUnlockLootChestSpawnPoint>())
            if (part != &_parts.front() || !IsActiveAsWritten(spot->GetObject()))
                Add(*part, spot->GetObject(), "a once-only chest must be active in the main part: only those are found at the start");
    }

    void CheckDistricts() {
        std::vector<std::pair<const Part*, DistrictView*>> views = All<DistrictView>();
        // A level without districts is also spared the checks of respawn points and packs, which
        // are called at the end of this method.
        if (views.empty()) return;
        const auto& config = Content::Only<DistrictConfigs>();
        const auto& packs = Content::Only<WorldPreprocessConfig>().LevelsPacks;
        std::vector<Rect> grounds;
        for (const auto& [part, view] : views) {
            const auto* binding = FindBy(config.IdBindings, view->DistrictId(), &DistrictConfigs::IdBinding::DistrictId);
            // A binding without a positive RespectAmount counts as missing.
            if (!binding || binding->RespectAmount <= 0)
                Add(*part, view->GetObject(), Format("DistrictConfigs has no {0} with a RespectAmount", view->DistrictId()));
            for (const AreaChecker* area : view->Areas()) {
                // One rectangle for each area, not for each district, is kept for
                // CheckRespawnPoints. For a rotated area it is the box that GetBounds gives, not
                // the exact outline.
                grounds.push_back(ToXZ(area->GetBounds()));
                // Reports at most one uncovered point for each area, so after a correction another
                // one may show up.
                if (std::optional<Vector2> hole = FindHole(grounds.back(), packs))
                    Add(*part, view->GetObject(), Format("no pack holds its point {0}, {1}", hole->x, hole->y));
            }
        }
        for (const auto& binding : config.IdBindings) {
            if (IsTestLevel()) break; // it borrows one district, because battle areas need one
            if (std::ranges::none_of(views, [&](const auto& view) { return view.second->DistrictId() == binding.DistrictId; }))
                _problems.AddAt(_parts.front().Scene->File, 1, Format("no part has the DistrictView of {0}", binding.DistrictId));
        }
        CheckRespawnPoints(grounds, packs);
        CheckPacks(packs);
    }

    // Between all edges of packs, one place tells of all around it.
    static std::optional<Vector2> FindHole(const Rect& ground, const std::vector<LevelsPack>& packs) {
        // The edges of the ground and of the packs cut the plane into cells that no edge crosses,
        // so the middle of a cell answers for all of it. With a ground from x 0 to 10 and packs
        // over 0 to 4 and 6 to 10, the cell from 4 to 6 is tested at 5, which no pack holds.
        std::vector<float> xs{ground.Min.x, ground.Min.x + ground.Size.x}, zs{ground.Min.y, ground.Min.y + ground.Size.y};
        for (const LevelsPack& pack : packs)
            for (Vector3 corner : {pack.PositionMin, pack.PositionMax}) xs.push_back(corner.x), zs.push_back(corner.z);
        std::ranges::sort(xs), std::ranges::sort(zs);
        for (size_t i = 0; i + 1 < xs.size(); ++i)
            for (size_t k = 0; k + 1 < zs.size(); ++k) {
                Vector2 place((xs[i] + xs[i + 1]) / 2, (zs[k] + zs[k + 1]) / 2);
                // Equal edges give cells without width, and nearly equal ones give slivers; both
                // are skipped below 0.01 m. Pack edges beyond the ground also make cells, which
                // the last condition drops.
                bool isReal = xs[i + 1] - xs[i] > 0.01f && zs[k + 1] - zs[k] > 0.01f && ground.Contains(place);
                if (isReal && std::ranges::none_of(packs, [&](const LevelsPack& pack) { return pack.Contains(place); })) return place;
            }
        return std::nullopt;
    }

    void CheckRespawnPoints(const std::vector<Rect>& grounds, const std::vector<LevelsPack>& packs) {
        int defaults = 0;
        for (const auto& [part, point] : All<PlayerRespawnPoint>()) {
            Vector2 place = ToXZ(point->GetObject().Position());
            // None means outside the districts, and more than one means that areas overlap there.
            // Two overlapping areas of the same district count as two.
            if (std::ranges::count_if(grounds, [&](const Rect& ground) { return ground.Contains(place); }) != 1)
                Add(*part, point->GetObject(), "must stand in one district");
            if (!point->CreateSpecification().IsDefault) continue;
            if (++defaults > 1) Add(*part, point->GetObject(), "a second default PlayerRespawnPoint");
            if (!packs.front().Contains(place))
                Add(*part, point->GetObject(), "the default PlayerRespawnPoint must stand in the first pack");
        }
        if (defaults == 0) _problems.AddAt(_parts.front().Scene->File, 1, "there is no default PlayerRespawnPoint");
    }

    // A thing of a part that is off where the thing stands would only show from afar. What has an id belongs to the part that comes first
    // there.
    void CheckPacks(const std::vector<LevelsPack>& packs) {
        for (const auto& [part, component] : All<Component>()) {
            // Two sorts of component matter here: those with an id, and colliders. A collider may
            // be in any part that its pack switches on, but a component with an id must be in the
            // first of them. In a pack with LevelIndexes 2 and 3, a plain collider may come from
            // part 3, while a component with an id must come from part 2.
            bool isPlace = !ContentIdOf(*component).empty();
            if (part->Index == AppScenes::MainLevelPartIndex || (!isPlace && !dynamic_cast<const Collider*>(component))) continue;
            const Object& object = component->GetObject();
            Vector2 place = ToXZ(object.Position());
            // Where packs overlap, the first in the list decides.
            auto pack = std::ranges::find_if(packs, [&](const LevelsPack& other) { return other.Contains(place); });
            if (pack == packs.end())
                Add(*part, object, Format("{0} stands in no pack", NameOf(object)));
            else if (!Contains(pack->LevelIndexes, part->Index))
                Add(*part, object, Format("{0} stands where part {1} is off", NameOf(object), part->Index));
            else if (isPlace && pack->LevelIndexes.front() != part->Index)
                Add(*part, object, Format("{0} belongs to part {1}", NameOf(object), pack->LevelIndexes.front()));
        }
    }

    Solid MakeSolid(const Part& part, const Object& object, const Box& local) const {
        Vector3 scale = object.LossyScale(), middle = object.PointToWorld(local.Center);
        // Keeps only the turn around the vertical: the object's right side is flattened onto the
        // ground and made one long again. Across is the same vector turned by a quarter; its sign
        // does not matter, because ReachAlong takes absolute values.
        Vector2 along = Normalize(ToXZ(object.Right()));
        return {&part, part.Scene->SourceOf(object), ToXZ(middle), along, Vector2(-along.y, along.x),
            Vector2(local.HalfSize.x * scale.x, local.HalfSize.z * scale.z), middle.y - local.HalfSize.y * scale.y,
            middle.y + local.HalfSize.y * scale.y};
    }

    void CheckSolids() {
        constexpr float Touching = 0.1f; // metres that two things may stand in each other
        constexpr uint32_t Seen = MaskOf(Layer::Default, Layer::Walls, Layer::Props);
        std::vector<Solid> solids, streets;
        for (const auto& [part, collider] : All<Collider>()) {
            const Object& object = collider->GetObject();
            std::optional<Box> box = collider->LocalBox();
            // Leaves out colliders without a box, triggers, things on other layers and whatever is
            // written as inactive.
            if (box && !collider->IsTrigger() && (Seen & 1u << object.Layer()) && IsActiveAsWritten(object))
                solids.push_back(MakeSolid(*part, object, *box));
        }
        for (const auto& [part, area] : All<NavArea>()) {
            const auto* renderer = area->GetObject().Find<MeshRenderer>();
            if (renderer && area->Area == std::to_underlying(NavMeshArea::Roads))
                streets.push_back(MakeSolid(*part, area->GetObject(), renderer->LocalBounds()));
        }
        // Without this, a thing that stands exactly on the surface would overlap the street by a
        // height of 0 and go unnoticed. A street from 0 to 0.1 now reaches up to 2.1: a tall post
        // from 0.1 upwards overlaps it by 2, while a sign that begins at 3 gets -0.9.
        for (Solid& street : streets) street.High += 2; // what hangs higher is in nobody's way
        for (size_t i = 0; i < solids.size(); ++i) {
            for (const Solid& street : streets)
                if (solids[i].DepthIn(street) > Touching) Tell(solids[i], "stands on", street);
            // Compares each pair once and reports it at the later of the two. Colliders that come
            // from the same source thing may overlap freely.
            for (size_t k = 0; k < i; ++k)
                if (solids[i].Source.Thing != solids[k].Source.Thing && solids[i].DepthIn(solids[k]) > Touching)
                    Tell(solids[i], "stands in", solids[k]);
        }
    }

    // Two materials in one plane flicker.
    void CheckGround() {
        constexpr float SamePlane = 0.008f, Seam = 0.02f; // metres
        std::vector<std::pair<Solid, const Material*>> grounds;
        for (const auto& [part, renderer] : All<MeshRenderer>()) {
            // Only the first material of a renderer decides whether it is ground.
            const Material* material = renderer->Materials().empty() ? nullptr : renderer->Materials()[0].get();
            if (!material || material->Family != "Ground" || !IsActiveAsWritten(renderer->GetObject())) continue;
            grounds.emplace_back(MakeSolid(*part, renderer->GetObject(), renderer->LocalBounds()), material);
        }
        for (size_t i = 0; i < grounds.size(); ++i)
            for (size_t k = 0; k < i; ++k) {
                const auto& [one, first] = grounds[i];
                const auto& [other, second] = grounds[k];
                // Compares the tops only. Tops at 0.100 and 0.105 differ by 0.005 and count as one
                // plane; neighbours that merely share an edge have an overlap near 0 and pass.
                // Pieces with the same material may overlap.
                if (first != second && std::abs(one.High - other.High) < SamePlane && one.Covers(other) > Seam)
                    Tell(one, "lies in one plane with", other);
            }
    }

    void Tell(const Solid& one, std::string_view how, const Solid& other) {
        // The problem is placed at the first thing; the second is named in the text with its own
        // file and line, since it may be in another part.
        _problems.AddAt(one.Where->Scene->File, one.Source.Line,
            Format("{0} {1} {2} ({3}:{4})", NameOf(*one.Source.Thing), how, NameOf(*other.Source.Thing), other.Where->Scene->File,
                other.Source.Line));
    }

    std::vector<Part> _parts;
    Problems& _problems;
};

} // namespace

void CheckLevels(std::span<const BuiltScene> scenes, Problems& problems) {
    OrderedMap<std::string, std::vector<Part>> levels;
    for (const BuiltScene& scene : scenes) {
        std::string name = std::filesystem::path(scene.File).stem();
        int part = AppScenes::FindPartIndex(name);
        // Parts of one level share the name before the last underscore: Town_00 and Town_02 would
        // both go to Town. Scenes without a level type or a part index are skipped. A group is
        // made only when a part goes into it, so LevelRules can rely on having a front part.
        if (AppScenes::TryGetLevelType(name) && part >= 0) levels[name.substr(0, name.rfind('_'))].push_back({&scene, part});
    }
    for (auto& [name, parts] : levels) LevelRules(std::move(parts), problems).Check();
}

} // namespace Vantor
