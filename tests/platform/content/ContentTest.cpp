/*
 * Reads small texts of game content and checks the objects, components and records that come of
 * them. The fixture registers the kinds and layer names once; each test then reads its texts in
 * order of dependence, templates and areas before what refers to them, and looks at the result
 * through Content or a loaded scene. Reading reports its problems as texts, so an empty list means
 * success. One test plants a single slip at a time in good texts and expects exactly one message
 * with the right line.
 */
#include "platform/content/Content.h"

#include "platform/base/Event.h"
#include "platform/base/Reset.h"
#include "platform/content/Layers.h"
#include "platform/data/Describe.h"
#include "platform/frame/Frame.h"
#include "platform/physics/Collider.h"
#include "platform/physics/Kinds.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Kinds.h"
#include "platform/ui/Rectangle.h"
#include "platform/view/Kinds.h"
#include "platform/view/Renderers.h"

#include <gmock/gmock.h>

using namespace Vantor::Platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A small game of its own: a few components, quest steps and records.

struct CameraHiddenObject : Component {};

struct UIButton : Component {
    Event<> Clicked;

    // Describing Clicked lets a text fill the event by name with a list of methods to call.
    static void Describe(Describer<UIButton>& type) { type.Fields<&UIButton::Clicked>(); }
};

struct UIQuestView : Component {
    void Open() { ++_opened; }

    void Show(int number) { _opened += number; }

    // The fields in the first group must find something to bind to, or reading reports a problem;
    // the optional ones may stay unbound. Methods lists what a button in a text may call.
    static void Describe(Describer<UIQuestView>& type) {
        type.Fields<&UIQuestView::layoutRoot, &UIQuestView::title, &UIQuestView::panel, &UIQuestView::button, &UIQuestView::stars>()
            .Optional<&UIQuestView::notify, &UIQuestView::badge>()
            .Methods<&UIQuestView::Open, &UIQuestView::Show>();
    }

    Ref<Object> layoutRoot;
    Ref<Label> title;
    Ref<Image> panel, notify, badge;
    Ref<UIButton> button;
    std::vector<Ref<Image>> stars;
    // Not described, so it is out of reach for texts; the tests read it to see which view a click
    // reached.
    int _opened = 0;
};

struct BattleArea : Component {
    std::string id;
    const BattleArea* Next = nullptr; // another template

    static void Describe(Describer<BattleArea>& type) { type.Fields<&BattleArea::id>().Optional<&BattleArea::Next>(); }
};

struct WeaponConfig {
    std::string Id;
    float Damage = 10;
};

struct BanditGroupConfig {
    std::string Id;
    int Count = 3;
};

// Runs on groups that have been read; the field name given here ends up in the message. A Count of
// 0 yields "BanditGroup.Count: a group has somebody in it", behind file and line.
void Check(const BanditGroupConfig& group, Problems& problems) {
    if (group.Count < 1) problems.Add("Count", "a group has somebody in it");
}

// Texts name a kind without its Config ending, and a kind with a single field may take the value
// directly, as in PhoneCall ["..."].
struct PhoneCallConfig {
    std::vector<std::string> Lines;
};

struct SetPlayerWeaponConfig {
    // Holds ids as text, not pointers, so a slot written as {} can stay empty.
    std::vector<IdOf<WeaponConfig>> Weapons;
};

// Without fields, so its bare name is a whole step in a text.
struct WeaponPanelActivatorConfig {};

struct StartBattleAreaActivityConfig {
    IdOf<BattleArea> BattleAreaId;
};

struct KillBanditGroupConfig {
    // Pointers to the groups themselves, filled from their ids even when a group stands further
    // down in the text.
    std::vector<const BanditGroupConfig*> GroupIds;
    std::string Title;
    bool ShouldShowTutorial = false, IsNavigationEnabled = true;
};

// Has no body here: it serves as the family under which the step kinds are registered and which
// OneOf chooses from.
struct QuestStep;

struct QuestConfig {
    std::string VisualName;
    std::vector<OneOf<QuestStep>> PreSegments, Segments;
};

