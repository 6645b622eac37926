/*
 * Puts citizens through hits, outlines, effects and flying words and checks what is to be seen on
 * them afterwards. The tests act through the services or the person's own components, let time
 * pass with Run, and then read the result from particle effects, renderer overrides and material
 * lists, or count matching objects in the scenes. Several checks sit just before and just after
 * the moment when something should end, so the run times belong together with the durations passed
 * in.
 */
#include "platform/scene/Scenes.h"
#include "platform/view/ParticleEffect.h"
#include "units/feedback/CharacterFxService.h"
#include "units/feedback/CharacterOutline.h"
#include "units/feedback/SimpleCharacterFlyingText.h"

#include "support/Street.h"

using namespace Vantor;
using testing::ElementsAre;

namespace {

class FeedbackTest : public Street {
protected:
    // Reads the names from the first renderer only, in the order of its material list. The
    // person's own material comes first, and silhouettes and outlines follow it.
    static std::vector<std::string> Materials(const Character& person) {
        std::vector<std::string> names;
        for (const auto& material : person.Skin().Renderers().front()->Materials()) names.push_back(material->Name);
        return names;
    }
};

TEST_F(FeedbackTest, OnlyDirectHitsCauseAFlinch) {
    Citizen& person = AddPerson();
    auto& blood = *person.GetObject().FindChild("bloodPs")->Find<ParticleEffect>();
    // Red part of the added color on the first renderer: 0 at rest, 1 during the blink.
    auto blinks = [&] { return person.Skin().Renderers().front()->Overrides().GetColor(PropertyOf("_AddColor")).r; };
    Units().CreateNpcCharacterUnit(person, UnitRole::Enemy, 100, {});
    // Neither healing nor indirect damage may start the blood or the blink. The checks come before
    // the direct hit, which would hide a wrong start.
    Units().Heal({.Receiver = person, .Value = 5});
    Units().TakeDamage({.Receiver = person, .Damage = 5, .Type = DamageType::Indirect});
    EXPECT_FALSE(blood.IsAlive());
    EXPECT_EQ(blinks(), 0);
    Units().TakeDamage({.Receiver = person, .Damage = 5});
    EXPECT_TRUE(blood.IsAlive());
    EXPECT_EQ(blinks(), 1);
    Run(0.5f);
    EXPECT_EQ(blinks(), 0);
}

TEST_F(FeedbackTest, TheNewestOutlineShows) {
    Citizen& person = AddPerson();
    auto& outline = *person.Get<CharacterOutline>();
    auto& silhouette = *person.Get<CharacterSilhouette>();
    // Remembered before anything is added, because the own material must survive each step below.
    std::string own = Materials(person).front();
    auto behindWalls = std::make_shared<Material>();
    behindWalls->Name = "silhouette";
    outline.AddOutline(NavigationType::Enemy);
    silhouette.EnableSilhouette(behindWalls);
    outline.AddOutline(NavigationType::Friend);
    outline.AddOutline(NavigationType::Enemy); // an old one does not come back
    // Three outlines were asked for, but one material shows. The green one replaced the first, and
    // asking for Enemy again changed nothing.
    EXPECT_THAT(Materials(person), ElementsAre(own, "silhouette", "outline_green"));
    silhouette.DisableSilhouette();
    EXPECT_THAT(Materials(person), ElementsAre(own, "outline_green"));
    outline.RemoveAllOutlines();
    EXPECT_THAT(Materials(person), ElementsAre(own));
}

TEST_F(FeedbackTest, IgnoredRenderersGetASilhouetteButNoOutline) {
    Citizen& person = AddPerson();
    ASSERT_FALSE(person.Skin().OutlineIgnoreRenderers().empty());
    const MeshRenderer& ignored = *person.Skin().OutlineIgnoreRenderers().front();
    person.Get<CharacterOutline>()->AddOutline(NavigationType::Enemy);
    // Own material and outline make 2 here, while the ignored renderer keeps its single one. The
    // silhouette then raises the ignored one to 2 as well.
    EXPECT_EQ(Materials(person).size(), 2u);
    EXPECT_EQ(ignored.Materials().size(), 1u);
    person.Get<CharacterSilhouette>()->EnableSilhouette(std::make_shared<Material>());
    EXPECT_EQ(ignored.Materials().size(), 2u);
}

TEST_F(FeedbackTest, EffectsStayAsLongAsTheyAreWanted) {
    Content::Read("templates/fire.txt", "{name: fire, ParticleEffect: {Loops: true, PlaysWhenSwitchedOn: true, Lifetime: 0.5}}");
    const Object& fire = Content::Get<Object>("fire");
    // Counts the active effects that are named fire, so blood and other particles in the scene do
    // not disturb the result.
    auto fires = [&] {
        std::vector<ParticleEffect*> all;
        Scenes::FindAll(all, Inactive::Skip);
        return std::ranges::count(all, "fire", [](const ParticleEffect* effect) -> std::string_view { return effect->GetObject().Name(); });
    };
    auto& effects = Services::Get<CharacterFxService>();
    Citizen& person = AddPerson();
    // Ten calls 0.1 s apart keep one fire going instead of lighting ten. The last call comes at
    // 0.9 s and asks for 1 s, so the fire should last until about 1.9 s: it still burns at 1.7 s
    // and is gone at 2.1 s.
    for (int i = 0; i < 10; ++i, Run(0.1f)) effects.PlayLooped(person, fire, 1, true);
    EXPECT_EQ(fires(), 1);
    Run(0.7f);
    EXPECT_EQ(fires(), 1);
    Run(0.4f);
    EXPECT_EQ(fires(), 0);

    effects.PlayOneShot(person, fire, 1, false);
    Run(0.6f);
    // The second call at 0.6 s does not prolong the first. The fire stops at 1 s and its particles
    // live 0.5 s longer, so something is left at 1.2 s and nothing at 1.7 s.
    effects.PlayOneShot(person, fire, 1, false); // it goes on as it was
    Run(0.6f);
    EXPECT_EQ(fires(), 1); // the last flames
    Run(0.5f);
    EXPECT_EQ(fires(), 0);

    effects.PlayLooped(person, fire, 1, false);
    // An effect must not outlive the person it was played on.
    person.GetObject().Destroy();
    Run(1.2f);
    EXPECT_EQ(fires(), 0);
}

TEST_F(FeedbackTest, WordsRiseAndFade) {
    auto count = [] {
        std::vector<WorldText*> all;
        Scenes::FindAll(all, Inactive::Skip);
        return std::ranges::count(all, "INVENTORY IS FULL", &WorldText::Text);
    };
    SimpleCharacterFlyingText(FlyingType::Bonus).ShowText(Vector3(), "INVENTORY IS FULL");
    // The words last about 2.5 s: they are still there at 2.4 s and gone at 2.6 s.
    Run(2.4f);
    EXPECT_EQ(count(), 1);
    Run(0.2f);
    EXPECT_EQ(count(), 0);
}

} // namespace
