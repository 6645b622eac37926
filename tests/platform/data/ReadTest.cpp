/*
 * Reads written records into one struct that has a field of nearly every supported kind, and
 * checks the values and the mistakes. Read registers the step kinds, parses the text and lets the
 * description of Everything fill the struct; the description turns to ListedReading for whatever
 * the text only names: records, layers and resources. ListedReading also gathers mistakes and
 * finished records, which Read hands back beside the value. One test expects no mistakes at all,
 * the other expects the full list from a single run.
 */
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/data/Reading.h"

#include <gmock/gmock.h>

namespace Vantor::Platform {

namespace {

using testing::ElementsAre;

// A Reading that finds records by name, and keeps mistakes with their lines.
class ListedReading final : public Reading {
public:
    void Mistake(const Node& where, std::string text) override { Mistakes.push_back(std::to_string(where.Line) + ": " + text); }

    const void* FindRecord(const Node& id, const Type&) override { return Records.ValueOr(id.Text); }

    // The answer depends on the shape of the node alone, 6 for a list and 2 for a single name, so
    // the test can tell that both ways of writing layers arrive here.
    uint32_t FindLayers(const Node& names) override { return names.Is == Node::Form::List ? 6 : 2; }

    // The pointer loses its type on the way, so what is made here must really be a std::string,
    // the type that the field Picture points to.
    std::shared_ptr<void> FindResource(const Node& name, const Type&) override { return std::make_shared<std::string>(name.Text); }

    void Finished(const Node&, const Type& type, const void*) override { Checked.emplace_back(type.Name()); }