struct ChapterConfig {
    std::string Id;
    int ChapterNumber = 0;
    std::string ChapterName;
    std::vector<QuestConfig> Quests;
};

class ContentTest : public testing::Test {
protected:
    // Runs once for the whole suite. The slips test resets the platform before each case and goes
    // on using these kinds and layers, so they have to outlast a reset.
    static void SetUpTestSuite() {
        AddViewKinds();
        AddPhysicsKinds();
        AddWidgetKinds();
        AddKinds<Component, CameraHiddenObject, UIButton, UIQuestView, BattleArea>();
        AddKinds<Content, WeaponConfig, BanditGroupConfig, ChapterConfig>();
        AddKinds<QuestStep, PhoneCallConfig, SetPlayerWeaponConfig, WeaponPanelActivatorConfig, StartBattleAreaActivityConfig,
            KillBanditGroupConfig>();
        NameLayers({{0, "Default"}, {7, "Ground"}, {8, "Walls"}});
    }

    // Copies the messages out, because problems ends with this call.
    static std::vector<std::string> Read(std::string_view name, std::string_view text) {
        Problems problems = Content::Read(name, text);
        return {problems.Texts().begin(), problems.Texts().end()};
    }
};

// The other texts draw on these names, so this one is read first. A box may be given as a bare
// size or with named fields.
constexpr std::string_view Templates = R"({name: ladder, box: [1, 3, 0.2], children: [{name: top, at: [0, 3, 0]}]}
{name: parkour_block, box: {Size: 1}}
{name: star, Image: star}
Material {Id: brick, Tint: #A04030}
Sprite star Sprite dot Sprite panel_dark
)";

constexpr std::string_view House = R"(// A level part: a house with its ladder, the same ladder twice as high, and a row of fences to jump.
{name: house_roof, at: [-60, 0, 27], CameraHiddenObject: {}, children: [
    {name: shell, layer: Walls, box: {Size: [12, 3, 10], Material: brick}},
    {from: ladder, at: [6.4, 0, 0], turn: 270},
    {from: ladder, at: [6.4, 0, 4], turn: 270, set: {top: {at: [0, 6, 0]}}},
]}
{name: fence_low, from: parkour_block, at: [-108, 0, -38], scale: [3, 1.05, 0.25], times: 3, step: [0, 0, 4]}
)";

// A dot stands for the object itself and two dots for its parent: the button sits one level below
// the view, so On leads up to the row that has the Open method.
constexpr std::string_view QuestRow = R"(// title, panel, button, notify and stars are bound by name to the fields of UIQuestView.
{name: quest_row, size: [520, 96], AlphaGroup: {}, UIQuestView: {layoutRoot: .}, children: [
    {name: panel, fill: true, Image: panel_dark},
    {name: button, fill: true, HitArea: {}, UIButton: {Clicked: [{Method: Open, On: ..}]}},
    {name: title, at: top_left, offset: [200, -24], size: [360, 40], Label: {Text: "CLEAR THE YARD", FontSize: 30}},
    {name: notify, at: top_right, size: [30, 30], active: false, Image: dot},
    {name: stars, children: [{from: star}, {from: star}, {from: star}]},
]}
)";

// Weapons and the bandit group are used before they are declared further down. The area ba_yard
// comes from another text, which has to be read earlier.
constexpr std::string_view Chapter = R"(Chapter {Id: chapter_1, ChapterNumber: 1, ChapterName: "HOME AGAIN", Quests: [
    {VisualName: "THE BRICKYARD", PreSegments: [
        PhoneCall ["RAZORS SIT IN THE BRICKYARD"],
        SetPlayerWeapon [weapon_pistol, weapon_shotgun, {}],             // the third slot stays empty
        WeaponPanelActivator,
        StartBattleAreaActivity ba_yard,
    ], Segments: [
        KillBanditGroup {GroupIds: [yard_a], Title: "CLEAR THE BRICKYARD", ShouldShowTutorial: true},
    ]},
]}
Weapon weapon_pistol
Weapon {Id: weapon_shotgun, Damage: 30}
BanditGroup yard_a
)";

