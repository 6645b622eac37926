/*
 * Checks how patterns are filled with numbers and text, and that text is counted and cut by
 * characters and not by bytes.
 */
#include "platform/base/Text.h"

#include <gtest/gtest.h>
#include <limits>

using namespace Vantor::Platform;

namespace {

TEST(TextTest, FillsPatterns) {
    // Each pair holds the result and what it should be. As a float, 1.005 lies slightly below its
    // decimal value, yet two places give 1.01, so rounding goes by the decimal digits. A negative
    // number that rounds to zero loses its sign.
    std::pair<std::string, std::string> cases[] = {
        {Format("{0}/{1}", 3, "five"), "3/five"},
        {Format("{0:00}:{1:00}", 7, 125), "07:125"},
        {Format("{0:##}({1})", 0, 0), "(0)"},
        {Format("{0:##}", 123), "123"},
        {Format("{0:D5} {1:D2}", 42, 123456), "00042 123456"},
        {Format("{0:D2}", -3), "-03"},
        {Format("{0:0}", 2.5f), "3"}, // away from zero
        {Format("{0:0}", -2.5f), "-3"},
        {Format("{0:F1} {1:F1} {2:F2}", 0.25f, 9.96, 1.005f), "0.3 10.0 1.01"},
        {Format("{0:F1} {1:F1}", -0.04f, 0.0004), "0.0 0.0"},
        {Format("{0:0.#} {1:0.0#} {2:0}", 2.0f, 2.0f, 1234567.0), "2 2.0 1234567"},
        {Format("{0:0}", 0.7), "1"},
        {Format("{0} {1} {2}", true, 0.1f, 3.0), "True 0.1 3"},
        {Format("{0} {1}", 1e-5f, 1.0 / 3), "1E-05 0.33333333333333331"},
        {Format("{0:F1}", std::numeric_limits<float>::infinity()), "Infinity"},
        {Format("{1} {0:Q} {0 {} } {x}", 1), "{1} {0:Q} {0 {} } {x}"}, // nothing fits: stays as it is
        {Format("{0:00}", "text"), "text"},
        {ToText(std::string("a{0}b")), "a{0}b"},
    };
    for (auto& [is, expected] : cases) EXPECT_EQ(is, expected);
}

TEST(TextTest, CountsAndCutsCharacters) {
    // These five characters take eight bytes in UTF-8: two for the ë and three for the euro sign.
    EXPECT_EQ(CountCharacters("Zoë €"), 5u);
    EXPECT_EQ(FirstCharacters("Zoë €", 3), "Zoë");
    EXPECT_EQ(FirstCharacters("Zoë €", 9), "Zoë €");
    EXPECT_EQ(FirstCharacters("€", 0), "");
}

} // namespace
