/*
 * Writes and reads saved states as JSON and holds the format to the byte. The structs up to State
 * form a sample save, and NewState and OldState are the exact texts expected for it. WriteJson and
 * TryReadJson have to be inverse to each other, including the difference between null and empty.
 * TryReadJson gives no record as soon as one value does not fit, while SalvageJson drops such
 * values, counts them and keeps the rest.
 */
#include "platform/data/Saving.h"

#include "platform/base/Tables.h"
#include "platform/data/Describe.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace Vantor::Platform {

namespace {

// The value 1 has no name. As a field an enum is written as its number, yet its name is accepted
// when reading.
enum class Rarity { Common, Rare = 2 };
// As the key of a map an enum is written by name, or by number if the value has none, like the "7"
// in OldState. The underlying type limits the numbers: 40000 does not fit and is refused.
enum class Resource : int16_t { Dollar, Gem, Screw = 1000 };

} // namespace

// Stands between the two unnamed namespaces because a specialization has to be declared in a
// namespace that encloses its template. Screw lies at 1000, far from the other values, and
// OldState needs its name.
template <> inline constexpr std::array EnumStarts<Resource>{0, 1000};

namespace {

struct Addon {
    std::string Id;
};

// AddonsIds starts as nullptr and is therefore written as null, whereas a SavedList without an
// initializer, such as State::Weapons, is written as []. A SavedText starts as null too.
struct Weapon {
    SavedText WeaponID;
    int Level = 0;
    Rarity Is = Rarity::Common;
    SavedList<Addon> AddonsIds = nullptr;
};

struct Slot {
    SavedText StateId;
    Weapon Specification;
    bool Exists = false;
};

struct Timer {
    bool Started = false;
    int64_t StartedTimeStamp = 0;
    SavedList<int> NotificationsId = nullptr;
};

struct Bench {
    SavedText Id;
    std::optional<Timer> TimerState;
};

struct Place {
    float X = 0, Y = 0, Z = 0;
};

// Its Describe gives the private map another name in the text and leaves _notSaved out, so that
// field never appears in the JSON.
class Counts { // has private members
public:
    void Add(const std::string& id) { ++_unlockCount[id]; }

    static void Describe(Describer<Counts>& type) { type.Field("LevelUnlockCount", &Counts::_unlockCount); }

private:
    OrderedMap<std::string, int> _unlockCount;
    int _notSaved = 3;
};

// The order of the fields is the order in the text, and their names are the keys. Moving or
// renaming one changes the bytes that NewState and OldState demand.
struct State {
    int Version = 3;
    SavedText PlayerName;
    OrderedMap<int, Place> LatestPositions;
    OrderedMap<Resource, int> Resources;
    SavedList<Slot> Weapons;
    SavedList<Bench> Benches;
    OrderedSet<std::string> CompletedIds;
    SavedList<std::string> LastGiven = nullptr;
    Counts Chests;
    double Seconds = 0;
    bool ShowWarning = true;
};

constexpr std::string_view NewState = R"({
  "Version": 3,
  "PlayerName": null,
  "LatestPositions": {},
  "Resources": {},
  "Weapons": [],
  "Benches": [],
  "CompletedIds": [],
  "LastGiven": null,
  "Chests": {
    "LevelUnlockCount": {}
  },
  "Seconds": 0.0,
  "ShowWarning": true
})";

// Covers what is easily lost: keys out of numeric order, a control character that needs an escape
// beside a slash that does not, letters beyond ASCII as they are, an enum key without a name, and
// null, "" and [] side by side.
constexpr std::string_view OldState = R"({
  "Version": 2,
  "PlayerName": "Zoë \"Ace\" \\ \n\u0001/",
  "LatestPositions": {
    "2": {
      "X": 12.5,
      "Y": 0.0,
      "Z": -3.25
    },
    "-1": {
      "X": 0.1,
      "Y": 1E-05,
      "Z": 1.234568E+09
    }
  },
  "Resources": {
    "Screw": 3,
    "Dollar": 250,
    "7": 1
  },
  "Weapons": [
    {
      "StateId": "b2f0c4d1e5a37",
      "Specification": {
        "WeaponID": "pistol",
        "Level": 1,
        "Is": 2,
        "AddonsIds": [
          {
            "Id": "scope"
          }
        ]
      },
      "Exists": true
    },
    {
      "StateId": null,
      "Specification": {
        "WeaponID": null,
        "Level": 0,
        "Is": 0,
        "AddonsIds": null
      },
      "Exists": false
    }
  ],
  "Benches": [
    {
      "Id": "bench_1",
      "TimerState": {
        "Started": true,
        "StartedTimeStamp": 1700000000,
        "NotificationsId": [
          7
        ]
      }
    },
    {
      "Id": "",
      "TimerState": null
    }
  ],
  "CompletedIds": [
    "b",
    "a"
  ],
  "LastGiven": [],
  "Chests": {
    "LevelUnlockCount": {
      "chest": 4
    }
  },
  "Seconds": 0.1,
  "ShowWarning": false
})";

} // namespace

