/*
 * Tests the UI system as a whole: how it builds its views from content, turns places of the world
 * into places of the screen and back, tracks open windows and runs its preview cameras. Each test
 * wakes the UI and then mostly asks the static methods of UISystem. The journals are small views
 * that exist to be looked up by class.
 */
#include "support/UiStage.h"

#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "ui/root/UIPreviewCameras.h"

using namespace Vantor;
using testing::ElementsAre;

namespace {

// Page tells the instances apart, since several views share this class or derive from it.
struct Journal : UIElement {
    int Page = 0;

    static void Describe(Describer<Journal>& type) { type.Fields<&Journal::Page>(); }
};

struct SecretJournal final : Journal {};

// Registered like the others but put into no pack, so looking it up must fail.
struct Diary final : Journal {};

constexpr std::string_view Views = R"(
UIElementsPack {Id: test_views, CanvasPrefab: canvas, HudCanvasIndex: 1, ElementPacks: [[red], [blue, second, fade_panel], [hidden]]}
{name: red, Journal: {Page: 1}}
{name: blue, SecretJournal: {Page: 2}}
{name: second, Journal: {Page: 3}}
{name: hidden, AlphaGroup: {}}
{name: test_ui, from: ui_system, UISystem: {pack: test_views}}
)";

class RootTest : public UiStage {
protected:
    void SetUp() override {
        static const bool isSetUp = (AddKinds<Component, Journal, SecretJournal, Diary>(), true);
        (void)isSetUp;
        UiStage::SetUp();
    }

    static void ExpectNear(Vector3 a, Vector3 b, float tolerance = 1e-2f) {
        EXPECT_LT(Distance(a, b), tolerance) << a.x << ", " << a.y << ", " << a.z << " is not " << b.x << ", " << b.y << ", " << b.z;
    }
};

TEST_F(RootTest, APackThatNamesNoViewIsAMistakeInItsFile) {
    EXPECT_THAT(Content::Read("ui/views.txt", Views).Texts(), ElementsAre(testing::HasSubstr("ui/views.txt:2")));
}

TEST_F(RootTest, ViewsAreMadePackByPackAndFoundByTheirExactClass) {
    std::string views(Views);
    // Empties the last pack but keeps it, so there are still three canvases, 0 to 2; the 10 is the
    // length of the text replaced.
    views.replace(views.find(", [hidden]"), 10, ", []");
    ExpectNone(Content::Read("ui/views.txt", views));
    WakeUi("test_ui");

    // The lookup goes by the exact class, so the SecretJournal does not count here although it
    // derives from Journal; of the two real ones, the earlier pack wins.
    EXPECT_EQ(UISystem::Get<Journal>().Page, 1); // the first of two
    EXPECT_EQ(UISystem::Get<SecretJournal>().Page, 2);
    EXPECT_THROW(UISystem::Get<Diary>(), KeyNotFound);
    EXPECT_THROW(UISystem::Get<UIElement>(), KeyNotFound); // even though a derived view exists

    Canvas& second = UISystem::GetCanvas(1);
    EXPECT_EQ(second.GetObject().Name(), "Canvas_1");
    EXPECT_EQ(second.Order(), 1);
    EXPECT_EQ(&UISystem::GetCanvas(), &second); // the HUD
    EXPECT_EQ(second.GetObject().Children()[1]->Name(), "second");
    // An index outside the range is moved to the nearest canvas: -3 gives 0, and 9 gives 2.
    EXPECT_EQ(&UISystem::GetCanvas(-3), &UISystem::GetCanvas(0));
    EXPECT_EQ(&UISystem::GetCanvas(9), &UISystem::GetCanvas(2));
}

TEST_F(RootTest, PlacesOfTheScreenLeadBackIntoTheWorld) {
    WakeUi();
    for (Vector3 point : {Vector3(0, 0, 0), Vector3(4, 2, 3), Vector3(-6, 0, 12)}) {
        Vector2 place = UISystem::FromWorldToUI(point);
        // A place on the screen has lost its depth; the height of the point names the plane that
        // gives it back.
        ExpectNear(UISystem::FromUIToWorldByPlane(place, point.y), point);
    }
    EXPECT_EQ(UISystem::GetCanvas().Size(), Vector2(1920, 1080));
}

