/*
 * Checks that a Ref reads as none once its object has ended, yet keeps an identity that no later
 * object takes over.
 */
#include "platform/base/Ref.h"

#include <gtest/gtest.h>

using namespace Vantor::Platform;

namespace {

struct INamed {
    virtual ~INamed() = default;
    virtual int Number() const = 0;
};

struct Thing : Owner, INamed {
    explicit Thing(int number) : _number(number) {}

    int Number() const override { return _number; }

    int _number;
};

TEST(RefTest, ReadsAsNoneFromTheEndOnAndKeepsItsIdentity) {
    Own<Thing> thing = Make<Thing>(7);
    Ref<Thing> ref = *thing;
    // Made from a base that knows nothing of Owner, it must still carry the same identity.
    Ref<INamed> named = static_cast<INamed&>(*thing);
    Thing* raw = thing.get();
    uint64_t identity = ref.Identity();
    EXPECT_EQ(named.Identity(), identity);

    thing.reset();
    EXPECT_FALSE(ref);
    EXPECT_EQ(ref, Ref<Thing>());
    EXPECT_EQ(ref.Identity(), identity);
    EXPECT_ANY_THROW(ref->Number());
    EXPECT_EQ(raw->Number(), 7); // its memory stays until the end of the frame
    Slots::FreeEnded();

    // Each object ends with its statement, so slots get used again and must hand out new
    // identities.
    for (int i = 0; i < 5000; ++i) EXPECT_NE(Make<Thing>(i)->Identity(), identity);
    EXPECT_FALSE(named);
    Slots::FreeEnded();
}

} // namespace
