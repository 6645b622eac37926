/*
 * Follows damage and healing from the units to what the player sees of them: the bars of the
 * characters and the numbers that pop up. Hits go through the unit service, the bar service
 * creates and finds the bars, and the tests read the fill of their sprites and the texts in the
 * toast panel. Health adds up along a test, so whether a bar stays or hides depends on the hits
 * before it. Hidden tells at once what a bar is heading for, while the object stays active until
 * its fade is over.
 */
#include "core/utility/Fading.h"
#include "platform/base/Text.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UISystem.h"
#include "units/bars/HealthBarService.h"

#include "support/Street.h"

using namespace Vantor;

namespace {

class BarTest : public Street {
protected:
    static HealthBarService& Bars() { return Services::Get<HealthBarService>(); }

    // With 100 health.
    static Character& AddUnit() {
        Character& person = AddPerson();
        Units().CreateNpcCharacterUnit(person, UnitRole::Enemy, 100, {});
        return person;
    }

    static void Hit(Character& person, float damage, bool isCritical = false) {
        Units().TakeDamage({.Receiver = person, .Damage = damage, .IsCritical = isCritical});
    }

    static float Filled(const HealthBarView& bar, std::string_view part) {
        return bar.GetObject().FindChild(part)->Get<SpriteRenderer>().Filled;
    }

    // Skips inactive children, because a toast that has finished stays in the panel to be used
    // again.
    static std::vector<std::string> Toasts() {
        std::vector<std::string> texts;
        for (const Object* toast : UISystem::Get<UIHealthChangeToastPanel>().GetObject().Children())
            if (toast->IsActiveSelf()) texts.emplace_back(toast->Get<Label>().Text());
        return texts;
    }
};

TEST_F(BarTest, WhatWasLostStaysForAMoment) {
    Character& person = AddUnit();
    HealthBarView& bar = Bars().CreateBandit(person, 1, BanditFeatureFlags::None, 7);
    EXPECT_EQ(bar.GetObject().FindChild("level/levelText")->Get<WorldText>().Text, "7");
    Run(10);
    EXPECT_FALSE(bar.Hidden()); // bandits always show theirs
    Hit(person, 50);
    // The health part drops at once, while the damage part waits and then shrinks until it meets
    // it, so for a moment the difference shows what the hit took.
    Run(0.3f);
    EXPECT_EQ(Filled(bar, "health"), 0.5f);
    EXPECT_EQ(Filled(bar, "damage"), 1);
    Run(0.4f);
    EXPECT_LT(Filled(bar, "damage"), 0.9f);
    Run(5);
    EXPECT_EQ(Filled(bar, "damage"), 0.5f);
    // 50 and 30 make 80. The damage part rises with the healing immediately, as it must not lie
    // below the health.
    Units().Heal({.Receiver = person, .Value = 30});
    EXPECT_EQ(Filled(bar, "damage"), 0.8f);
}

TEST_F(BarTest, BarsHideWhenThereIsNothingToTell) {
    Character& person = AddUnit();
    HealthBarView& bar = Bars().CreatePlayer(person, 1);
    EXPECT_TRUE(bar.Hidden());
    EXPECT_TRUE(bar.IsActiveSelf()); // it fades
    Run(0.5f);
    EXPECT_FALSE(bar.IsActiveSelf());
    Hit(person, 10);
    EXPECT_FALSE(bar.Hidden());
    EXPECT_EQ(Visibility(bar.GetObject()), 1);
    Run(5);
    EXPECT_TRUE(bar.Hidden());
    EXPECT_FALSE(bar.IsActiveSelf());
    // 100 less 10 and 60 leaves 30, low enough to keep the bar up where it hid after 5 seconds
    // before.
    Hit(person, 60); // at low health the bar stays
    Run(10);
    EXPECT_FALSE(bar.Hidden());
    // Skips the fade, so a single frame is enough. It also holds against later hits until
    // AllowShow is called, and even then the bar returns only with the next change.
    bar.ForceHide();
    App::RunFrame();
    EXPECT_FALSE(bar.IsActiveSelf());
    Hit(person, 1);
    EXPECT_TRUE(bar.Hidden());
    bar.AllowShow();
    Hit(person, 1);
    EXPECT_TRUE(bar.IsActiveSelf());
}

TEST_F(BarTest, TheDeadLoseTheirsAndMayGetAnother) {
    Character& person = AddUnit();
    Ref<HealthBarView> bar = Bars().CreateBandit(person, 1, BanditFeatureFlags::Boss);
    Hit(person, 100);
    EXPECT_TRUE(bar); // the last hit is seen
    // The new bar is made while the old one is still fading. The end of the old one must neither
    // remove the new bar nor its entry in the service.
    HealthBarView& next = Bars().CreateBandit(person, 1, BanditFeatureFlags::None);
    Run(0.5f);
    EXPECT_FALSE(bar);
    EXPECT_EQ(Bars().TryGetHealthBar(person), &next);
    EXPECT_FALSE(next.Hidden());
    Bars().Destroy(person);
    Hit(person, 1);
    Units().Heal({.Receiver = person, .Value = 1}); // a unit without a bar is fine

    Character& player = AddPerson({3, 0, 0});
    HealthBarView& kept = Bars().CreatePlayer(player, 0.5f);
    // A player's bar is only hidden on death and is the same object after the revival, unlike a
    // bandit's, which is destroyed.
    Bars().HideBarOnDeath(player, false);
    Run(0.5f);
    EXPECT_TRUE(kept.Hidden());
    Bars().ShowBarOnRevive(player);
    Bars().OnChangeHealth(player, HealthChangedContext(HealContext{.Receiver = player, .Value = 50}, 1));
    EXPECT_FALSE(kept.Hidden());
}

TEST_F(BarTest, NumbersTellHowHardItWas) {
    Character& person = AddUnit();
    // Fractions are cut off, so 12.7 shows as 12, and 0.9 would be 0 and shows nothing. Indirect
    // damage gives no number either.
    Hit(person, 12.7f);
    Hit(person, 0.9f);
    Units().TakeDamage({.Receiver = person, .Damage = 5, .Type = DamageType::Indirect});
    EXPECT_THAT(Toasts(), testing::ElementsAre("-12"));
    Run(0.7f);
    EXPECT_THAT(Toasts(), testing::IsEmpty());
    Hit(person, 7, true);
    // Infinite damage has no number worth showing, so only the critical hit before it appears.
    Hit(person, std::numeric_limits<float>::infinity());
    EXPECT_THAT(Toasts(), testing::ElementsAre("-7"));
    EXPECT_EQ(UISystem::Get<UIHealthChangeToastPanel>().GetObject().Children().size(), 1); // the same one again
}

} // namespace