TEST_F(RootTest, WhatIsSeenSinksWithTheDistance) {
    WakeUi("ui_system_alone", 2, 0.01f);
    // The drop grows with the squares of the sideways and forward distance from the eye: 7 gives
    // 49, and 30 - (-10) = 40 gives 1600, so 0.01 * 1649 = 16.49 down. The eye must agree with
    // where the gameplay camera stands.
    Vector3 far{7, 1, 30}, eye{0, 10, -10}, sunk{7, 1 - 0.01f * (49 + 1600), 30};
    const auto& camera = UISystem::GetGameplayCamera();
    ExpectNear(UISystem::WorldToViewportPoint(far), camera.WorldToViewportPoint(sunk));
    ExpectNear(UISystem::RevertWorldBend(UISystem::ApplyWorldBend(far, 1.85f, 0.003f, eye), 1.85f, 0.003f, eye), far);
}

struct TestWindow : Owner, IWindowPresenter {
    bool IsOpen = false;

    bool IsOpened() const override { return IsOpen; }
};

TEST_F(RootTest, KnowsWhichWindowsAreOpen) {
    WakeUi();
    TestWindow talents;
    UISystem& ui = UISystem::Instance();
    ui.AddWindowPresenter(PresenterType::Talents, talents);
    EXPECT_FALSE(ui.IsAnyWindowOpened());
    // The window announces nothing; the system asks each presenter when it is asked itself.
    talents.IsOpen = true;
    EXPECT_TRUE(ui.IsAnyWindowOpened());
    EXPECT_TRUE(ui.IsAnyOfPresenterOpen({PresenterType::Inventory, PresenterType::Talents}));
    EXPECT_FALSE(ui.IsAnyOfPresenterOpen({PresenterType::Inventory}));
    EXPECT_FALSE(ui.IsAnyOfPresenterOpen({}));
}

TEST_F(RootTest, PreviewsHoldOneThingAndAPortraitIsTakenOnce) {
    WakeUi();
    auto& camera = UISystem::GetPortraitCharacterCamera();
    EXPECT_FALSE(camera.IsActiveSelf());
    Ref<Object> first(Object::Create("first", &camera.RotateContainer()));
    camera.SetCharacterSkin(*first);
    camera.SetCharacterSkin(Object::Create("second", &camera.RotateContainer()));
    // The second skin destroys the first, so the container never holds two.
    EXPECT_FALSE(first);

    // The preview is switched off until a picture is wanted, so its camera has to be searched
    // among inactive objects too.
    auto& lens = camera.GetObject().GetDown<Camera>(Inactive::Include);
    int drawn = 0;
    camera.UpdateTexture();
    for (int frame = 0; frame < 8; ++frame) {
        App::RunFrame();
        drawn += lens.IsActiveInTree() && lens.IsEnabled();
    }
    // Of eight frames the lens is on in just two; afterwards both skin and preview are switched
    // off again.
    EXPECT_EQ(drawn, 2);
    EXPECT_FALSE(camera.Skin->IsActiveSelf());
    EXPECT_FALSE(camera.IsActiveSelf());
}

TEST_F(RootTest, AWeaponHangsByItsPivot) {
    WakeUi();
    auto& camera = UISystem::GetWeaponCamera();
    Object& gun = Object::Create("gun", &camera.Anchor());
    Object& grip = Object::Create("grip", &gun);
    grip.SetLocalPosition({0.1f, -0.2f, 0});
    camera.RotateContainer().SetLocalRotation(FromEuler({0, 40, 0})); // the last one was turned by hand
    camera.SetWeaponView(&gun, {grip, {0, 90, 0}, 2});
    // Exactly 90, so the 40 degrees left on the container have been cleared.
    EXPECT_NEAR(ToEuler(gun.Rotation()).y, 90, 0.01f);
    // The gun is shifted until its grip, not its own origin, lies on the anchor.
    ExpectNear(grip.Position(), camera.Anchor().Position());
    Ref<Object> shown(gun);
    camera.SetWeaponView(nullptr);
    EXPECT_FALSE(shown);
    // Taking the weapon away destroys it but leaves the scale of the anchor as it was.
    EXPECT_EQ(camera.Anchor().LocalScale(), Vector3(2));
}

} // namespace