TEST(Saving, KeepsEveryByte) {
    EXPECT_EQ(WriteJson(State()), NewState);
    for (std::string_view text : {NewState, OldState}) {
        auto state = TryReadJson<State>(text);
        ASSERT_TRUE(state);
        EXPECT_EQ(WriteJson(*state), text);
        // A copy has to remember which lists and texts were null, or it would write [] or "" in
        // their place.
        State copy = *state;
        EXPECT_EQ(WriteJson(copy), text);
    }
}

// Fields missing from the text keep their defaults and unknown ones are skipped with all they
// contain. The last of two equal keys wins, also when they are spelled differently: "0" and
// "Dollar" are the same resource, so two entries remain and Dollar is 8. Anything after the
// closing brace is ignored.
TEST(Saving, ReadsWhatTheTextHoldsOverTheDefaults) {
    auto state = TryReadJson<State>("\xEF\xBB\xBF{\"ShowWarning\": false, \"Nobody\": [{\"Knows\": null}], \"Version\": 1, \"Version\": 7,"
                                    "\"Resources\": {\"0\": 5, \"Gem\": 6, \"Dollar\": 8}, \"CompletedIds\": [\"a\", \"b\", \"a\"],"
                                    "\"Weapons\": [{\"Specification\": {\"Is\": \"Rare\"}}], \"LastGiven\": [\"x\"]}} and more");
    ASSERT_TRUE(state);
    EXPECT_FALSE(state->ShowWarning);
    EXPECT_EQ(state->Version, 7);
    EXPECT_EQ(state->Resources.size(), 2);
    EXPECT_EQ(state->Resources.Get(Resource::Dollar), 8);
    EXPECT_EQ(state->CompletedIds.size(), 2);
    EXPECT_EQ(state->Weapons[0].Specification.Is, Rarity::Rare);
    EXPECT_TRUE(state->PlayerName.IsAbsent());
    EXPECT_EQ(state->LastGiven[0], "x");

    auto gone = TryReadJson<State>(R"({"Resources": null, "PlayerName": ""})");
    ASSERT_TRUE(gone);
    EXPECT_TRUE(gone->Resources.IsAbsent());
    EXPECT_FALSE(gone->PlayerName.IsAbsent());
    // Writing into a map that was null makes it present, so the new entry reaches the text.
    gone->Resources[Resource::Gem] = 1;
    EXPECT_NE(WriteJson(*gone).find("\"Gem\": 1"), std::string::npos);
}

TEST(Saving, BrokenTextsGiveNoRecord) {
    // The depth sits inside a field that State does not know, so skipping a value must be bounded
    // as well as reading one.
    std::string deep = R"({"Nobody": )" + std::string(200'000, '[') + std::string(200'000, ']') + "}";
    // Most of these are sound JSON of the wrong type. A whole number accepts neither 3.0 nor null,
    // and 3000000000 exceeds an int. Lists, maps and texts do take null, but numbers, bools and
    // enums do not.
    for (std::string_view text : std::initializer_list<std::string_view>{"", "  \n", "null", "{", "{\"Version\": 3", "[]", "3", "\"text\"",
             "{\"Version\" 3}", "{\"Version\": }", R"({"Version": null})", R"({"Version": "3"})", R"({"Version": 3.0})",
             R"({"Version": 3000000000})", R"({"Version": true})", R"({"Version": []})", R"({"ShowWarning": 1})",
             R"({"ShowWarning": null})", R"({"Seconds": "fast"})", R"({"Seconds": 1E999})", R"({"Seconds": nan})", R"({"PlayerName": 5})",
             R"({"PlayerName": "half)", R"({"PlayerName": "\x"})", R"({"PlayerName": "\u12"})", R"({"Weapons": {}})",
             R"({"Weapons": [null, 3]})", R"({"Resources": []})", R"({"Resources": {"Pearl": 1}})", R"({"Resources": {"40000": 1}})",
             R"({"LatestPositions": {"x": {}}})", R"({"Weapons": [{"Specification": {"Is": "Rarest"}}]})",
             R"({"Weapons": [{"Specification": {"Is": null}}]})", "\xFF\xFE{\0}", deep}) {
        // The message is cut because the deep text has some 400,000 characters.
        EXPECT_EQ(TryReadJson<State>(text), nullptr) << text.substr(0, 80);
    }
}

