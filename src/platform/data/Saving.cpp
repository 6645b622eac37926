/*
 * Turns records into JSON text and back through the Form of their Type. Both ways of reading go
 * through SalvageRecord, which starts from a default record and counts mistakes instead of
 * stopping at them; TryReadRecord accepts the result only if that count is zero.
 */
#include "platform/data/Saving.h"

#include "platform/data/Form.h"
#include "platform/data/JsonText.h"
#include "platform/data/Reading.h"

namespace Vantor::Platform {

namespace {

// The Reading for saves. It skips unknown keys. A value that can't be read keeps its default.
class SaveReading final : public Reading {
public:
    bool IsStrict() const override { return false; }

    void Mistake(const Node&, std::string) override { ++_mistakes; }

    int MistakeCount() const override { return _mistakes; }

private:
    int _mistakes = 0;
};

} // namespace

std::string WriteRecord(const Type& type, const void* record) {
    JsonText text;
    type.GetForm().Write(record, text);
    return text.Take();
}

std::shared_ptr<void> TryReadRecord(const Type& type, std::string_view text) {
    // Must start at 0, because SalvageRecord leaves it untouched when it returns null.
    int lost = 0;
    std::shared_ptr<void> record = SalvageRecord(type, text, lost);
    return lost == 0 ? record : nullptr;
}

std::shared_ptr<void> SalvageRecord(const Type& type, std::string_view text, int& lost) {
    NodeTree tree(text, NodeTree::Roots::One);
    // The text "null" ends here too, since it is no record.
    if (tree.Broken() || tree.Things().empty() || tree.Things()[0].Is != Node::Form::Record) return nullptr;
    std::shared_ptr<void> record = type.Make();
    SaveReading reading;
    type.Read(record.get(), tree.Things()[0], reading);
    lost = reading.MistakeCount();
    return record;
}

} // namespace Vantor::Platform
