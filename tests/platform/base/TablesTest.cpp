/*
 * Checks the containers that keep insertion order and stable addresses: maps, sets and lists, and
 * the values that tell absent from empty. The map tests go from lookup and order through keys by
 * identity and by fields to changes made during a walk, and then compare the map with std::map
 * over many random steps. Failing lookups are expected to throw errors of the platform's own,
 * while the forgiving ones hand back a fallback.
 */
#include "platform/base/Tables.h"

#include "platform/base/Log.h"
#include "platform/data/Type.h"

#include <algorithm>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>
#include <random>

using namespace Vantor::Platform;
using testing::ElementsAre;

namespace {

struct IRoot {
    virtual ~IRoot() = default;
};

struct Root : Owner, IRoot {};

enum class Resource { Dollar, Screw = 1000 };

// Copies the keys in the order of the walk, so that a test can compare order and content at once.
template <class K, class V> std::vector<K> KeysOf(const OrderedMap<K, V>& map) {
    std::vector<K> keys;
    for (const auto& [key, value] : map) keys.push_back(key);
    return keys;
}

static_assert(std::forward_iterator<TableIterator<int>>);

TEST(TablesTest, MapsKeepTheirOrderAndFindByWhateverEqualsAKey) {
    OrderedMap<std::string, int> map;
    map["b"] = 1;
    map.Add("a", 2);
    map["b"] += 10;
    EXPECT_THAT(KeysOf(map), ElementsAre("b", "a"));
    EXPECT_EQ(map.Get(std::string_view("b")), 11);
    // Neither of these lookups adds the key: the later walk sees just a and b.
    EXPECT_EQ(map.ValueOr("none", 5), 5);
    EXPECT_EQ(map.Find("none"), nullptr);
    // Add refuses a key that is present, where the index operator hands out the existing value for
    // change.
    EXPECT_THROW(map.Add("a", 3), ArgumentError);
    EXPECT_EQ(map.Take("b"), 11);
    // The entry went with the first Take, so the second gives a default value instead of throwing.
    EXPECT_EQ(map.Take("b"), 0);
    map["b"] = 3; // at the end now
    EXPECT_THAT(KeysOf(map), ElementsAre("a", "b"));
    try {
        map.Get("farm");
        FAIL();
    } catch (const KeyNotFound& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("\"farm\""));
    }

    OrderedMap<Resource, int> resources;
    resources[Resource::Screw] = 4;
    EXPECT_EQ(resources.ValueOr(Resource::Screw), 4);
    EXPECT_EQ(std::ranges::count_if(resources, [](const auto& entry) { return entry.Value == 4; }), 1);
}

TEST(TablesTest, ReferencesAreFoundByIdentityAlsoAfterDeath) {
    OrderedMap<Ref<Root>, int> byRoot;
    OrderedMap<Ref<IRoot>, int> byInterface;
    Own<Root> first = Make<Root>(), second = Make<Root>();
    // Kept because the objects end below, and their entries can then be reached only through a Ref
    // made before.
    Ref<Root> remembered = *first;
    byRoot[*first] = 1;
    byRoot[*second] = 2;
    byInterface[*first] = 3;
    EXPECT_EQ(byRoot.Get(*first), 1);
    EXPECT_EQ(byRoot.Get(second.get()), 2);
    EXPECT_EQ(byInterface.Get(*first), 3);
    // Object, pointer and interface reference all lead to the same identity, so each finds the
    // entry.
    EXPECT_EQ(byInterface.Get(static_cast<IRoot&>(*first)), 3);

    first.reset();
    second.reset();
    Slots::FreeEnded();
    EXPECT_EQ(byRoot.Get(remembered), 1);
    // New objects may land in the memory of the dead ones; a table that compared addresses would
    // find them here.
    for (int i = 0; i < 5000; ++i) ASSERT_FALSE(byRoot.Contains(*Make<Root>()));
    Slots::FreeEnded();
    EXPECT_TRUE(byRoot.Remove(remembered));
    EXPECT_EQ(byRoot.size(), 1u);
}

struct Slot {
    std::string Shop;
    int Shelf = 0;
    // Equality is all that Slot itself supplies to serve as a key.
    bool operator==(const Slot&) const = default;
};

TEST(TablesTest, PlainStructsAreKeysByTheirFields) {
    OrderedMap<Slot, int> map;
    map[{"guns", 1}] = 1;
    map[{"guns", 2}] = 2;
    EXPECT_EQ(map.Get(Slot{"guns", 2}), 2);
    EXPECT_FALSE(map.Contains(Slot{"hats", 2}));

    OrderedSet<std::pair<int, Resource>> pairs;
    EXPECT_TRUE(pairs.Add({1, Resource::Screw}));
    EXPECT_FALSE(pairs.Add({1, Resource::Screw}));
}

