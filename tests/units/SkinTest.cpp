/*
 * Drives the skins of characters through falls and through changes of clothes, hair and colors,
 * and reads the outcome from bones, meshes and materials. The falls switch a skin from animator to
 * ragdoll and back, and Run has to pass time between the switches, because bodies fall and rise
 * over many frames. The clothes tests hand a choice to CharacterSkinService and then look at the
 * objects below the head and chest. Many of them change the same person several times, since what
 * the last choice leaves behind is what could go wrong.
 */
#include "units/character/CharacterDeathService.h"
#include "units/skin/CharacterSkinService.h"
#include "units/skin/ClothAssets.h"

#include "support/Street.h"

using namespace Vantor;

namespace {

class SkinTest : public Street {
protected:
    // Active and with a mesh.
    static bool Shows(const CharacterSkin& skin, std::string_view what) {
        // The path must exist, because the result is used at once. The name may itself be a path,
        // such as "hat/hairBelowHat".
        Object* thing = skin.GetObject().FindChild("rootBone/hips/chest/head/" + std::string(what));
        return thing->IsActiveSelf() && thing->Get<MeshRenderer>().GetMesh();
    }

    // Passes just the body and head parts to SetClothes.
    static void Dress(CharacterSkin& skin, std::string_view body, std::string_view head, CharacterGender gender = CharacterGender::Male) {
        OrderedMap<BodyPartType, std::string> clothes;
        clothes[BodyPartType::Body] = body;
        clothes[BodyPartType::Head] = head;
        CharacterSkinService().SetClothes(skin, gender, clothes);
    }

