/*
 * Adds the words for long unattended runs: roaming, crossing the borders between the city's parts,
 * unlocking districts, and facts about memory and the state of the world. "cross" finds the strips
 * where two level packs overlap, picks a random walkable way over one, sends the player along it
 * and then compares the parts that are shown with those the configuration names for that place.
 * Two watches over the player and the guidance are added as checks and keep their own state
 * between calls.
 */
#include "playtest/words/Words.h"

#include "app/dungeon/DungeonService.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/StringExt.h"
#include "economy/progression/DistrictUnlockService.h"
#include "platform/base/Memory.h"
#include "platform/base/Random.h"
#include "platform/navigation/Navigation.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "playtest/player/Monkey.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/GuidanceWatch.h"
#include "playtest/runner/PlayerWatch.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "units/character/Player.h"
#include "world/streaming/WorldPreprocessConfig.h"

#include <set>

namespace Vantor {

namespace {

Vector3 PlayerPosition() { return Services::Get<PlayerService>().Player().GetObject().Position(); }

double UsedMemory() { return static_cast<double>(MemoryInUse()) / 1e6; } // in MB

// A hash of every object's exact pose. Two runs that end in the same state give the same text.
std::string HashOfWorld() {
    std::string poses;
    std::vector<const Object*> objects;
    for (const Scene& scene : Scenes::Open()) objects.insert(objects.end(), scene.Roots().begin(), scene.Roots().end());
    // The list grows while it is walked: each object adds its children at the end, so whole trees
    // are visited without recursion. The loop must use an index, as the insert may move the
    // vector's storage.
    for (size_t i = 0; i < objects.size(); ++i) {
        Pose pose = objects[i]->GetPose();
        // The raw bytes go in, so the smallest difference in a float changes the hash. The order
        // of the objects counts as well.
        poses.append(reinterpret_cast<const char*>(&pose), sizeof(pose));
        objects.insert(objects.end(), objects[i]->Children().begin(), objects[i]->Children().end());
    }
    return Format("{0} objects, {1}", objects.size(), std::hash<std::string>()(poses));
}

// Borders of the city's parts

std::string NamedParts() { // the parts that should be active at the player's place: "0 1"
    const auto& world = Content::Only<WorldPreprocessConfig>();
    // The set sorts the indexes and drops duplicates. Constant part 0 and two packs that name 1
    // and 0 give "0 1", which can be compared as text with the parts.shown fact.
    std::set<int> parts(world.ConstantLevelIndexes.begin(), world.ConstantLevelIndexes.end());
    for (const LevelsPack& pack : world.LevelsPacks)
        if (pack.Contains(ToXZ(PlayerPosition()))) parts.insert(pack.LevelIndexes.begin(), pack.LevelIndexes.end());
    return Join(parts, " ");
}

// The fact is looked up at each call and must have been registered before "cross" runs.
std::string ShownPartsFact() { return TextOf(*GameFacts::Find("parts.shown")); }

struct Strip { // where two packs overlap
    Vector2 Min, Max;
};

std::vector<Strip> Borders() {
    constexpr float corner = 2; // m
    std::vector<Strip> borders;
    const auto& packs = Content::Only<WorldPreprocessConfig>().LevelsPacks;
    for (size_t i = 0; i < packs.size(); ++i) {
        for (size_t k = i + 1; k < packs.size(); ++k) {
            // The overlap runs from the larger minimum to the smaller maximum. Packs over x 0 to
            // 50 and x 46 to 100, both over z 0 to 80, give a strip of 4 by 80 m. In these Vector2
            // values y holds the world's z.
            Vector2 min(std::max(packs[i].PositionMin.x, packs[k].PositionMin.x), std::max(packs[i].PositionMin.z, packs[k].PositionMin.z));
            Vector2 max(std::min(packs[i].PositionMax.x, packs[k].PositionMax.x), std::min(packs[i].PositionMax.z, packs[k].PositionMax.z));
            // Packs that merely touch have no overlap and are left out, as are overlaps no longer
            // than 2 m on either side, where packs meet only at a corner.
            if (min.x < max.x && min.y < max.y && std::max(max.x - min.x, max.y - min.y) > corner) borders.push_back({min, max});
        }
    }
    return borders;
}

bool IsWay(Vector2 from, Vector2 to) {
    constexpr float aboveRoofs = 12, step = 0.3f; // m
    std::vector<Vector3> corners;
    for (Vector3 end : {ToXZ(from, 0), ToXZ(to, 0)}) {
        // Looks down from 12 m above each end. Open ground is about 12 m below, while a roof 4 m
        // high gives 8, which is less than 11.7, so that end is refused.
        float below = Physics::GroundBelow(end + WorldUp * aboveRoofs, 0.3f, aboveRoofs, LayerMasks::Obstacles);
        if (below < aboveRoofs - step || !Navigation::Nearest(end, 0.1f)) return false;
    }
    // The limit on length refuses ends that are connected only by a long detour.
    return Navigation::FindPath(ToXZ(from, 0), ToXZ(to, 0), {}, corners) == PathStatus::Complete && PathLength(corners) < 100;
}

// The two ends of a random walkable way across the border.
std::pair<Vector2, Vector2> ChooseWay(const Strip& border, RandomSource& dice) {
    constexpr float least = 2, most = 25; // m on each side
    // The way runs along the strip's shorter side: a strip of 4 by 80 m is crossed in x.
    Vector2 size = border.Max - border.Min, across = size.x < size.y ? Vector2(1, 0) : Vector2(0, 1);
    for (int i = 0; i < 1000; ++i) {
        Vector2 middle(dice.Between(border.Min.x, border.Max.x), dice.Between(border.Min.y, border.Max.y));
        // The distances are counted from the random middle, not from the strip's edges.
        Vector2 from = middle - across * dice.Between(least, most), to = middle + across * dice.Between(least, most);
        if (dice.Below(2)) std::swap(from, to);
        if (IsWay(from, to)) return {from, to};
    }
    throw InvalidData("nobody can walk over the border at " + PlaceText(ToXZ(border.Min, 0)));
}

// Sometimes the player turns back while the parts are still changing.
Routine Cross(int times) {
    RandomSource dice(NewSeed());
    std::vector<Strip> borders = Borders();
    for (int i = 0; i < times; ++i) {
        Services::Get<DungeonService>().SetCooldown(); // shuts the vault, which would swallow the player
        // Takes the borders in turn: with three of them, five crossings use 0, 1, 2, 0, 1.
        auto [from, to] = ChooseWay(borders[static_cast<size_t>(i) % borders.size()], dice);
        PutPlayer(from);
        // The random pause lets the walk begin at different moments after the player was put
        // there.
        co_await Seconds(dice.Between(0, 2));
        try {
            co_await GoTo(to);
            if (dice.Below(3) == 0) co_await GoTo(from);
        } catch (const Error&) {} // a fence was climbed or is still closed: what counts is which parts are on
        co_await Seconds(1); // a vault may still carry the player over the border
        co_await UntilWithin(10, [] { return ShownPartsFact() == NamedParts(); });
        co_await Seconds(1);
        // Compared again after a further second, so parts that matched only for a moment still
        // fail. Both texts are read anew, for wherever the player is by then.
        if (ShownPartsFact() != NamedParts())
            throw InvalidData(Format("at {0} the parts {1} are on, not {2}", PlaceText(PlayerPosition()), ShownPartsFact(), NamedParts()));
    }
}

} // namespace

void AddTesterWords() {
    ScriptRunner::AddCommand("roam", [](std::string seconds) { return PlayAsMonkey(std::stof(seconds)); });
    AddMonkeyFacts();
    ScriptRunner::AddCommand("cross", [](std::string times) { return Cross(std::stoi(times)); });
    ScriptRunner::AddCommand("unlock", [](std::string district) {
        return Services::Get<DistrictUnlockService>().ChangeStateRoutine({district, DistrictLockState::Available});
    });
    // The watch lives inside the lambda and carries what it remembers from one call to the next,
    // which is why the lambda is mutable.
    ScriptRunner::AddCheck([watch = PlayerWatch()]() mutable { watch.Look(); });
    ScriptRunner::AddCheck([watch = GuidanceWatch()]() mutable { watch.Look(); });
    GameFacts::Add("world", [] { return HashOfWorld(); });
    GameFacts::Add("memory", [] { return UsedMemory(); });
    // Static, so that the action and the fact share it after this function has returned. Marked at
    // 850 MB, a use of 862.5 MB gives a growth of 12.5. Without a mark the growth is all the
    // memory in use.
    static double markedMemory = 0;
    ScriptRunner::AddAction("markmemory", [](const std::string&) { markedMemory = UsedMemory(); });
    GameFacts::Add("memory.growth", [] { return UsedMemory() - markedMemory; });
}

} // namespace Vantor
