/*
 * Follows items out of a pile and onto a stack that is carried about. A pile shows items in fixed
 * slots and gives them out from the last; each popped item then flies to its target while the
 * stack keeps count of the height. Both tests move pile or target midway, to show that places are
 * relative and not fixed in the world.
 */
#include "world/props/Pile.h"
#include "player/farming/ItemFlyToTargetAnimation.h"
#include "player/farming/TransferableItems.h"
#include "support/Stage.h"

namespace Vantor {

namespace {

class PileTest : public Stage {
protected:
    static Pile& MakePile() {
        // The slots lie at x = 0, 1 and 2, so an x tells which slot is filled.
        Content::Read("templates/pile_test.txt", R"({name: test_pile, Pile: {pileCenter: ., transferableItems: [a, b, c]}, children: [
            {name: a, at: [0, 0, 0], box: 0.5}, {name: b, at: [1, 0, 0], box: 0.5}, {name: c, at: [2, 0, 0], box: 0.5}]})");
        return Clone(Content::Get<Pile>("test_pile"));
    }

    static std::vector<float> ShownAt(const Pile& pile) {
        std::vector<float> places;
        for (const Object* item : pile.GetObject().Children())
            if (item->IsActiveSelf()) places.push_back(item->Position().x);
        std::ranges::sort(places);
        return places;
    }
};

TEST_F(PileTest, RefillsItsSlotsWhereverItHasMoved) {
    Pile& pile = MakePile();
    EXPECT_EQ(pile.PopItem(), nullptr);
    // Four is more than the three slots, and nothing is shown, not even three.
    pile.SetActiveAmount(4);
    EXPECT_THAT(ShownAt(pile), testing::IsEmpty());

    pile.SetActiveAmount(2);
    pile.GetObject().SetPosition({10, 0, 0});
    Object& taken = *pile.PopItem();
    EXPECT_EQ(taken.Name(), "b");
    // The item leaves the pile's children but keeps its place in the world; PushItem must take it
    // back all the same.
    taken.SetParent(nullptr, Keep::World);
    pile.PushItem(taken);
    EXPECT_EQ(pile.GetActiveAmount(), 2);
    // Now a slot has lost its item for good, and the refill has to fill it again at the pile's new
    // place.
    pile.PopItem()->DestroyNow();

    pile.AnimateSetActiveAmount(3);
    Run(1);
    EXPECT_THAT(ShownAt(pile), testing::ElementsAre(10, 11, 12));
}

TEST_F(PileTest, ItemsFlyOntoAMovingStack) {
    Pile& pile = MakePile();
    pile.SetActiveAmount(3);
    Object& arms = Object::Create("arms");
    TransferableItems stack;
    auto flight = Make<ItemFlyToTargetAnimation>();
    for (int i = 0; i < 2; ++i) {
        Object& item = *pile.PopItem();
        // The offset must be read before the item is added: 0 for c, then 0.5 for b, the height of
        // the box below it.
        flight->AnimateFlyToTarget(item, arms, 0.5f, WorldUp * stack.GetOffset());
        stack.AddToStack(item);
    }
    Run(0.3f);
    arms.SetPosition({0, 0, 7});
    EXPECT_FALSE(flight->IsCompleted());
    Run(0.3f);
    EXPECT_TRUE(flight->IsCompleted());
    // No frame runs before the check, so a landed item must hang on the arms rather than be moved
    // after them.
    arms.SetPosition({0, 0, 9});
    Object& top = stack.PopItem();
    EXPECT_EQ(top.Name(), "b");
    EXPECT_LT(Distance(top.Position(), {0, 0.5f, 9}), 0.05f);

    flight->AnimateFlyToTarget(top, arms, 0.5f);
    // The target goes away in mid-flight: the flight never counts as completed, and no error may
    // be raised.
    arms.Destroy();
    Run(1);
    EXPECT_FALSE(flight->IsCompleted());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace

} // namespace Vantor