// The area is found by the id in its component, ba_yard, not by the object's name.
constexpr std::string_view Yard = "{name: yard, BattleArea: {id: ba_yard}}";

TEST_F(ContentTest, ReadsALevelPart) {
    EXPECT_THAT(Read("templates/blocks.txt", Templates), IsEmpty());
    EXPECT_THAT(Read("scenes/house.txt", House), IsEmpty());

    SceneOperation load = Scenes::Load({.Path = "house.txt"});
    // Loading moves on with the frames. The limit of ten makes a load that hangs fail at the check
    // below instead of blocking the test.
    for (int i = 0; i < 10 && !load.IsDone(); ++i) App::RunFrame();
    Scene scene = Scenes::Find("house.txt");
    ASSERT_TRUE(scene.IsLoaded());
    // The house and three fences, as times: 3 makes each copy a root of its own.
    ASSERT_EQ(scene.Roots().size(), 4);
    const Object& roof = *scene.Roots()[0];
    EXPECT_EQ(roof.Position(), Vector3(-60, 0, 27));
    ASSERT_EQ(roof.Children().size(), 3);
    EXPECT_EQ(roof.FindChild("shell")->Layer(), 8);
    // The text asks only for a box; it brings both the renderer and the collider.
    const auto& shell = roof.FindChild("shell")->Get<MeshRenderer>();
    EXPECT_EQ(shell.Size(), Vector3(12, 3, 10));
    EXPECT_EQ(shell.Materials()[0]->GetColor(PropertyOf("_Color")).r, 0xA0 / 255.0f);
    EXPECT_TRUE(roof.FindChild("shell")->Find<Collider>());
    EXPECT_EQ(roof.Children()[1]->FindChild("top")->LocalPosition(), Vector3(0, 3, 0));
    EXPECT_EQ(roof.Children()[2]->FindChild("top")->LocalPosition(), Vector3(0, 6, 0));
    // Moving the top left the size of the copied box untouched.
    EXPECT_EQ(roof.Children()[2]->Get<MeshRenderer>().Size(), Vector3(1, 3, 0.2f));
    EXPECT_EQ(scene.Roots()[3]->LocalScale(), Vector3(3, 1.05f, 0.25f));
    // The third fence stands two steps on: -38 + 2 * 4 = -30.
    EXPECT_EQ(scene.Roots()[3]->Position(), Vector3(-108, 0, -30));
}

TEST_F(ContentTest, BindsAViewByTheNamesOfItsFieldsAndItsButtonsToMethods) {
    ASSERT_THAT(Read("templates/blocks.txt", Templates), IsEmpty());
    EXPECT_THAT(Read("templates/quest_row.txt", QuestRow), IsEmpty());

    const auto& original = Content::Get<UIQuestView>("quest_row");
    UIQuestView& view = Clone(original);
    Object& row = view.GetObject();
    // The clone's references must lead into the clone, not back to the original's objects.
    EXPECT_EQ(view.layoutRoot, &row);
    EXPECT_EQ(view.title->Text(), "CLEAR THE YARD");
    EXPECT_EQ(view.panel, row.FindChild("panel")->Find<Image>());
    EXPECT_FALSE(view.notify->IsActiveSelf());
    // No child is called badge, which is fine for an optional field.
    EXPECT_FALSE(view.badge);
    ASSERT_EQ(view.stars.size(), 3);
    // A list field takes the children of the object that bears its name, in their order.
    EXPECT_EQ(&view.stars[2]->GetObject(), row.FindChild("stars")->Children()[2]);
    // Anchors count upwards from the bottom left, so the top left is (0, 1).
    EXPECT_EQ(row.FindChild("title")->Get<Rectangle>().AnchorMin(), Vector2(0, 1));

    // The click has to open the clone that owns the button and leave the original at 0.
    view.button->Clicked.Raise();
    EXPECT_EQ(view._opened, 1);
    EXPECT_EQ(original._opened, 0);
}

