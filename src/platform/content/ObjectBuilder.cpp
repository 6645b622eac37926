/*
 * Turns the nodes of a content file into objects with components, in two passes. Add puts things
 * on the `_waiting` stack; Make takes them off, creates or clones an object for each, adds its
 * components, notes it in `_written` and puts its children on the stack. Fill then goes through
 * `_written` in that order, reads the component values, and binds reference members that no key
 * sets to descendants of the same name. Both passes can pause after some steps, but Fill needs
 * Make to be finished.
 */
#include "platform/content/ObjectBuilder.h"

#include "platform/base/Text.h"
#include "platform/content/ContentStore.h"
#include "platform/content/ObjectKeys.h"
#include "platform/content/ObjectNodes.h"
#include "platform/data/Describe.h"
#include "platform/data/Likely.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <climits>
#include <ranges>
#include <unordered_map>

namespace Vantor::Platform {

namespace {

// Used only for the suggestions in ReportKey. A key that MakeParts learns belongs here too.
constexpr std::string_view OwnKeys[] = {"name", "from", "set", "at", "turn", "scale", "active", "layer", "children", "times", "step"};

template <class T> T ValueOf(const Node& node, Reading& reading, T value = {}) {
    Described<T>().Read(&value, node, reading);
    return value;
}

// Component need not lie at the start of a part, and a Type works on the address of the whole
// object, which this cast gives.
void* Whole(Component& part) { return dynamic_cast<void*>(&part); }

// Counts from 0 among the parts of exactly this kind: `number` goes down only at a match, so 1
// gives the second one. Null if there are too few.
Component* FindPart(const Object& object, const Type& kind, size_t number) {
    for (Component* part : object.Components())
        if (&TypeOf(*part) == &kind && number-- == 0) return part;
    return nullptr;
}

// Sets the layer of an object, and of the descendants that have not chosen another.
void ChangeLayer(Object& object, int from, int to) {
    if (object.Layer() != from) return;
    object.SetLayer(to);
    for (Object* child : object.Children()) ChangeLayer(*child, from, to);
}

// Copies a template's values into a copy that was made before those values were read.
class LateCopy {
public:
    LateCopy(const Object& from, Object& to) {
        // All pairs must be known before any field is copied, because a component may refer to one
        // that comes later.
        Pair(from, to);
        for (const auto& [original, copy] : _parts) {
            TypeOf(*original).CopyFields(Whole(*copy), Whole(*original), [this](Owner* thing) {
                auto found = _copies.find(thing);
                return found == _copies.end() ? nullptr : found->second;
            });
        }
    }

private:
    void Pair(const Object& from, Object& to) {
        _copies[const_cast<Object*>(&from)] = &to;
        // Components pair by kind and number, so the second of a kind meets the second, whatever
        // stands between them.
        std::unordered_map<const Type*, size_t> seen;
        for (Component* part : from.Components()) {
            const Type& kind = TypeOf(*part);
            Component* copy = FindPart(to, kind, seen[&kind]++);
            if (!copy) copy = &kind.AddTo(to);
            _copies[part] = copy;
            _parts.emplace_back(part, copy);
        }
        // Children pair by position: the copy must hold the template's children first and in the
        // same order, but may have more after them.
        for (size_t i = 0; i < from.Children().size(); ++i) Pair(*from.Children()[i], *to.Children()[i]);
    }

