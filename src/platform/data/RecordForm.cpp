/*
 * Reads, writes, copies and searches a record through its table of described fields. Read looks up
 * a field for each key of a node and hands the value to that field's Type, which leads back here
 * for a nested record. Strict reading then reports required references that were left empty. See
 * and Use hide whether a value lies at an offset or behind a getter and setter. Find returns
 * pointers into the table, so it must not grow while they are in use.
 */
#include "platform/data/RecordForm.h"

#include "platform/base/Log.h"
#include "platform/data/JsonText.h"
#include "platform/data/Likely.h"
#include "platform/data/Reading.h"

#include <algorithm>

namespace Vantor::Platform {

void TypeField::See(const void* thing, const SeeValue& see) const {
    const void* place = static_cast<const char*>(thing) + Offset;
    if (Look)
        Look(place, see);
    else
        see(place);
}

// Change gets the part of the object that declares the setter and calls `use` with the current
// value, so keys that a nested record leaves out keep what they had.
void TypeField::Use(void* thing, const UseValue& use) const {
    void* place = static_cast<char*>(thing) + Offset;
    if (Change)
        Change(place, use);
    else
        use(place);
}

// Only plain members are tested: a value behind a getter or setter never counts as missing.
std::string TypeField::FindMissing(const void* thing) const {
    if (MayBeEmpty || !IsMember()) return {};
    return Of->GetForm().FindMissing(static_cast<const char*>(thing) + Offset, Key);
}

// Looks through one level of list, so a reference and a list of references give the same form. The
// result is null for other types and for a type without a form.
static const ThingForm* FindThingForm(const Type& type) {
    const Form* form = type.FindForm();
    if (auto* list = dynamic_cast<const ListForm*>(form)) form = list->Item().FindForm();
    return dynamic_cast<const ThingForm*>(form);
}

bool TypeField::NamesThings() const { return FindThingForm(*Of) != nullptr; }

bool TypeField::IsList() const { return dynamic_cast<const ListForm*>(Of->FindForm()) != nullptr; }

// Needs NamesThings to be true, because the form is used without a null test.
bool TypeField::Fits(const Owner& thing) const { return FindThingForm(*Of)->Fits(thing); }

// Empty references are skipped, so the result can be shorter than the list and its indexes need
// not match the list's.
std::vector<Owner*> TypeField::Things(const void* component) const {
    std::vector<Owner*> things;
    See(component, [&](const void* value) {
        const ThingForm& form = *FindThingForm(*Of);
        auto add = [&](const void* reference) {
            if (Owner* thing = form.Get(reference)) things.push_back(thing);
        };
        if (auto* list = dynamic_cast<const ListForm*>(&Of->GetForm()))
            list->Each(value, add);
        else
            add(value);
    });
    return things;
}

// A single reference takes the first thing and ignores the rest; an empty span sets it to null.
void TypeField::SetThings(void* component, std::span<Owner* const> things) const {
    Use(component, [&](void* value) {
        const ThingForm& form = *FindThingForm(*Of);
        if (auto* list = dynamic_cast<const ListForm*>(&Of->GetForm()))
            list->Fill(value, things.size(), [&](size_t index, void* reference) { form.Set(reference, things[index]); });
        else
            form.Set(value, things.empty() ? nullptr : things[0]);
    });
}

// The first match wins, so if an included base repeats a key, the one added earlier is found.
const TypeField* RecordForm::Find(std::string_view key) const {
    auto found = std::ranges::find(Fields, key, &TypeField::Key);
    return found == Fields.end() ? nullptr : &*found;
}

const TypeMethod* RecordForm::FindMethod(std::string_view name) const {
    auto found = std::ranges::find(Methods, name, &TypeMethod::Name);
    return found == Methods.end() ? nullptr : &*found;
}

// Offsets add up over the levels: a field at 8 in a base that starts at 16 in the derived class
// ends at 24. The entries are copied because the base's own table must keep its offsets.
void RecordForm::Include(const RecordForm& base, ptrdiff_t offset) {
    for (TypeField field : base.Fields) {
        field.Offset += offset;
        Fields.push_back(std::move(field));
    }
    for (TypeMethod method : base.Methods) {
        method.Offset += offset;
        Methods.push_back(method);
    }
    // The lowest rank wins, and INT_MAX stands for unranked, so an unranked base changes nothing.
    Rank = std::min(Rank, base.Rank);
}

void RecordForm::AddFields(std::string_view names, const Type* const* types, std::span<const void* const> places, const void* example) {
    for (std::string_view name : Platform::Fields::SplitNames(names)) {
        // The field count is also the index into types and places, so the table must be empty at
        // the start for the three lists to match.
        size_t i = Fields.size();
        // A member's offset is its distance from the start of the example object.
        Fields.push_back({name, types[i], static_cast<const char*>(places[i]) - static_cast<const char*>(example)});
    }
}

// The node that gives this field, or null. In the short form that is the whole node, and only for
// the first field. The test compares addresses, so `field` must be an element of form.Fields, not
// a copy.
static const Node* FindGiven(const RecordForm& form, const TypeField& field, const Node& node) {
    if (node.Is == Node::Form::Record) return node.Find(field.Key);
    return &field == &form.Fields.front() ? &node : nullptr;
}

static const RecordForm* FindInner(const TypeField& field) {
    return field.IsMember() ? dynamic_cast<const RecordForm*>(field.Of->FindForm()) : nullptr;
}

// A record that is left out has rules, too: its default values may break them.
static void FinishOmitted(const RecordForm& form, const void* value, const Node& node, Reading& reading) {
    // Inner records come before the one that holds them. All are noted at the enclosing node, as
    // an omitted record has none of its own.
    for (const TypeField& field : form.Fields)
        if (const RecordForm* inner = FindInner(field))
            FinishOmitted(*inner, static_cast<const char*>(value) + field.Offset, node, reading);
    if (form.Check) reading.Finished(node, *form.Of, value);
}

void RecordForm::Read(void* value, const Node& node, Reading& reading) const {
    if (ReadOwnWay) {
        ReadOwnWay(value, node, reading);
    } else if (node.Is == Node::Form::Record) {
        // Tries the field after the last match before searching. With fields A, B, C and keys A,
        // C, the key A hits at 0, C is compared with B, is then found by Find, and expected
        // becomes 3.
        size_t expected = 0; // saves keep the declared order
        for (const Node& item : node.Items) {
            if (reading.IsStrict()) ReportTwice(node, item, reading);
            const TypeField* field = expected < Fields.size() && Fields[expected].Key == item.Key ? &Fields[expected] : Find(item.Key);
            if (field) expected = static_cast<size_t>(field - Fields.data()) + 1;
            // A key that can only be viewed counts as unknown here; lenient reading skips it
            // without a mistake.
            if (field && field->CanBeChanged())
                ReadField(value, *field, item, reading);
            else if (reading.IsStrict())
                ReportUnknown(item, reading);
        }
    } else if (reading.IsStrict() && !Fields.empty()) { // short form: the value is the first field
        Node first = node;
        // Otherwise Type::Read would compare the record's kind with the field's type and report a
        // mistake.
        first.Kind = {}; // the kind belonged to the record
        ReadField(value, Fields.front(), first, reading);
    } else if (!node.IsWord("null")) {
        // Reached in lenient reading by a value that is not a record, and in strict reading if the
        // type has no fields. A null in a save passes silently and leaves the defaults.
        reading.Mistake(node, "this is no " + std::string(Of->KindName()));
    }
    if (reading.IsStrict() && !ReadOwnWay) {
        // This has to follow the reading, because it inspects the finished value: a reference that
        // has a default is not missing.
        ReportMissing(value, node, reading);
        // The Read of a nested record that was left out never ran, so its Check is noted here.
        for (const TypeField& field : Fields)
            if (const RecordForm* inner = FindInner(field); inner && !FindGiven(*this, field, node))
                FinishOmitted(*inner, static_cast<const char*>(value) + field.Offset, node, reading);
    }
    if (Check) reading.Finished(node, *Of, value);
}

void RecordForm::ReadField(void* value, const TypeField& field, const Node& node, Reading& reading) const {
    field.Use(value, [&](void* member) { field.Of->Read(member, node, reading); });
}

// Suggests only keys that can be written, so a view is never offered.
void RecordForm::ReportUnknown(const Node& item, Reading& reading) const {
    std::vector<std::string_view> known;
    for (const TypeField& field : Fields)
        if (field.CanBeChanged()) known.push_back(field.Key);
    std::string key(item.Key);
    reading.Mistake(item, std::string(Of->KindName()) + " has no " + key + DidYouMean(item.Key, known));
}

// A name that leads nowhere has been reported where it was read.
void RecordForm::ReportMissing(const void* value, const Node& node, Reading& reading) const {
    for (const TypeField& field : Fields) {
        if (AddTo && field.NamesThings()) continue; // a component's own references are found by their name once its children exist
        // The path grows from the inside out: if Front holds an empty Tyre, the result is
        // "Front.Tyre", and the type's name is put before it in the message.
        std::string missing = field.FindMissing(value);
        if (missing.empty()) continue;
        const Node* given = FindGiven(*this, field, node);
        if (!given || given->IsNone())
            reading.Mistake(node, std::string(Of->KindName()) + "." + missing + ": this reference must not be empty");
    }
}

// Stops at the first empty reference, in declared order, and returns an empty string if there is
// none.
std::string RecordForm::FindMissing(const void* value, std::string_view name) const {
    for (const TypeField& field : Fields)
        if (std::string missing = field.FindMissing(value); !missing.empty()) return std::string(name) + "." + missing;
    return {};
}

void RecordForm::Write(const void* value, JsonText& text) const {
    text.Begin('{');
    for (const TypeField& field : Fields) {
        // A view could not be loaded again and a setter has no value to show, so both are left
        // out. The rest keeps the declared order, which makes the lookup in Read quick.
        if (!field.CanBeSeen() || !field.CanBeChanged()) continue;
        text.Key(field.Key);
        field.See(value, [&](const void* member) { field.Of->GetForm().Write(member, text); });
    }
    text.End('}');
}

void RecordForm::Copy(void* to, const void* from, const Type::InCopy& inCopy) const {
    for (const TypeField& field : Fields) {
        void* target = static_cast<char*>(to) + field.Offset;
        const void* source = static_cast<const char*>(from) + field.Offset;
        // Plain members are copied by their type's form, properties by their Copy function. A
        // getter or setter without one is skipped, so the target keeps its value.
        if (field.IsMember())
            field.Of->GetForm().Copy(target, source, inCopy);
        else if (field.Copy)
            field.Copy(target, source, inCopy);
    }
}

// For an unknown or write-only word `visit` is not called, which is the only sign of failure.
void RecordForm::Enter(const void* value, std::string_view word, const Visit& visit) const {
    const TypeField* field = Find(word);
    if (field && field->CanBeSeen()) field->See(value, [&](const void* member) { visit(*field->Of, member); });
}

void ReadAlone(const Type& type, void* value, std::string_view text) {
    // Strict by default, and the first mistake ends the reading with an exception. Names can't be
    // resolved here, so an argument that needs one throws as well.
    struct : Reading {
        void Mistake(const Node&, std::string mistake) override { throw ArgumentError(mistake); }
    } reading;

    Node node;
    node.Text = text;
    type.Read(value, node, reading);
}

} // namespace Vantor::Platform