TEST_F(ContentTest, ReadsQuests) {
    // Read first, so that the chapter's reference to ba_yard finds its area.
    ASSERT_THAT(Read("scenes/yard.txt", Yard), IsEmpty());
    EXPECT_THAT(Read("quests/chapter_1.txt", Chapter), IsEmpty());

    const auto& chapter = Content::Only<ChapterConfig>();
    EXPECT_EQ(&chapter, Content::Find<ChapterConfig>("chapter_1"));
    const QuestConfig& quest = chapter.Quests.at(0);
    ASSERT_EQ(quest.PreSegments.size(), 4);
    EXPECT_THAT(quest.PreSegments[0].As<PhoneCallConfig>()->Lines, ElementsAre("RAZORS SIT IN THE BRICKYARD"));
    // The empty slot keeps its place, so the list has three entries.
    EXPECT_EQ(quest.PreSegments[1].As<SetPlayerWeaponConfig>()->Weapons.at(2).Text, "");
    EXPECT_EQ(quest.PreSegments[2].Kind().KindName(), "WeaponPanelActivator");
    EXPECT_EQ(quest.PreSegments[3].As<StartBattleAreaActivityConfig>()->BattleAreaId.Text, "ba_yard");
    // The same record that Content hands out, not a copy.
    EXPECT_EQ(quest.Segments[0].As<KillBanditGroupConfig>()->GroupIds.at(0), &Content::Get<BanditGroupConfig>("yard_a"));

    ASSERT_EQ(Content::All<WeaponConfig>().size(), 2);
    EXPECT_EQ(Content::All<WeaponConfig>()[1]->Damage, 30);
    // Only demands exactly one record of the kind, and there are two weapons.
    EXPECT_ANY_THROW(Content::Only<WeaponConfig>());
    EXPECT_ANY_THROW(Content::Get<WeaponConfig>("weapon_rifle"));
}

// One slip in a text that is otherwise fine.
struct Slip {
    // Right is replaced by Wrong at its first place in Text; Problem is the message expected
    // behind the file name, starting with the line.
    std::string_view Text, Right, Wrong, Problem;
};

TEST_F(ContentTest, NamesTheLineOfASlipAndTheWordThatWasMeant) {
    const Slip slips[] = {
        {House, "at: [-60", "ta: [-60", "2: house_roof has no ta; did you mean at?"},
        {House, "CameraHiddenObject", "CameraHidenObject", "2: there is no component CameraHidenObject; did you mean CameraHiddenObject?"},
        {House, "layer: Walls", "layer: Wall", "3: there is no layer Wall; did you mean Walls?"},
        {House, "Material: brick", "Material: brik", "3: there is no Material brik"},
        {House, "from: ladder, at: [6.4, 0, 0]", "from: lader, at: [6.4, 0, 0]", "4: there is no template lader; did you mean ladder?"},
        {House, "{top:", "{tap:", "5: tap leads nowhere: ladder has no tap; did you mean top?"},
        {House, "at: [-108", "from: ladder, at: [-108", "7: fence_low has from twice"},
        {House, "times: 3", "times: 0", "7: times must be 1 to 1000"},
        {QuestRow, "layoutRoot: .", "layoutRoot: panle", "2: panle leads nowhere: quest_row has no panle; did you mean panel?"},
        {QuestRow, "name: title", "name: titel", "2: UIQuestView.title: nothing below quest_row bears this name"},
        {QuestRow, "name: notify", "name: button", "2: UIQuestView.button: more than one thing below quest_row bears this name"},
        {QuestRow, "Method: Open", "Method: Opne", "4: quest_row has no method Opne; did you mean Open?"},
        {QuestRow, "Image: dot", "Image: dots", "6: there is no Sprite dots"},
        {Chapter, "Chapter {", "Chaptre {", "1: there is no kind Chaptre; did you mean Chapter?"},
        {Chapter, "[weapon_pistol", "[weapon_pistl", "4: there is no Weapon weapon_pistl; did you mean weapon_pistol?"},
        {Chapter, "Activity ba_yard", "Activity ba_yrad", "6: there is no BattleArea ba_yrad; did you mean ba_yard?"},
        {Chapter, "GroupIds: [yard_a", "GroupIds: [yard_b", "8: there is no BanditGroup yard_b; did you mean yard_a?"},
        {Chapter, "GroupIds", "GroupId", "8: KillBanditGroup has no GroupId; did you mean GroupIds?"},
        {Chapter, "BanditGroup yard_a", "BanditGroup yard_a BanditGroup yard_a", "13: there is a second BanditGroup yard_a"},
        {Chapter, "BanditGroup yard_a", "BanditGroup {Id: yard_a, Count: 0}", "13: BanditGroup.Count: a group has somebody in it"},
    };
    for (const Slip& slip : slips) {
        // Forgets what the previous slip read; otherwise its names would count as second ones.
        // Templates and yard are therefore read anew each time.
        ResetPlatform();
        ASSERT_THAT(Read("templates/blocks.txt", Templates), IsEmpty());
        ASSERT_THAT(Read("scenes/yard.txt", Yard), IsEmpty());
        std::string text(slip.Text);
        text.replace(text.find(slip.Right), slip.Right.size(), slip.Wrong);
        std::string name = slip.Text == House ? "scenes/house.txt" : "a.txt";
        // Exactly one message: a slip must not drag further complaints along.
        EXPECT_THAT(Read(name, text), ElementsAre(name + ":" + std::string(slip.Problem)));
    }
}

