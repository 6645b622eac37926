// Feeds broken texts of all kinds to the reader of saves and content. `fuzz_reader -max_total_time=10 build/corpus tests/fuzz/texts`

#include "platform/base/Tables.h"
#include "platform/data/Describe.h"
#include "platform/data/Reading.h"
#include "platform/data/Saving.h"

#include <cstdlib>

namespace {

using namespace Vantor::Platform;

// The jump to 7 leaves numbers between the names that a text may contain but no enumerator has.
enum class Color { Red, Green, Blue = 7 };

struct Item {
    SavedText Id;
    Color Paint = Color::Red;
    std::vector<Item> Inside;
    std::optional<int64_t> Since;
};

struct Save {
    int Version = 3;
    bool IsOn = true;
    float Speed = 1;
    double Seconds = 0;
    uint8_t Small = 0;
    std::string Name;
    OrderedMap<int, Item> ByNumber;
    OrderedMap<Color, float> ByColor;
    OrderedMap<std::string, SavedList<int>> ByName;
    OrderedSet<std::string> Seen;
    SavedList<Item> Items = nullptr;
    std::array<int, 3> Three{};
};

struct AnyThing;

// Things may hold further records, so texts can nest to any depth. Paint spells out its namespace
// because plain Color means the enum above.
struct Record {
    std::string Id;
    Vector3 At;
    Quaternion Turn;
    ::Vantor::Platform::Color Paint;
    Curve Rise;
    Gradient Sky;
    std::vector<OneOf<AnyThing>> Things;
    Color Flags{};
    Item First;
};

// Broken input is the normal case here, so mistakes are dropped and reading goes on to the code
// behind them.
struct IgnoredMistakes final : Reading {
    void Mistake(const Node&, std::string) override {}
};

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    // The bytes carry no closing zero and may be empty, so the readers have to keep to the given
    // size.
    std::string_view text(reinterpret_cast<const char*>(data), size);
    if (std::shared_ptr<Save> save = TryReadJson<Save>(text)) {
        // What was read once is read again, and to the same bytes.
        std::string written = WriteJson(*save);
        // The comparison is with the first written text, not the input, which may be spaced or
        // ordered differently. Aborting is what makes the fuzzer report the input.
        std::shared_ptr<Save> again = TryReadJson<Save>(written);
        if (!again || WriteJson(*again) != written) std::abort();
    }

    AddKinds<AnyThing, Record, Item>();
    NodeTree tree(text);
    IgnoredMistakes reading;
    for (const Node& node : tree.Things()) {
        Record record;
        Described<Record>().Read(&record, node, reading);
    }
    return 0;
}
