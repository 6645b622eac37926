#include "platform/data/Saving.h"

#include "platform/data/Form.h"
#include "platform/data/JsonText.h"
#include "platform/data/Reading.h"

namespace Vantor::Platform {

namespace {

// The Reading for saves. It skips unknown keys, but one invalid value fails the whole save: a half-read save is worse than none.
class SaveReading final : public Reading {
public:
    bool IsStrict() const override { return false; }

    void Mistake(const Node&, std::string) override { IsBroken = true; }

    // A save cannot refer to anything outside itself.
    Owner* FindThing(const Node&, bool (*)(const Owner&), std::string_view) override { return Miss(); }

    const void* FindRecord(const Node&, const Type&) override { return Miss(); }

    const Owner* FindTemplate(const Node&, bool (*)(const Owner&), std::string_view) override { return Miss(); }

    uint32_t FindLayers(const Node&) override { return Miss(), 0; }

    void NeedId(const Node&, const Type&) override {}

    std::shared_ptr<void> FindResource(const Node&, const Type&) override { return Miss(), nullptr; }

    void Bind(void*, const Type&, const Node&) override { Miss(); }

    void Finished(const Node&, const Type&, const void*) override {}

    bool IsBroken = false;

private:
    std::nullptr_t Miss() {
        IsBroken = true;
        return nullptr;
    }
};

} // namespace

std::string WriteRecord(const Type& type, const void* record) {
    JsonText text;
    type.GetForm().Write(record, text);
    return text.Take();
}

std::shared_ptr<void> TryReadRecord(const Type& type, std::string_view text) {
    NodeTree tree(text, NodeTree::Roots::One);
    if (tree.Broken() || tree.Things().empty() || tree.Things()[0].IsWord("null")) return nullptr;
    std::shared_ptr<void> record = type.Make();
    SaveReading reading;
    type.Read(record.get(), tree.Things()[0], reading);
    return reading.IsBroken ? nullptr : record;
}

} // namespace Vantor::Platform
