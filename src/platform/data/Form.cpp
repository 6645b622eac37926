/*
 * Moves values between memory and the parsed nodes of content and saves, with a form for each
 * shape of type: enums, lists, maps, optional values, references and records of a chosen kind.
 * Forms work on untyped memory and nest: a list or map hands its items to the type it holds, which
 * leads to the next form. Mistakes go to the Reading, not to the caller, so a form that must know
 * whether a part failed compares MistakeCount before and after. Strict reading refuses numbers for
 * enums and reports repeated keys; reading a save is more lenient. Enter and ToFact serve the
 * dotted paths of FactIn.
 */
#include "platform/data/Form.h"

#include "platform/base/Log.h"
#include "platform/base/Parse.h"
#include "platform/base/Tables.h"
#include "platform/data/JsonText.h"
#include "platform/data/Likely.h"
#include "platform/data/RecordForm.h"

#include <algorithm>
#include <cstring>

namespace Vantor::Platform {

void ReportWrong(const Node& node, std::string_view wanted, Reading& reading) {
    constexpr size_t Shown = 40;
    std::string found = node.Is == Node::Form::List     ? "a list"
                        : node.Is == Node::Form::Record ? "a record"
                                                        : std::string(node.Text.substr(0, Shown));
    std::string subject = node.Key.empty() ? "here" : std::string(node.Key);
    reading.Mistake(node, subject + " wants " + std::string(wanted) + ", not " + (found.empty() ? "an empty text" : found));
}

void ReportTwice(const Node& record, const Node& item, Reading& reading) {
    // Looks only at the items before this one, so a key given three times is reported at the
    // second and the third. The loop ends by address: the item must be an element of record.Items
    // itself, not a copy.
    for (const Node* other = record.Items.data(); other != &item; ++other)
        if (other->Key == item.Key) return reading.Mistake(item, std::string(item.Key) + " is given twice");
}

void Form::Write(const void*, JsonText&) const { throw InvalidOperation("a value of this type has no place in a save"); }

std::string Form::ToKey(const void*) const { throw InvalidOperation("a value of this type is no key in a save"); }

// Enums ---------------------------------------------------------------------------------------------------------------------------------

int64_t EnumForm::Get(const void* value) const {
    // The bytes that the enum does not fill must be zero, as only _size of them are copied.
    uint64_t bits = 0;
    std::memcpy(&bits, value, _size); // assumes a little-endian machine
    // Moves the enum's top bit to bit 63 and back, which spreads its sign: a signed byte 0xFF is
    // shifted by 56 and becomes -1, while an unsigned one stays 255.
    auto spare = static_cast<int>(64 - _size * 8);
    return _isSigned ? static_cast<int64_t>(bits << spare) >> spare : static_cast<int64_t>(bits);
}

bool EnumForm::Set(void* value, int64_t number) const {
    // Keeps the low bytes and reads them back to see whether the number fitted: 300 in one
    // unsigned byte becomes 44, so the result is false. The value is overwritten even then.
    std::memcpy(value, &number, _size);
    return Get(value) == number;
}

void EnumForm::Read(void* value, const Node& node, Reading& reading) const {
    if (node.Is == Node::Form::List && reading.IsStrict()) { // a set of flags
        int64_t all = 0;
        for (const Node& item : node.Items) {
            int64_t one = 0;
            // One unreadable flag leaves the whole value as it was; an empty list sets it to 0.
            if (!ReadOne(one, item, reading)) return;
            all |= one;
        }
        Set(value, all);
        return;
    }
    int64_t number = 0;
    if (!ReadOne(number, node, reading)) number = reading.IsStrict() ? Get(value) : -1; // in a save: no member, so that the repair sees it
    // ReadOne has already reported the mistake behind a -1. An unsigned enum reads it back as
    // another number, so without the second test it would be reported again.
    if (!Set(value, number) && number != -1) ReportWrong(node, "a smaller number", reading);
}

bool EnumForm::ReadOne(int64_t& number, const Node& node, Reading& reading) const {
    bool isName = node.Is == Node::Form::Word || node.Is == Node::Form::Text;
    if (const Enums::Member* found = isName ? Enums::Find(_members, node.Text) : nullptr) {
        number = found->Number;
        return true;
    }
    // Saves hold enums as numbers, because Write puts them there, but as names where they are map
    // keys, because ToKey does. Both must be readable here. A number in quotes is not accepted,
    // and one without a member is taken as it is.
    if (!reading.IsStrict() && node.Is == Node::Form::Word) {
        if (std::optional<int64_t> parsed = TryParse<int64_t>(node.Text)) {
            number = *parsed;
            return true;
        }
    }
    std::vector<std::string_view> known;
    for (const Enums::Member& member : _members) known.push_back(member.Name);
    if (isName)
        reading.Mistake(node, "there is no " + std::string(node.Text) + DidYouMean(node.Text, known));
    else
        ReportWrong(node, "a name", reading);
    return false;
}

void EnumForm::Write(const void* value, JsonText& text) const { text.Number(Get(value)); }

void EnumForm::Copy(void* to, const void* from, const Type::InCopy&) const { std::memcpy(to, from, _size); }

std::string EnumForm::ToKey(const void* value) const {
    // A number without a member becomes its digits, which ReadOne takes back from a save.
    int64_t number = Get(value);
    const Enums::Member* found = Enums::Find(_members, number);
    return found ? std::string(found->Name) : std::to_string(number);
}

std::optional<Fact> EnumForm::ToFact(const void* value) const { return ToKey(value); }

// Lists ---------------------------------------------------------------------------------------------------------------------------------

void ListForm::Read(void* value, const Node& node, Reading& reading) const {
    if (node.IsWord("null")) return SetAbsent(value);
    if (node.Is != Node::Form::List) return ReportWrong(node, "a list", reading);
    if (node.Items.size() > Most()) return reading.Mistake(node, "more than " + std::to_string(Most()) + " have no place here");
    // Only a save may lose items, and only in a list whose positions have no meaning; elsewhere an
    // unreadable item keeps its place.
    bool mayDrop = !reading.IsStrict() && !KeepsPositions(), holdsRecords = dynamic_cast<const RecordForm*>(_item.FindForm());
    std::vector<const Node*> unreadable;
    auto fill = [&] {
        // The filter is built anew for each pass, so the second one sees what the first found
        // unreadable. Nulls among records are left out from the start, without a mistake.
        auto items = node.Items | std::views::filter([&](const Node& item) {
            bool isNull = holdsRecords && item.IsWord("null");
            return !mayDrop || (!isNull && std::ranges::find(unreadable, &item) == unreadable.end());
        });
        auto next = items.begin();
        Fill(value, static_cast<size_t>(std::ranges::distance(items)), [&](size_t, void* item) {
            // Steps on before the item can be added to `unreadable`, so the filter still yields as
            // many items in this pass as were counted for Fill.
            const Node& text = *next++;
            int before = reading.MistakeCount();
            _item.Read(item, text, reading);
            bool isRecord = holdsRecords && text.Is == Node::Form::Record; // it keeps what else it holds
            if (mayDrop && !isRecord && reading.MistakeCount() > before) unreadable.push_back(&text);
        });
    };
    fill();
    // If the second of three numbers in a save is unreadable, this pass fills the list again with
    // two items, the first and the third.
    if (!unreadable.empty()) fill(); // without them
}

void ListForm::Write(const void* value, JsonText& text) const {
    // Read turns this null back into an absent list, which keeps it apart from an empty one.
    if (IsAbsent(value)) return text.Plain("null");
    text.Begin('[');
    const Form& form = _item.GetForm();
    Each(value, [&](const void* item) {
        text.Item();
        form.Write(item, text);
    });
    text.End(']');
}

void ListForm::Enter(const void* value, std::string_view word, const Visit& visit) const {
    // The word is an index from 0. If it is no number or lies past the end, nothing is visited,
    // and FactIn finds no fact.
    std::optional<size_t> wanted = TryParse<size_t>(word);
    if (!wanted) return;
    size_t index = 0;
    Each(value, [&](const void* item) {
        if (index++ == *wanted) visit(_item, item);
    });
}

std::optional<Fact> ListForm::ToFact(const void* value) const {
    double count = 0;
    Each(value, [&](const void*) { ++count; });
    return count;
}

// Maps ----------------------------------------------------------------------------------------------------------------------------------

void MapForm::Read(void* value, const Node& node, Reading& reading) const {
    if (node.IsWord("null")) return SetAbsent(value);
    if (node.Is != Node::Form::Record) return ReportWrong(node, "a map", reading);
    // Comes after the checks, so a node of the wrong shape leaves the old items in place, while a
    // proper one replaces them all instead of adding to them.
    Clear(value);
    for (const Node& item : node.Items) {
        if (reading.IsStrict()) ReportTwice(node, item, reading);
        // The key is wrapped in a node of its own so that the key type's form can read it like any
        // value. As a Word it may also be a number, which ReadOne needs for enum keys in a save;
        // the line is kept for mistakes.
        Node name;
        name.Text = item.Key;
        name.Line = item.Line;
        name.Is = _key.GetForm().IsText() ? Node::Form::Text : Node::Form::Word;
        auto readKey = [&](void* key) {
            // Read returns nothing, so only a higher count of mistakes tells Add that the key is
            // unusable.
            int before = reading.MistakeCount();
            _key.Read(key, name, reading);
            return reading.MistakeCount() == before;
        };
        Add(value, readKey, [&](void* inner) { _item.Read(inner, item, reading); });
    }
}

void MapForm::Write(const void* value, JsonText& text) const {
    if (IsAbsent(value)) return text.Plain("null");
    text.Begin('{');
    Each(value, [&](const void* key, const void* item) {
        text.Key(_key.GetForm().ToKey(key));
        _item.GetForm().Write(item, text);
    });
    text.End('}');
}

void MapForm::Enter(const void* value, std::string_view word, const Visit& visit) const {
    Each(value, [&](const void* key, const void* item) {
        // Compares keys in their written form, so an enum key is found by its name, as in
        // "Resources.Dollar". A key with a dot in it cannot be reached, because FactIn splits the
        // path there.
        if (_key.GetForm().ToKey(key) == word) visit(_item, item);
    });
}

std::optional<Fact> MapForm::ToFact(const void* value) const {
    double count = 0;
    Each(value, [&](const void*, const void*) { ++count; });
    return count;
}

// Optional values -----------------------------------------------------------------------------------------------------------------------

void OptionalForm::Read(void* value, const Node& node, Reading& reading) const {
    if (node.IsWord("null")) return Reset(value);
    void* inner = Make(value);
    _inner.Read(inner, node, reading);
    // Decided only after reading: if the inner type has nothing missing after a none, the value
    // stays.
    if (node.IsNone() && !_inner.GetForm().FindMissing(inner, "it").empty()) Reset(value); // an empty reference
}

void OptionalForm::Write(const void* value, JsonText& text) const {
    if (const void* inner = Get(value))
        _inner.GetForm().Write(inner, text);
    else
        text.Plain("null");
}

void OptionalForm::Copy(void* to, const void* from, const Type::InCopy& inCopy) const {
    // The inner form does the copying, so that references inside the optional value also go
    // through inCopy.
    if (const void* inner = Get(from))
        _inner.GetForm().Copy(Make(to), inner, inCopy);
    else
        Reset(to);
}

void OptionalForm::Enter(const void* value, std::string_view word, const Visit& visit) const {
    // An optional value takes no word of the path: its fields are reached as if it were held
    // directly, and an empty one leads nowhere.
    if (const void* inner = Get(value)) _inner.GetForm().Enter(inner, word, visit);
}

std::optional<Fact> OptionalForm::ToFact(const void* value) const {
    const void* inner = Get(value);
    return inner ? _inner.GetForm().ToFact(inner) : std::nullopt;
}

// References ----------------------------------------------------------------------------------------------------------------------------

void ThingForm::Read(void* value, const Node& node, Reading& reading) const { Set(value, reading.FindThing(node, Fits, Thing.Name())); }

void ThingForm::Copy(void* to, const void* from, const Type::InCopy& inCopy) const {
    Owner* old = Get(from);
    // Gives the counterpart of an owner that is copied along, so that references within the copied
    // group stay within the copy. One to an owner outside the group has no counterpart and keeps
    // its target.
    Owner* copied = old ? inCopy(old) : nullptr;
    Set(to, copied ? copied : old);
}

void OneOfForm::Read(void* value, const Node& node, Reading& reading) const {
    // A word alone is a kind with all its defaults.
    bool isBare = node.Kind.empty() && node.Is == Node::Form::Word;
    std::string_view name = isBare ? node.Text : node.Kind;
    if (name.empty()) return reading.Mistake(node, "the kind is missing in front of this");
    const Type* kind = FindKind(_kinds, name);
    if (!kind) return reading.Mistake(node, "there is no " + std::string(name) + DidYouMean(name, _kinds));
    auto& record = *static_cast<AnyRecord*>(value);
    // Set only once the kind is known, so a missing or misspelt kind leaves the old record. Kind
    // and record must change together, since the record's memory is read through its kind.
    record._kind = kind;
    record._record = kind->Make();
    // The node is const, so a bare word is turned into a record without fields in a copy; reading
    // that leaves the defaults from Make.
    Node fields = node;
    if (isBare) {
        fields.Is = Node::Form::Record;
        fields.Text = {};
    }
    kind->Read(record._record.get(), fields, reading);
}

void OneOfForm::Copy(void* to, const void* from, const Type::InCopy&) const {
    auto& record = *static_cast<AnyRecord*>(to);
    const auto& old = *static_cast<const AnyRecord*>(from);
    record._kind = old._kind;
    record._record = old._record;
}

void OneOfForm::Enter(const void* value, std::string_view word, const Visit& visit) const {
    const auto& record = *static_cast<const AnyRecord*>(value);
    // The kind takes no word of the path; the next word is already a field of the record.
    if (record) record.Kind().GetForm().Enter(record._record.get(), word, visit);
}

std::optional<Fact> OneOfForm::ToFact(const void* value) const {
    const auto& record = *static_cast<const AnyRecord*>(value);
    if (!record) return std::nullopt;
    // The fact is the name of the kind; the fields are reached through Enter.
    return std::string(record.Kind().KindName());
}

} // namespace Vantor::Platform