TEST_F(ContentTest, TemplatesMayBeginAsCopiesAndPointAtEachOther) {
    ASSERT_THAT(Read("templates/blocks.txt", Templates), IsEmpty());
    // Here big starts as a copy of small, which stands after it, while small points back at big.
    // Reading must therefore know all the names before it copies or binds.
    EXPECT_THAT(Read("templates/areas.txt", R"(
{name: big, from: small, BattleArea: {id: b}, layer: Ground, children: [{name: badge, Image: dot}, {name: inner, from: small, UIQuestView: {title: ../title}}]}
{name: small, layer: Walls, BattleArea: {id: a, Next: big}, UIQuestView: {layoutRoot: title}, children: [
    {name: title, Label: A}, {name: panel, Image: star}, {name: button, UIButton: {}}, {name: stars, children: [{Image: star}]}]}
)"),
        IsEmpty());
    const Object& small = Content::Get<Object>("small");
    const Object& big = Content::Get<Object>("big");
    EXPECT_EQ(small.Get<BattleArea>().Next, big.Find<BattleArea>());
    // Next names a template, so the copy keeps it as it is and big points at itself.
    EXPECT_EQ(big.Get<BattleArea>().Next, big.Find<BattleArea>());
    EXPECT_EQ(big.Get<BattleArea>().id, "b");
    EXPECT_EQ(big.FindChild("title")->Layer(), 7); // it names no layer of its own

    const auto& view = big.Get<UIQuestView>();
    // Unlike Next, this leads to a child, so in the copy it must mean big's own title.
    EXPECT_EQ(view.layoutRoot, big.FindChild("title"));
    EXPECT_EQ(view.badge, big.FindChild("badge")->Find<Image>()); // the copy supplies what the template left unbound
    const auto& inner = big.FindChild("inner")->Get<UIQuestView>();
    // The path ../title wins over inner's own child of that name; the fields not given still bind
    // below inner.
    EXPECT_EQ(inner.title, big.FindChild("title")->Find<Label>());
    EXPECT_EQ(inner.panel, big.FindChild("inner/panel")->Find<Image>());
    // The copy called inner has a BattleArea as well, but those inside a template are not listed.
    EXPECT_THAT(Content::All<BattleArea>(), ElementsAre(big.Find<BattleArea>(), small.Find<BattleArea>()));

    // Contains, because the circle may bring a message for b, too.
    EXPECT_THAT(Read("a.txt", "{name: a, from: b}\n{name: b, from: a}"), testing::Contains("a.txt:1: a begins as a copy of itself"));
}

} // namespace