    // Height of the lowest object that carries a renderer. The checks allow it 5 cm below the
    // ground, so a body that sinks through the street is noticed.
    static float LowestBone(const Character& person) {
        float lowest = 10;
        for (const auto& renderer : person.Skin().Renderers()) lowest = std::min(lowest, renderer->GetObject().Position().y);
        return lowest;
    }
};

TEST_F(SkinTest, TheDeadLieWhereTheyFellAndStandThereAgain) {
    Citizen& person = AddPerson();
    Units().CreateNpcCharacterUnit(person, UnitRole::Enemy, 10, {});
    Run(0.5f);
    // 20 damage on 10 health kills at once, and the impulse throws the body forwards along z.
    Units().TakeDamage({.Receiver = person, .Damage = 20, .Impulse = {0, 0, 15}});
    CharacterDeathService deaths;
    RoutineHandle routine = person.StartRoutine(deaths.CreateDeathRoutine(person));
    Run(3.5f);
    EXPECT_LT(person.Position().y, 0.5f);
    EXPECT_GT(LowestBone(person), -0.05f);
    EXPECT_GT(person.Position().z, 0.5f);
    // While the body lies as a ragdoll, the skin is the root that moves. Later the check at the
    // end of the routine finds the person's own object in that role again.
    EXPECT_EQ(&person.RootSceneObject(), &person.Skin().GetObject());
    EXPECT_LT(Distance(person.GetObject().Position(), person.Position()), 1.2f); // it is carried along
    Run(0.6f);
    // Taken shortly before the routine brings the person back to its feet, to compare with the
    // place where it stands afterwards.
    Vector3 lay = person.Position();
    Run(4);
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_EQ(&person.RootSceneObject(), &person.GetObject());
    // Only the place on the ground must be the same, as the body's height changes from lying to
    // about 0.95 m.
    EXPECT_LT(Distance(Flat(person.Position()), Flat(lay)), 0.01f);
    EXPECT_NEAR(person.GetObject().Position().y, 0, 0.02f);
    EXPECT_NEAR(person.Position().y, 0.95f, 0.05f);
    // Standing again is not being alive: the routine leaves the character switched off.
    EXPECT_FALSE(person.IsEnabled());
    // A little longer, to see that the person neither sinks nor jumps once the routine is over.
    Run(0.5f);
    EXPECT_NEAR(person.GetObject().Position().y, 0, 0.02f);
}

// Bodies must not stay standing, sitting or on all fours, however they are hit. A fall is chaotic, and about one in 700 ends propped
// on a limb, so the test counts over many falls. With joints that bend too far, one in eight stayed up.
TEST_F(SkinTest, TheDeadLieFlat) {
    constexpr float fallTime = 4; // s until CharacterDeathService freezes the body
    std::vector<std::string> propped;
    // 6 pushes times 24 headings make 144 falls.
    for (float push : {0.0f, 1.0f, 5.0f, 10.0f, 15.0f, 20.0f})
        for (int heading = 0; heading < 360; heading += 15) {
            Citizen& person = AddPerson();
            // Waits between 0.3 and 0.645 s depending on the heading, so that the falls begin from
            // different moments of the animation.
            Run(0.3f + 0.001f * float(heading));
            person.Skin().ToRagdoll(AngleAxis(float(heading), WorldUp) * Vector3{0, 0, push});
            Run(fallTime);
            float neck = person.Skin().GetObject().FindChild("rootBone/hips/chest/head")->Position().y;
            // The fall counts as propped if either the body or the head is still 0.4 m up, which
            // catches sitting as well as kneeling. Push and heading are noted so that a failure
            // names the falls.
            if (std::max(person.Position().y, neck) >= 0.4f) propped.push_back(Format("{0} m/s towards {1}", push, heading));
            EXPECT_GT(LowestBone(person), -0.05f);
            // The person goes before the next one comes, so that no fall ends on an earlier body.
            person.Skin().ToAnimator(false);
            person.GetObject().Destroy();
        }
    // At one in 700 about 0.2 of 144 falls end propped, so 3 leaves room for chance. At one in
    // eight it would be 18.
    EXPECT_THAT(propped, testing::SizeIs(testing::Le(3)));
}

TEST_F(SkinTest, AKnockedDownCharacterGetsUpTheWayItLay) {
    // The two pushes go in opposite directions so that both ways of lying can come up. The test
    // does not demand which one does, it reads it from the bone.
    for (float push : {-6.0f, 6.0f}) {
        Citizen& person = AddPerson({push * 3, 0, 0});
        Run(0.2f);
        person.GetObject().SetLocalScale({1, 1.01f, 1}); // rounding in earlier falls must not add up: it made giants
        person.Skin().ToRagdoll({0, 2, push});
        Run(3);
        Object& bone = person.Skin().RootBone();
        // Read before ToAnimator, which takes the bones back from the ragdoll.
        bool isOnFace = bone.Forward().y < 0;
        Vector3 toHead = Flat(bone.Up());
        person.Skin().ToAnimator(true);
        EXPECT_EQ(person.Skin().LyingDirection(), isOnFace ? Direction::Front : Direction::Back);
        // Someone on the face gets up looking towards where the head lay, someone on the back
        // looking away from it. The factor turns the sign for the second case.
        EXPECT_GT(Dot(person.GetObject().Forward(), toHead) * (isOnFace ? 1 : -1), 0);
        person.Animator().StandUp(person.Skin().LyingDirection());
        EXPECT_TRUE(person.IsEnabled());
        // The 1.01 set above must be gone from the object and must not have moved into the skin.
        EXPECT_EQ(person.GetObject().LocalScale(), Vector3(1));
        EXPECT_EQ(person.Skin().GetObject().LocalScale(), Vector3(1));
        Run(2.5f);
        EXPECT_TRUE(person.Animator().IsInRunning());
        // Any rotation left on the root bone would tilt the character in everything it does next.
        EXPECT_EQ(person.Skin().RootBone().LocalRotation(), Quaternion());
    }
}

TEST_F(SkinTest, HatsHairAndBeardsMakeRoomForEachOther) {
    CharacterSkinService service;
    Citizen& person = AddPerson();
    CharacterSkin& skin = person.Skin();
    service.UpdateMeshes(skin, CharacterGender::Male, "hair_long", "beard_full");

    // Any cap hides the hair but not the beard, and "head_none" is an empty hat that shows no
    // mesh.
    struct {
        const char *Body, *Head;
        bool HasHair, HasBeard, HasHat;
    } cases[] = {
        {"shirt_plain", "head_none", true, true, false},
        {"shirt_plain", "cap_red", false, true, true},
        {"jacket_red", "cap_sea", false, true, true},
    };

    for (const auto& worn : cases) {
        Dress(skin, worn.Body, worn.Head);
        EXPECT_EQ(Shows(skin, "hair"), worn.HasHair) << worn.Head;
        EXPECT_EQ(Shows(skin, "beard"), worn.HasBeard) << worn.Head;
        EXPECT_EQ(Shows(skin, "hat"), worn.HasHat) << worn.Head;
    }
    // Still wearing cap_sea from the last case: the long hair is replaced by a piece that shows
    // below the hat. Short hair has no such piece, as the next lines check.
    EXPECT_TRUE(Shows(skin, "hat/hairBelowHat"));
    service.UpdateMeshes(skin, CharacterGender::Male, "hair_short", "");
    Dress(skin, "jacket_red", "cap_red");
    EXPECT_FALSE(Shows(skin, "hat/hairBelowHat"));
    const auto& trunk = person.Skin().GetObject().FindChild("rootBone/hips/chest")->Get<MeshRenderer>();
    EXPECT_EQ(trunk.GetMesh(), Content::Only<ClothAssets>().GetClothData("jacket_red").Shape);
    // The same jacket has a shape of its own for women.
    Dress(skin, "jacket_red", "head_none", CharacterGender::Female);
    EXPECT_EQ(trunk.GetMesh()->Name, "shape_jacket_woman");
    // With no clothes at all the chest gets its bare mesh back.
    service.SetClothes(skin, CharacterGender::Male, {});
    EXPECT_EQ(trunk.GetMesh()->Name, "human_chest");

    // Saved choices may name styles that no longer exist. An unknown hair style shows no hair, and
    // a woman gets no beard even if one is given.
    service.UpdateMeshes(skin, CharacterGender::Female, "a style of the past", "beard_full");
    service.SetClothes(skin, CharacterGender::Female, {});
    EXPECT_FALSE(Shows(skin, "hair"));
    EXPECT_FALSE(Shows(skin, "beard"));
}

TEST_F(SkinTest, AHairStyleDoesNotInheritThePlacementOfTheLastOne) {
    CharacterSkin& skin = AddPerson().Skin();
    Object& hair = *skin.GetObject().FindChild("rootBone/hips/chest/head/hair");
    // Moved, turned and doubled in size, so that each part of the placement would be noticed if it
    // stayed.
    skin.SetHair(hair.Get<MeshRenderer>().GetMesh(), {.Offset = {0, 0.1f, 0}, .Rotation = {0, 90, 0}, .Scale = Vector3(2)});
    EXPECT_EQ(hair.LocalPosition(), Vector3(0, 0.1f, 0));
    EXPECT_EQ(hair.LocalRotation(), FromEuler({0, 90, 0}));
    EXPECT_EQ(hair.LocalScale(), Vector3(2));
    CharacterSkinService().UpdateMeshes(skin, CharacterGender::Male, "hair_long", "beard_full");
    EXPECT_EQ(hair.LocalPosition(), Vector3());
    EXPECT_EQ(hair.LocalScale(), Vector3(1));
}

TEST_F(SkinTest, EveryBodyPlaceIsOnThePersonsOwnSkeleton) {
    CharacterSkin& skin = AddPerson().Skin();
    ASSERT_EQ(skin.BodyPlaces().size(), 5u);
    // The nearest skin above each place must be this one. Inactive objects are included, so a
    // place that is switched off is checked too.
    for (const BodyPlace& place : skin.BodyPlaces()) EXPECT_EQ(place.Root->FindUp<CharacterSkin>(Inactive::Include), &skin);
}

TEST_F(SkinTest, AnInvalidSavedGenderCountsAsMale) {
    // The addresses are compared, so both must give the very same set of choices and not just an
    // equal one.
    EXPECT_EQ(&CharacterSkinAssets::ChoicesOf(CharacterGender(7)), &CharacterSkinAssets::ChoicesOf(CharacterGender::Male));
}

TEST_F(SkinTest, ColorsOutliveClothes) {
    CharacterSkinService service;
    CharacterSkin& skin = AddPerson().Skin();
    // The colors are set before the clothes, so the checks below show that changing meshes and
    // materials does not wipe the overrides.
    service.UpdateColors(skin, CharacterGender::Female, "skin_3", "a color of the past");
    Dress(skin, "jacket_red", "head_none");
    const auto& choices = CharacterSkinAssets::ChoicesOf(CharacterGender::Female);
    for (const auto& renderer : skin.Renderers()) {
        EXPECT_EQ(renderer->Overrides().GetColor(PropertyOf("_SkinColor")), choices.SkinColors[2].Color);
        // "skin_3" is the third choice, index 2. The unknown hair color falls back to the first
        // one.
        EXPECT_EQ(renderer->Overrides().GetColor(PropertyOf("_HairColor")), choices.HairColors[0].Color);
    }
}

TEST_F(SkinTest, PeopleAreSmallerInCars) {
    CharacterSkin& skin = AddPerson().Skin();
    Object& leg = *skin.GetObject().FindChild("rootBone/hips/legLeft");
    skin.SetTransportEnteredScaleAnimated(0.5f);
    Run(0.6f);
    EXPECT_NEAR(skin.GetObject().LocalScale().x, 0.9f, 0.001f);
    // The legs shrink further than the body: this 0.85 is their own local scale, on top of the 0.9
    // of the whole skin.
    EXPECT_NEAR(leg.LocalScale().x, 0.85f, 0.001f);
    skin.ResetScaleAnimated(0.5f);
    Run(0.2f);
    // Comes 0.2 s into an animation of 0.5 s and must end it. Otherwise the animation would go on
    // writing its own scale during the next run.
    skin.ResetScale();
    Run(0.5f);
    EXPECT_EQ(skin.GetObject().LocalScale().x, 1);
    EXPECT_EQ(leg.LocalScale().x, 1);
}

TEST_F(SkinTest, AMaskWearsItsOwnMaterialAndAnUnknownClothNoneOfAnother) {
    CharacterSkin& skin = AddPerson().Skin();
    auto materialOf = [&](std::string_view path) { return skin.GetObject().FindChild(path)->Get<MeshRenderer>().Materials().front(); };
    auto bareHead = materialOf("rootBone/hips/chest/head"), bareChest = materialOf("rootBone/hips/chest");
    // The cloth data is shared content and handed out as const, so the flag is set through a cast
    // before Dress reads it.
    auto& cap = const_cast<ClothData&>(Content::Only<ClothAssets>().GetClothData("cap_red"));
    cap.ReplaceHead = true;
    Dress(skin, "jacket_red", "cap_red");
    EXPECT_EQ(materialOf("rootBone/hips/chest/head"), cap.Look);
    // Follows directly on the jacket and the cap, so a material left over from either would show
    // here.
    Dress(skin, "a cloth of the past", "head_none");
    EXPECT_EQ(materialOf("rootBone/hips/chest/head"), bareHead);
    EXPECT_EQ(materialOf("rootBone/hips/chest"), bareChest);
}

} // namespace
