/*
 * Parses small texts with NodeTree and compares the outcome with one expected line. Two Show
 * functions flatten what was parsed: the one for a tree joins its top-level things with " | " and
 * appends the mistake, if there is one, so a single string comparison covers structure, order,
 * line number and message. The later tests ask the tree directly about nesting depth, repeated
 * keys and line numbers.
 */
#include "platform/data/Node.h"

#include <gmock/gmock.h>

using namespace Vantor::Platform;

namespace {

// The tree, written so that every kind of node looks different.
std::string Show(const Node& node) {
    std::string shown(node.Kind.empty() ? "" : std::string(node.Kind) + " ");
    switch (node.Is) {
    case Node::Form::Word: return shown + std::string(node.Text);
    case Node::Form::Text: return shown + "'" + std::string(node.Text) + "'";
    case Node::Form::List:
    case Node::Form::Record: break;
    }
    bool isList = node.Is == Node::Form::List;
    shown += isList ? "[" : "{";
    for (const Node& item : node.Items) {
        // The item's address tells whether it is the first one, so no separator precedes it.
        if (&item != node.Items.data()) shown += " ";
        shown += (isList ? "" : std::string(item.Key) + "=") + Show(item);
    }
    return shown + (isList ? "]" : "}");
}

std::string Show(const NodeTree& tree) {
    std::string shown;
    for (const Node& thing : tree.Things()) shown += (shown.empty() ? "" : " | ") + Show(thing);
    // The mistake comes after the things, so a case can show both what was kept and what stopped
    // the reading: "{a=1}!2: ...".
    if (tree.Broken()) shown += "!" + std::to_string(tree.Broken()->Line) + ": " + tree.Broken()->Text;
    return shown;
}

// A comment may begin inside a bare word, so a//b leaves path=a, while # and ../ stay part of a
// word. A leading byte order mark is skipped, and half a surrogate pair becomes U+FFFD.
TEST(NodeTest, ReadsTheFormThatIsPleasantToWriteAndStrictJson) {
    struct {
        std::string_view Text, Tree;
    } cases[] = {
        {"// nothing but a comment", ""},
        {"{name: a, at: [-60, 0.5, 27,], on: ../b.c,}  // end\n{}", "{name=a at=[-60 0.5 27] on=../b.c} | {}"},
        {"Chapter {Id: c, Steps: [Call [\"A\"], Start ba_yard, Enable]}", "Chapter {Id=c Steps=[Call ['A'] Start ba_yard Enable]}"},
        {"{color: #E5383B80, path: a//b\n}", "{color=#E5383B80 path=a}"},
        {"\xEF\xBB\xBF{\"a b\" : [true, null, -1E+05, \"\"]}", "{a b=[true null -1E+05 '']}"},
        {R"(["\"\\\/\b\f\n\r\t", "\u00e4\u20AC\uD83D\uDE00", "\uD800x"])", "['\"\\/\b\f\n\r\t' 'ä€😀' '\xEF\xBF\xBDx']"},
    };

    for (const auto& [text, tree] : cases) EXPECT_EQ(Show(NodeTree(text)), tree) << text;
}

TEST(NodeTest, NamesTheLineOfAMistakeAndKeepsWhatStoodBeforeIt) {
    struct {
        std::string_view Text, Tree;
    } cases[] = {
        {"{a: 1}\n{b: 2", "{a=1}!2: the '{' of line 2 is not closed"},
        {"{a: 1}\n{b: [\n\n", "{a=1}!4: the text ends too early: a bracket is not closed"},
        {"{a: 1\nb: 2}", "!2: ',' or '}' is missing before 'b'"},
        {"[1, 2}", "!1: ',' or ']' is missing before '}'"},
        {"{a 1}", "!1: ':' is missing after a"},
        {"{a: }", "!1: a value is missing before '}'"},
        {"{: 1}", "!1: a key is missing before ':'"},
        {"{a: \"x\ny\"}", "!1: a quotation mark is missing"},
        {"{a: \"x", "!1: a quotation mark is missing"},
        {"{a: \"\\", "!1: a quotation mark is missing"},
        {R"({a: "\x"})", R"(!1: there is no escape \x)"},
        {R"({a: "\u12"})", R"(!1: \u needs four hexadecimal digits)"},
        {"}", "!1: a value is missing before '}'"},
    };

    for (const auto& [text, tree] : cases) EXPECT_EQ(Show(NodeTree(text)), tree) << text;
}

TEST(NodeTest, BearsTextsFromOutside) {
    std::string deep(NodeTree::MaxDepth, '[');
    EXPECT_FALSE(NodeTree(deep + std::string(deep.size(), ']')).Broken());
    // The brackets are balanced here, so the depth of MaxDepth + 1 is the only possible mistake.
    EXPECT_TRUE(NodeTree("[" + deep + std::string(deep.size() + 1, ']')).Broken());
    EXPECT_TRUE(NodeTree(std::string(1'000'000, '[')).Broken());

    // With Roots::One reading ends after the first thing, so the surplus "} and more" is no
    // mistake. Find returns the last of two equal keys, and an empty text is broken, whereas the
    // default roots accept a text without things.
    NodeTree save("{\"a\": 1, \"a\": 2}} and more", NodeTree::Roots::One);
    EXPECT_FALSE(save.Broken());
    EXPECT_EQ(save.Things()[0].Find("a")->Text, "2");
    EXPECT_TRUE(NodeTree("", NodeTree::Roots::One).Broken());
}

TEST(NodeTest, KnowsTheLineOfEachValue) {
    NodeTree tree("// one\n{a: 1,\n\n b: [2,\n 3]}");
    const Node& thing = tree.Things()[0];
    EXPECT_EQ(thing.Line, 2);
    EXPECT_EQ(thing.Find("b")->Line, 4);
    EXPECT_EQ(thing.Find("b")->Items[1].Line, 5);
}

} // namespace
