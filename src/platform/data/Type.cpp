/*
 * Keeps one Type for each C++ type and answers questions about it through its Form. Of creates a
 * Type on first use with just a name and a number; SetForm adds the description later, and until
 * then GetForm throws. Fields, methods, ranks and creation need a RecordForm, and Read checks the
 * kind and null before the form sees the value.
 */
#include "platform/data/Type.h"

#include "platform/base/Log.h"
#include "platform/data/RecordForm.h"

#include <cstdlib>
#include <cxxabi.h>
#include <unordered_map>

namespace Vantor::Platform {

namespace {

// "Vantor::(anonymous namespace)::Table<Vantor::Car>": "Table<Vantor::Car>"
std::string WithoutNamespaces(const char* mangled) {
    // Null if the name can't be demangled; the mangled name is used then.
    char* readable = abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr);
    std::string_view name = readable ? readable : mangled;
    size_t start = 0;
    int depth = 0;
    // Only a "::" outside all brackets moves the start. In the example it moves to 8 and then to
    // 31, where "Table" begins; the one inside <...> is at depth 1 and is ignored.
    for (size_t i = 0; i + 1 < name.size(); ++i) {
        if (name[i] == '<' || name[i] == '(') ++depth;
        if (name[i] == '>' || name[i] == ')') --depth;
        if (depth == 0 && name[i] == ':' && name[i + 1] == ':') start = i + 2;
    }
    // The name is a view into the buffer, so it must be copied before the buffer is freed.
    std::string result(name.substr(start));
    std::free(readable);
    return result;
}

} // namespace

Type::Type(std::string name, int number) : _name(std::move(name)), _number(number) {}

Type::~Type() = default;

Type& Type::Of(const std::type_info& info, bool describesItself) {
    static auto& types = *new std::unordered_map<const std::type_info*, std::unique_ptr<Type>>; // outlives all statics
    if (types.empty()) {
        types[&typeid(void)] = std::make_unique<Type>("void", 0); // makes the map non-empty, because the next line re-enters this function
        DescribeCommonTypes();
    }
    std::unique_ptr<Type>& type = types[&info];
    // The new entry is already in the map and counts itself: after "void" with 0, the next type
    // sees a size of 2 and gets 1.
    if (!type) type = std::make_unique<Type>(WithoutNamespaces(info.name()), static_cast<int>(types.size()) - 1);
    // Once set, the flag stays, even if later calls come from the dynamic TypeOf, which passes
    // false.
    type->_describesItself |= describesItself;
    return *type;
}

std::string_view Type::KindName() const {
    std::string_view name = _name;
    // "CarConfig" becomes "Car", but a type named just "Config" keeps its name.
    if (name.size() > 6 && name.ends_with("Config")) name.remove_suffix(6);
    return name;
}

const Form& Type::GetForm() const {
    if (!_form) throw InvalidOperation("nobody has described " + _name + ": name it in an AddKinds");
    return *_form;
}

// Const because types are handed out as const references. Replacing a form destroys the old one,
// and with it the fields that ThingFields or Find pointed to.
void Type::SetForm(std::unique_ptr<Form> form) const { _form = std::move(form); }

const RecordForm* Type::FindRecord() const { return dynamic_cast<const RecordForm*>(_form.get()); }

const RecordForm& Type::GetRecord() const {
    if (auto* record = dynamic_cast<const RecordForm*>(&GetForm())) return *record;
    throw InvalidOperation(_name + " has no fields");
}

int Type::Rank() const {
    const RecordForm* record = FindRecord();
    return record ? record->Rank : INT_MAX;
}

Component& Type::AddTo(Object& object) const {
    const RecordForm& record = GetRecord();
    if (!record.AddTo) throw InvalidOperation(_name + " is no component that could be added");
    return record.AddTo(object);
}

std::shared_ptr<void> Type::Make() const {
    const RecordForm& record = GetRecord();
    if (!record.New) throw InvalidOperation(_name + " is no record that could be made");
    // A void pointer doesn't know its type, so the record's own Delete goes along as the deleter.
    return {record.New(), record.Delete};
}

void Type::EachField(void* thing, const Function<void(std::string_view, const Type&, void*)>& visit) const {
    for (const TypeField& field : GetRecord().Fields)
        if (field.CanBeSeen()) field.See(thing, [&](const void* value) { visit(field.Key, *field.Of, const_cast<void*>(value)); });
}

void Type::CopyFields(void* to, const void* from, const InCopy& inCopy) const {
    // A type that describes itself but has no form yet throws in GetForm, rather than being copied
    // without its fields.
    if (_form || _describesItself) GetForm().Copy(to, from, inCopy); // otherwise it has no fields to copy
}

void Type::Read(void* value, const Node& node, Reading& reading) const {
    const Form& form = GetForm();
    // A kind written before the value must match, unless the form handles kinds itself. A Truck
    // where a Car is wanted gives "Truck cannot stand here, only a Car", and the value stays as it
    // was.
    if (!node.Kind.empty() && !form.NamesKind() && node.Kind != KindName()) {
        reading.Mistake(node, std::string(node.Kind) + " cannot stand here" + (FindRecord() ? ", only a " + std::string(KindName()) : ""));
    } else if (reading.IsStrict() && node.IsWord("null")) {
        reading.Mistake(node, "null is no value: leave the field out");
    } else {
        form.Read(value, node, reading);
    }
}

void Type::Check(const void* record, Problems& problems) const {
    if (auto* form = FindRecord(); form && form->Check) form->Check(record, problems);
}

std::vector<const TypeField*> Type::ThingFields() const {
    std::vector<const TypeField*> found;
    // Views and setters are left out, because these fields must be both read and set.
    for (const TypeField& field : GetRecord().Fields)
        if (field.CanBeSeen() && field.CanBeChanged() && field.NamesThings()) found.push_back(&field);
    return found;
}

// Only the first method of that name is compared, so an overload with another number of arguments
// is not found.
bool Type::HasMethod(std::string_view name, size_t arguments) const {
    const RecordForm* record = FindRecord();
    const TypeMethod* method = record ? record->FindMethod(name) : nullptr;
    return method && method->Arguments == arguments;
}

void Type::CallMethod(void* thing, std::string_view name, std::span<const std::string> with) const {
    const TypeMethod* method = GetRecord().FindMethod(name);
    if (!method) throw KeyNotFound(_name + " has no method " + std::string(name));
    if (method->Arguments != with.size()) throw ArgumentError(_name + "." + std::string(name) + " wants another number of arguments");
    // A method from a base class expects a pointer to that base, which may not lie at the start of
    // the object.
    method->Call(static_cast<char*>(thing) + method->Offset, with);
}

void Type::Listen(void* event, Owner& owner, Function<void()> handler) const {
    auto* form = dynamic_cast<const EventForm*>(&GetForm());
    if (!form) throw InvalidOperation(_name + " is no event");
    form->Listen(event, owner, std::move(handler));
}

// Compares names without "Config", so "Car" finds CarConfig. The first registered match wins, and
// null means there is none.
const Type* FindKind(std::span<const Type* const> kinds, std::string_view name) {
    for (const Type* kind : kinds)
        if (kind->KindName() == name) return kind;
    return nullptr;
}

} // namespace Vantor::Platform