    std::unordered_map<Owner*, Owner*> _copies;
    std::vector<std::pair<Component*, Component*>> _parts;
};

constexpr int LongestRow = 1000;

int CountOf(const Node& thing) { // the number of copies in its row
    // Stays 1 if the text is no number. `times: 3` gives 3, while 0 and 1001 give 1; MakeParts
    // reports such values.
    int count = 1;
    if (const Node* times = thing.Find("times")) std::from_chars(times->Text.data(), times->Text.data() + times->Text.size(), count);
    return count >= 1 && count <= LongestRow ? count : 1;
}

bool HasMember(const Object& object, std::string_view key) {
    return std::ranges::any_of(object.Components(), [&](Component* part) {
        return std::ranges::any_of(TypeOf(*part).ThingFields(), [&](const TypeField* field) { return field->Key == key; });
    });
}

// Finds the descendants of that name. It does not search below an object that has such a member itself, since those belong to it.
void FindNamed(const Object& top, std::string_view name, std::vector<Object*>& found) {
    for (Object* child : top.Children()) {
        if (child->Name() == name) found.push_back(child);
        if (!child->Children().empty() && !HasMember(*child, name)) FindNamed(*child, name, found);
    }
}

} // namespace

// The nodes and the file name are not copied, so they must stay alive as long as this builder is
// used.
void ObjectBuilder::Add(std::string_view file, std::span<const Node> roots) { Add(roots, {.File = file}); }

void ObjectBuilder::Add(std::span<const Node> things, Waiting place) {
    // The stack is filled backwards, so the first thing comes off first: with `times: 3` the
    // numbers 2, 1, 0 go on and come off as 0, 1, 2. Children go on top of whatever waits, so a
    // whole subtree is made before the next sibling.
    for (const Node& thing : std::views::reverse(things)) {
        place.Thing = &thing;
        for (place.Number = CountOf(thing); place.Number-- > 0;) _waiting.push_back(place);
    }
}

bool ObjectBuilder::Make(int& steps) {
    while (!_waiting.empty() && steps > 0) {
        Waiting next = _waiting.back();
        _waiting.pop_back();
        // May take `steps` below 0, as a clone counts with the size of its template and is not
        // split up.
        steps -= MakeOne(next);
    }
    return !_waiting.empty();
}

bool ObjectBuilder::Fill(int& steps) {
    for (; _filled < _written.size() && steps > 0; --steps) FillOne(_written[_filled++]);
    return _filled < _written.size();
}

void ObjectBuilder::Make() {
    int all = INT_MAX;
    Make(all);
}

void ObjectBuilder::Fill() {
    int all = INT_MAX;
    Fill(all);
}

int ObjectBuilder::CountSteps(std::span<const Node> objects) {
    int all = 0;
    for (const Node& object : objects) {
        const Node* from = object.Find("from");
        const Node* changes = object.Find("set");
        const Node* children = object.Find("children");
        // One step for Fill, plus the size of what Make creates. Each entry of `set` is filled on
        // its own and adds one. A template of size 5 with two such entries and `times: 3` gives (1
        // + 5 + 2) * 3 = 24.
        int steps = 1 + (from ? ContentStore::Get().SizeOf(from->Text) : 1);
        if (changes) steps += static_cast<int>(changes->Items.size());
        if (children) steps += CountSteps(children->Items);
        all += steps * CountOf(object);
    }
    return all;
}

BuiltScene::Source ObjectBuilder::SourceOf(const Object& thing) const {
    // An object that came with a clone has no entry of its own, so the search climbs to the copy
    // that it belongs to.
    for (const Object* at = &thing; at; at = at->Parent()) {
        // Entries for `set` are skipped: the copy that contains them counts as the source.
        auto written = std::ranges::find_if(_written, [&](const Written& other) { return other.Thing == at && other.Keys->Key.empty(); });
        if (written != _written.end()) return {at, written->Keys->Line};
    }
    return {};
}

// Objects and components ---------------------------------------------------------------------------------------------------------------

int ObjectBuilder::MakeOne(const Waiting& next) {
    const Node& keys = *next.Thing;
    _reading.GoTo({next.File});
    const Object* original = nullptr;
    const Node* from = keys.Find("from");
    if (from) original = static_cast<const Object*>(_reading.FindTemplate(*from, Describing::IsA<Object>, "object"));

    Object* object;
    if (next.Parent)
        object = original ? &Clone(*original, next.Parent) : &Object::Create("", next.Parent);
    else
        object = _roots.emplace_back(original ? &CloneOutside(*original) : &Object::CreateOutside(""));
    // A clone takes its parent's layer only where it is still on 0: below a parent on 8, a
    // template's root on 0 moves to 8, while its child on 5 stays. This comes before the keys, so
    // that a `layer` key wins.
    if (next.Layer != 0) ChangeLayer(*object, 0, next.Layer);
    if (keys.Is == Node::Form::Record && keys.Kind.empty()) {
        _written.push_back({next.File, object, &keys, original});
        MakeParts(*object, keys);
    } else {
        _reading.Mistake(keys, "an object stands in braces: {name: ...}");
    }
    if (const Node* step = keys.Find("step")) {
        // Comes after MakeParts, because `at` sets the position outright. With `at: [1, 0, 0]` and
        // `step: [2, 0, 0]`, three copies stand at x = 1, 3 and 5.
        object->SetLocalPosition(object->LocalPosition() + ValueOf<Vector3>(*step, _reading) * static_cast<float>(next.Number));
    }
    return original ? ContentStore::Get().SizeOf(from->Text) : 1;
}

void ObjectBuilder::MakeParts(Object& object, const Node& keys) {
    const Node* children = nullptr;
    const ContentReading::Place here{_reading.Now().File, &object};
    _reading.GoTo(here);
    for (const Node& key : keys.Items) {
        std::string_view name = key.Key;
        if (std::ranges::any_of(std::span(keys.Items.data(), &key), [&](const Node& before) { return before.Key == name; })) {
            _reading.Mistake(key, Format("{0} has {1} twice", object.Name(), name));
        } else if (IsComponentKey(key)) {
            AddParts(object, key);
        } else if (std::vector<const ObjectKey*> found = FindObjectKeys(name, key); !found.empty()) {
            // Keys of other modules are tried before the object's own, so a module can give `at`
            // another meaning. Only the components are added here; FillOne has the value read.
            for (const ObjectKey* brought : found)
                for (const Type* kind : brought->Components)
                    if (!FindPart(object, *kind, 0)) kind->AddTo(object);
        } else if (name == "name") {
            object.SetName(ValueOf<std::string>(key, _reading));
        } else if (name == "at") {
            object.SetLocalPosition(ValueOf<Vector3>(key, _reading));
        } else if (name == "turn") {
            object.SetLocalRotation(ValueOf<Quaternion>(key, _reading));
        } else if (name == "scale") {
            object.SetLocalScale(ValueOf<Vector3>(key, _reading, Vector3(1)));
        } else if (name == "active") {
            object.SetActive(ValueOf<bool>(key, _reading, true));
        } else if (name == "layer") {
            // FindLayers gives a mask, and its lowest bit becomes the layer: 32 gives 5. In a
            // clone, descendants on the same layer as the object move along.
            if (uint32_t layer = _reading.FindLayers(key)) ChangeLayer(object, object.Layer(), std::countr_zero(layer));
        } else if (name == "children") {
            // Kept until all keys are done, so that the children get the final layer even if
            // `layer` is written after them.
            children = &key;
        } else if (name == "set") {
            MakeChanges(object, key);
            _reading.GoTo(here);
        } else if (name == "times") {
            // CountOf has already applied the value with the same limits; here it is only checked.
            if (int times = ValueOf<int>(key, _reading, 1); times < 1 || times > LongestRow)
                _reading.Mistake(key, Format("times must be 1 to {0}", LongestRow));
        } else if (name != "from" && name != "step") {
            ReportKey(object, key);
        }
    }
    if (!children) return;
    if (children->Is != Node::Form::List) _reading.Mistake(*children, "children are a list: [{...}, {...}]");
    Add(children->Items, {.File = here.File, .Parent = &object, .Layer = object.Layer()});
}

void ObjectBuilder::AddParts(Object& object, const Node& key) {
    const Type* kind = FindComponentKind(key.Key);
    if (!kind) return ReportKey(object, key);
    try {
        // Parts that a clone already has are used again: if it has one and the key lists three,
        // two are added.
        for (size_t i = 0; i < PartsIn(key).size(); ++i)
            if (!FindPart(object, *kind, i)) kind->AddTo(object);
    } catch (const Error& error) { // its constructor needs a record that is missing
        _reading.Mistake(key, error.what());
    }
}

// `set` applies object keys to descendants of a copy.
void ObjectBuilder::MakeChanges(Object& object, const Node& changes) {
    for (const Node& change : changes.Items) {
        Object* inner = _reading.Follow(change, object, change.Key);
        if (!inner) continue;
        // The copy's own entry stands before this one, so Fill handles the template's values first
        // and these keys override them.
        _written.push_back({_reading.Now().File, inner, &change, nullptr});
        MakeParts(*inner, change);
    }
}

void ObjectBuilder::ReportKey(const Object& object, const Node& key) {
    if (IsComponentKey(key))
        return _reading.Mistake(key, Format("there is no component {0}{1}", key.Key, DidYouMean(key.Key, KindsOf<Component>)));
    std::vector<std::string_view> names = ObjectKeyNames();
    names.insert(names.end(), std::begin(OwnKeys), std::end(OwnKeys));
    _reading.Mistake(
        key, Format("{0} has no {1}{2}", object.Name().empty() ? "an object" : object.Name(), key.Key, DidYouMean(key.Key, names)));
}

// Values -------------------------------------------------------------------------------------------------------------------------------

void ObjectBuilder::FillOne(const Written& written) {
    Object& object = *written.Thing;
    // The original may have been cloned before its values were read, so they are copied now,
    // before the keys override them. For this, the original's entries must stand earlier in
    // `_written`.
    if (written.Original && _originals == Originals::ComeFirst) LateCopy(*written.Original, object);
    const ContentReading::Place here{written.File, &object};
    for (const Node& key : written.Keys->Items) {
        // FillParts narrows the place to one component, so it is set anew for each key.
        _reading.GoTo(here);
        if (IsComponentKey(key)) {
            FillParts(object, key);
        } else {
            for (const ObjectKey* brought : FindObjectKeys(key.Key, key)) brought->Read(object, key, _reading);
        }
    }
    // Children that a copy adds to its template may be the ones that its components bind by name.
    if (written.Original && (written.Keys->Find("children") || written.Keys->Find("set"))) {
        std::vector<Component*> parts;
        object.FindAllDown(parts, Inactive::Include);
        for (Component* part : parts) BindByName(*part, nullptr);
    }
}

void ObjectBuilder::FillParts(Object& object, const Node& key) {
    const Type* kind = FindComponentKind(key.Key);
    if (!kind) return;
    size_t number = 0;
    for (const Node& keys : PartsIn(key)) {
        Component* part = FindPart(object, *kind, number++);
        if (!part) return; // already reported
        _reading.GoTo({_reading.Now().File, &object, part});
        kind->Read(Whole(*part), keys, _reading);
        BindByName(*part, &keys);
    }
}

// Binds each reference member that no key sets to the descendant of the same name. Mistakes are reported at `keys`, if given.
void ObjectBuilder::BindByName(Component& part, const Node* keys) {
    Object& object = part.GetObject();
    for (const TypeField* field : TypeOf(part).ThingFields()) {
        // A key that names the member has the last word, so nothing is bound by name even if its
        // value was a mistake.
        if (keys && keys->Is == Node::Form::Record && keys->Find(field->Key)) continue;
        std::vector<Owner*> present = field->Things(Whole(part));
        // A single reference that is already set, as by cloning, stays. A list goes on, since it
        // may have grown.
        if (!present.empty() && !field->IsList()) continue;

        std::vector<Object*> named;
        FindNamed(object, field->Key, named);
        // Only a single match binds. None or several are a mistake just for an empty member that
        // has to be set, and only if keys are given.
        if (named.size() != 1) {
            if (keys && !field->MayBeEmpty && present.empty()) {
                _reading.Mistake(*keys, Format("{0}.{1}: {2} below {3} bears this name", TypeOf(part).KindName(), field->Key,
                                            named.empty() ? "nothing" : "more than one thing", object.Name()));
            }
            continue;
        }
        std::vector<Owner*> things;
        // For a list, the named object is a holder whose direct children give the items; otherwise
        // it is itself the only candidate.
        std::span<Object* const> candidates = field->IsList() ? named.front()->Children() : std::span<Object* const>(named);
        for (Object* candidate : candidates) {
            Owner* thing = FindFitting(*candidate, [&](const Owner& one) { return field->Fits(one); });
            if (!thing && keys) {
                _reading.Mistake(
                    *keys, Format("{0}.{1}: {2} has no such component", TypeOf(part).KindName(), field->Key, candidate->Name()));
            }
            if (thing) things.push_back(thing);
        }
        // A copy may have more list items than its template. A list that was set by paths is kept.
        if (things.size() > present.size() && std::ranges::equal(present, std::span(things).first(present.size()))) {
            // Reached only if the found things begin with those already there and go on: [a, b]
            // becomes [a, b, c], but it stays if [b, a, c] was found. The sizes are compared
            // first, because `first` must not ask for more items than the span has.
            field->SetThings(Whole(part), things);
        }
    }
}

} // namespace Vantor::Platform