TEST(TablesTest, NothingMovesAndEntriesMayGoAndComeDuringAWalk) {
    OrderedMap<int, std::string> map;
    std::string* first = &map[0];
    for (int i = 1; i < 100; ++i) map[i] = "a text too long to lie inside the entry itself " + std::to_string(i);
    EXPECT_EQ(&map.Get(0), first);

    std::vector<int> seen;
    for (const auto& [key, text] : map) {
        // Copied, because key refers into an entry that the body may remove.
        int now = key;
        seen.push_back(now);
        // At 10 the walk loses 10 and 11 and gains 200 and 201 at the end. It must go on with 12,
        // and from 20 to 99 each entry removes itself.
        if (now == 10) {
            map.Remove(10); // removes the current entry and its neighbour, then reuses their nodes
            map.Remove(11);
            map[200];
            map[201];
        }
        if (now >= 20 && now < 100) map.Remove(now);
    }
    std::vector<int> expected;
    for (int i = 0; i < 100; ++i)
        if (i != 11) expected.push_back(i);
    expected.insert(expected.end(), {200, 201});
    EXPECT_EQ(seen, expected);
    // Left are 0 to 9, then 12 to 19, then 200 and 201.
    EXPECT_EQ(map.size(), 10u + 8 + 2);
}

TEST(TablesTest, AgreeWithAPlainMapOverManyChanges) {
    OrderedMap<int, int> map;
    std::map<int, int> plain;
    std::minstd_rand random(3);
    for (int i = 0; i < 20000; ++i) {
        // Just 300 keys for 20000 steps, so keys are added, overwritten and removed again many
        // times.
        int key = static_cast<int>(random() % 300);
        if (random() % 2) {
            map[key] = plain[key] = i;
        } else {
            ASSERT_EQ(map.Remove(key), plain.erase(key) > 0);
        }
        ASSERT_EQ(map.size(), plain.size());
    }
    // Stored values are step numbers from 0 up, so -1 can stand for a missing key.
    for (int key = 0; key < 300; ++key) EXPECT_EQ(map.ValueOr(key, -1), plain.contains(key) ? plain[key] : -1);
}

TEST(TablesTest, SetsHoldEachOnce) {
    OrderedSet<std::string> set;
    EXPECT_TRUE(set.Add("one"));
    EXPECT_TRUE(set.Add("two"));
    EXPECT_FALSE(set.Add("one"));
    EXPECT_THAT(set, ElementsAre("one", "two"));
    EXPECT_TRUE(set.Contains("two"));
    EXPECT_TRUE(set.Remove("one"));
    EXPECT_FALSE(set.Contains("one"));
}

TEST(TablesTest, ListsKeepDuplicatesAndAddresses) {
    SavedList<int> list;
    int& first = list.Add(5);
    for (int i = 0; i < 50; ++i) list.Add(i);
    EXPECT_EQ(&list[0], &first);
    // The list is 5, 0, 1 to 49. Without its head, value 5 sits at index 5; without the 0 as well,
    // 49 entries are left and index 49 is just past the end.
    EXPECT_TRUE(list.Remove(5)); // the first of two
    EXPECT_EQ(list[5], 5);
    list.RemoveAt(0);
    EXPECT_EQ(list[0], 1);
    EXPECT_EQ(list.size(), 49u);
    EXPECT_THROW(list[49], OutOfRange);
}

TEST(TablesTest, AbsentUntilTheFirstWriteAndCopiedWhole) {
    SavedList<std::string> list = nullptr;
    SavedList<std::string> copy = list;
    EXPECT_TRUE(copy.IsAbsent());
    EXPECT_TRUE(copy.empty());
    copy.Add("now");
    EXPECT_FALSE(copy.IsAbsent());
    EXPECT_TRUE(list.IsAbsent());
    // Clearing counts as a write, so the list is now empty but no longer absent.
    list.clear();
    EXPECT_FALSE(list.IsAbsent());

    OrderedMap<std::string, SavedList<std::string>> map = nullptr;
    map["key"] = copy;
    // A deep copy: adding to its inner list must leave the one in map alone.
    auto other = map;
    other["key"].Add("later");
    EXPECT_THAT(map.Get("key"), ElementsAre("now"));
    EXPECT_THAT(other.Get("key"), ElementsAre("now", "later"));
    map = std::move(other);
    EXPECT_EQ(map.Get("key").size(), 2u);

    SavedText text;
    EXPECT_TRUE(text.IsAbsent());
    EXPECT_EQ(text, "");
    text = "";
    EXPECT_FALSE(text.IsAbsent());
}

} // namespace