    std::vector<std::string> Mistakes, Checked;
    OrderedMap<std::string, const void*> Records;
};

// The values are single bits, so a list of names can be joined into one value: [Grass, Water]
// gives 1 + 4 = 5.
enum class Ground : uint8_t { Grass = 1, Sand = 2, Water = 4 };

struct StepBase {
    int Order = 1;
};

// The first field matters: a record written without braces, such as "SendStep easy" or "Short:
// first", puts its value there. In texts the kind goes without the ending Config.
struct SendStepConfig {
    std::string Step = "none";
    int Times = 1;
};

// GroupIds must stay first, because "KillGroup [yard_b]" fills the first field with the list.
struct KillGroupConfig {
    std::vector<std::string> GroupIds;
    std::string Title;
    bool IsNavigationEnabled = false;
};

// An empty body is enough. The first test expects Finished for the two KillGroup steps and for
// nothing else, neither SendStepConfig nor Everything having a Check.
void Check(const KillGroupConfig&, Problems&) {}

// Never defined, since it only serves as the tag that ties the kinds given to AddKinds to the
// fields of type OneOf<AnyStep>.
struct AnyStep;

// Picture is a plain reference and must be filled, or the reading ends with a mistake; Other is
// optional and may stay out.
struct Everything {
    std::string Id;
    int Count = 7;
    float Speed = 1.5f;
    bool IsOn = false;
    Ground One{}, Set{};
    uint32_t Layers = 1, Layer = 1;
    Vector3 At, All;
    Vector2 Size;
    Quaternion Yaw, Turn;
    Color Paint, Glass;
    Curve Straight, Bent;
    Gradient Sky;
    std::optional<int> Limit;
    std::array<int, 2> Pair{};
    OrderedMap<Ground, std::vector<int>> Depths;
    OrderedMap<std::string, float> Prices;
    std::vector<OneOf<AnyStep>> Steps;
    std::optional<const SendStepConfig*> Other;
    std::shared_ptr<const std::string> Picture;
    SendStepConfig Short;
};

struct Result {
    Everything Value;
    std::vector<std::string> Mistakes, Checked;
};

Result Read(std::string_view text) {
    AddKinds<AnyStep, SendStepConfig, KillGroupConfig>();
    // Static, because the value returned keeps a pointer to it in Other after this function has
    // ended.
    static const SendStepConfig Start;
    Result result;
    ListedReading reading;
    reading.Records["start"] = &Start;
    NodeTree tree(text);
    EXPECT_FALSE(tree.Broken());
    Described<Everything>().Read(&result.Value, tree.Things()[0], reading);
    result.Mistakes = reading.Mistakes;
    result.Checked = reading.Checked;
    return result;
}

} // namespace

// Short forms are expanded: "All: 2" fills three components and "Yaw: 90" is a turn about y only.
// A color of six digits is opaque, and 80 in hexadecimal gives 128 / 255.
TEST(Read, TakesEveryKindOfValue) {
    Result read = Read(R"(Everything {
        Id: all/of_it, Count: -3, Speed: 2, IsOn: true, One: Sand, Set: [Grass, Water], Layers: [Ground, Walls], Layer: Ground,
        At: [1, 2.5, -3], All: 2, Size: [4, 5], Yaw: 90, Turn: [0, 90, 0], Paint: #FF8000, Glass: #00000080,
        Straight: [[0, 1], [2, 5], [3, 5]], Bent: [[0, 0, 0, 3], [1, 1]], Sky: [[0, #FFFFFF], [1, #000000]],
        Limit: 4, Pair: [8, 9], Depths: {Water: [1, 2], Sand: []}, Prices: {bread: 1.5, "old hat": 2},
        Steps: [SendStep easy, SendStep, KillGroup {GroupIds: [yard_a], Title: "CLEAR THE YARD"}, KillGroup [yard_b]],
        Other: start, Picture: dot, Short: first,
    })");
    const Everything& all = read.Value;
    EXPECT_THAT(read.Mistakes, ElementsAre());
    EXPECT_THAT(read.Checked, ElementsAre("KillGroupConfig", "KillGroupConfig"));
    EXPECT_EQ(all.Id, "all/of_it");
    EXPECT_EQ(all.Count, -3);
    EXPECT_EQ(all.Speed, 2);
    EXPECT_TRUE(all.IsOn);
    EXPECT_EQ(all.One, Ground::Sand);
    EXPECT_EQ(static_cast<int>(all.Set), 5);
    EXPECT_EQ(all.Layers, 6);
    EXPECT_EQ(all.Layer, 2);
    EXPECT_EQ(all.At, Vector3(1, 2.5f, -3));
    EXPECT_EQ(all.All, Vector3(2, 2, 2));
    EXPECT_EQ(all.Size, Vector2(4, 5));
    EXPECT_EQ(all.Yaw, FromEuler({0, 90, 0}));
    EXPECT_EQ(all.Turn, all.Yaw);
    EXPECT_EQ(all.Paint, (Color{1, 128 / 255.0f, 0, 1}));
    EXPECT_EQ(all.Glass, (Color{0, 0, 0, 128 / 255.0f}));
    // Keys without slopes are joined by straight lines: from (0, 1) to (2, 5) the slope is 2, so
    // time 0.5 gives 1 + 0.5 * 2 = 2.
    EXPECT_FLOAT_EQ(all.Straight.At(0.5f), 2);
    EXPECT_FLOAT_EQ(all.Straight.At(2.5f), 5);
    // A key of four numbers is time, value, slope in and slope out. The second key names no slopes
    // and gets that of the line between the two, (1 - 0) / (1 - 0) = 1.
    EXPECT_EQ(all.Bent.Keys[0].OutSlope, 3);
    EXPECT_EQ(all.Bent.Keys[1].InSlope, 1);
    EXPECT_EQ(all.Sky.Keys[1].second, (Color{0, 0, 0, 1}));
    EXPECT_EQ(all.Limit, 4);
    EXPECT_THAT(all.Pair, ElementsAre(8, 9));
    EXPECT_THAT(all.Depths.Get(Ground::Water), ElementsAre(1, 2));
    EXPECT_EQ(all.Prices.Get("old hat"), 2);
    ASSERT_EQ(all.Steps.size(), 4);
    EXPECT_EQ(all.Steps[0].As<SendStepConfig>()->Step, "easy");
    EXPECT_EQ(all.Steps[1].As<SendStepConfig>()->Step, "none");
    EXPECT_EQ(all.Steps[2].As<SendStepConfig>(), nullptr);
    EXPECT_EQ(all.Steps[2].As<KillGroupConfig>()->Title, "CLEAR THE YARD");
    EXPECT_THAT(all.Steps[3].As<KillGroupConfig>()->GroupIds, ElementsAre("yard_b"));
    EXPECT_EQ((*all.Other)->Step, "none");
    EXPECT_EQ(*all.Picture, "dot");
    EXPECT_EQ(all.Short.Step, "first");
}

TEST(Read, NamesEveryMistakeInOneRun) {
    std::vector<std::string> mistakes = Read(R"({
        Cuont: 3,
        Count: 2.5,
        Count: 3000000000,
        IsOn: yes,
        One: Gras,
        At: [1, 2],
        Paint: red,
        Limit: null,
        Pair: [1, 2, 3],
        Depths: {Mud: [1]},
        Steps: [
            KillGroup {GroupId: yard_a},
            KilGroup {},
            {GroupIds: []},
        ],
        Short: KillGroup {},
        Straight: [[1, 0], [0, 1]],
        Id: [a],
    })")
                                            .Mistakes;
    EXPECT_THAT(mistakes,
        ElementsAre("2: Everything has no Cuont; did you mean Count?", "3: Count wants a whole number, not 2.5", "4: Count is given twice",
            "4: Count wants a whole number from -2147483648 to 2147483647, not 3000000000", "5: IsOn wants true or false, not yes",
            "6: there is no Gras; did you mean Grass?", "7: At wants 3 numbers, not a list", "8: Paint wants a color like #E5383B, not red",
            "9: null is no value: leave the field out", "10: more than 2 have no place here", "11: there is no Mud",
            "13: KillGroup has no GroupId; did you mean GroupIds?", "14: there is no KilGroup; did you mean KillGroup?",
            "15: the kind is missing in front of this", "17: KillGroup cannot stand here, only a SendStep",
            "18: the times of a curve go up", "19: Id wants a text, not a list",
            "1: Everything.Picture: this reference must not be empty"));
}

} // namespace Vantor::Platform