TEST(Saving, AValueThatCannotBeReadCostsOnlyItself) {
    int lost = 0;
    auto state = SalvageJson<State>(R"({"Version": "three", "Resources": {"Dollar": 8, "Pearl": 1, "Gem": 6}, "CompletedIds": ["a", 5, "b"],
        "Weapons": [3, {"Specification": {"Is": "Rarest"}}], "Seconds": 2.5, "ShowWarning": false})",
        lost);
    ASSERT_TRUE(state);
    // Version, Pearl, the 5 among the ids and the 3 among the weapons are certain losses. The
    // unknown name Rarest may count as well, hence "at least".
    EXPECT_GE(lost, 4);
    EXPECT_EQ(state->Version, State().Version);
    EXPECT_EQ(state->Resources.size(), 2);
    EXPECT_EQ(state->Resources.Get(Resource::Gem), 6);
    EXPECT_EQ(state->CompletedIds.size(), 2);
    ASSERT_EQ(state->Weapons.size(), 1);
    // The field does not fall back to Common, which would look like a real value, but gets one
    // that has no name.
    EXPECT_EQ(NameOf(state->Weapons[0].Specification.Is), "") << "the repair shall see that it is unknown";
    EXPECT_EQ(state->Seconds, 2.5);
    // Only values can be salvaged: a text that breaks off gives nothing, even though Version was
    // read before.
    EXPECT_EQ(SalvageJson<State>(R"({"Version": 3, "Resources": {)", lost), nullptr);
}

TEST(Saving, WritesNumbersAsShortAsTheyReadBack) {
    struct Numbers {
        float F = 0;
        double D = 0;
    };

    auto write = [](float f, double d) {
        std::string text = WriteJson(Numbers{f, d});
        auto back = TryReadJson<Numbers>(text);
        // NaN is unequal to itself, so reading back cannot be tested by comparison there.
        EXPECT_TRUE(back && (std::isnan(f) || (back->F == f && back->D == d))) << text;
        // Each marker is five characters long. F ends at the comma, and D, the last field, at the
        // line break.
        size_t first = text.find("\"F\": ") + 5, second = text.find("\"D\": ") + 5;
        return text.substr(first, text.find(',', first) - first) + " " + text.substr(second, text.find('\n', second) - second);
    };
    EXPECT_EQ(write(1, 1), "1.0 1.0");
    EXPECT_EQ(write(0.1f, 0.1), "0.1 0.1");
    // A float gets 7 digits and a double 15 if that reads back to the same value, otherwise 9 and
    // 17. One third needs the long form in both.
    EXPECT_EQ(write(1.0f / 3, 1.0 / 3), "0.333333343 0.33333333333333331");
    EXPECT_EQ(write(0.0001f, 0.0001), "0.0001 0.0001");
    EXPECT_EQ(write(0.00001f, 0.00001), "1E-05 1E-05");
    EXPECT_EQ(write(1e7f, 1e15), "1E+07 1E+15");
    // Since -0.0 == 0.0, only the expected text shows that the sign survives.
    EXPECT_EQ(write(-0.0f, 1234567), "-0.0 1234567.0");
    EXPECT_EQ(write(std::numeric_limits<float>::max(), std::numeric_limits<double>::denorm_min()), "3.40282347E+38 4.94065645841247E-324");
    constexpr float Infinity = std::numeric_limits<float>::infinity();
    // JSON has no such numbers, so they go into quotation marks and are read back from there.
    EXPECT_EQ(write(Infinity, -Infinity), "\"Infinity\" \"-Infinity\"");
    EXPECT_EQ(write(std::nanf(""), std::nan("")), "\"NaN\" \"NaN\"");
}

} // namespace Vantor::Platform
