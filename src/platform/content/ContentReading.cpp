/*
 * Answers the look-ups that values need while content is read: paths, ids, templates, layers and
 * resources. The place set by GoTo decides which file a mistake names and which object a path
 * starts from. A failed look-up reports its mistake and returns null or 0, so reading continues
 * and one run can show many problems. NeedId and Finished only take notes, which Finish works
 * through once everything is read.
 */
#include "platform/content/ContentReading.h"

#include "platform/base/Text.h"
#include "platform/content/ContentStore.h"
#include "platform/content/EventCalls.h"
#include "platform/content/Layers.h"
#include "platform/data/Likely.h"

namespace Vantor::Platform {

namespace {

// The views point to the map's keys, so they are for immediate use in a message.
template <class Map> std::vector<std::string_view> NamesIn(const Map& map) {
    std::vector<std::string_view> names;
    for (const auto& [name, thing] : map) names.push_back(name);
    return names;
}

} // namespace

void ContentReading::Mistake(const Node& where, std::string text) { _problems.AddAt(_now.File, where.Line, text); }

// Walks one step at a time: `.` stays, `..` goes to the parent, and a name goes to a direct child.
Object* ContentReading::Follow(const Node& where, Object& from, std::string_view path) {
    Object* at = &from;
    // For `../door`, of length 7, the steps are 0 to 2 and 3 to 7, and start then becomes 8, which
    // ends the loop. An empty path or a final slash gives an empty step, which is looked up as a
    // child's name.
    for (size_t start = 0; start <= path.size();) {
        size_t end = std::min(path.find('/', start), path.size());
        std::string_view step = path.substr(start, end - start);
        start = end + 1;
        if (step == ".") continue;
        Object* next = nullptr;
        std::vector<std::string_view> names;
        if (step == "..") {
            next = at->Parent();
        } else {
            for (Object* child : at->Children()) {
                // The first child of that name wins. The loop goes on to collect the names for the
                // suggestion.
                if (!next && child->Name() == step) next = child;
                names.push_back(child->Name());
            }
        }
        if (!next) {
            Mistake(where,
                Format("{0} leads nowhere: {1} has no {2}{3}", path, at->Name(), step == ".." ? "parent" : step, DidYouMean(step, names)));
            return nullptr;
        }
        at = next;
    }
    return at;
}

Owner* ContentReading::FindThing(const Node& path, bool (*fits)(const Owner&), std::string_view wanted) {
    if (path.IsNone()) return nullptr;
    // Records are read without a current object, so a path has nowhere to start.
    if (!_now.Thing) {
        Mistake(path, Format("{0}: only things of a scene or template can be named by a path", path.Text));
        return nullptr;
    }
    Object* found = Follow(path, *_now.Thing, path.Text);
    if (!found) return nullptr;
    if (auto* thing = FindFitting(*found, fits)) return thing;
    Mistake(path, Format("{0} has no {1}", found->Name(), wanted));
    return nullptr;
}

const void* ContentReading::FindRecord(const Node& id, const Type& kind) {
    // An explicit none is a valid value and gives null without a mistake.
    if (id.IsNone()) return nullptr;
    ContentStore::Records& records = ContentStore::Get().Of(kind);
    // The record may not have been read yet and then holds only its defaults. Callers can keep the
    // pointer but should not rely on the values during loading.
    if (auto found = records.ById.find(id.Text); found != records.ById.end()) return found->second;
    Mistake(id, Format("there is no {0} {1}{2}", kind.KindName(), id.Text, DidYouMean(id.Text, NamesIn(records.ById))));
    return nullptr;
}

const Owner* ContentReading::FindTemplate(const Node& name, bool (*fits)(const Owner&), std::string_view wanted) {
    if (name.IsNone()) return nullptr;
    ContentStore& store = ContentStore::Get();
    Object* found = store.FindTemplate(name.Text);
    if (!found) {
        Mistake(name, Format("there is no template {0}{1}", name.Text, DidYouMean(name.Text, NamesIn(store.TemplateByName))));
        return nullptr;
    }
    // Tries the template's top object and its components, but not its children.
    if (auto* thing = FindFitting(*found, fits)) return thing;
    Mistake(name, Format("the template {0} has no {1}", name.Text, wanted));
    return nullptr;
}

uint32_t ContentReading::FindLayers(const Node& names) {
    if (names.Is == Node::Form::List) {
        // Layers 2 and 5 give 4 | 32 = 36. An unknown name is reported and adds no bit.
        uint32_t layers = 0;
        for (const Node& name : names.Items) layers |= FindLayers(name);
        return layers;
    }
    if (std::optional<int> layer = FindLayer(names.Text)) return 1u << *layer;
    Mistake(names, Format("there is no layer {0}{1}", names.Text, DidYouMean(names.Text, LayerNames())));
    return 0;
}

std::shared_ptr<void> ContentReading::FindResource(const Node& name, const Type& kind) {
    if (name.IsNone()) return nullptr;
    try {
        std::shared_ptr<void> found = LoadResource(kind, name.Text);
        // Null means that the loader found nothing or that no loader is registered for this kind.
        if (!found) Mistake(name, Format("there is no {0} {1}", kind.Name(), name.Text));
        return found;
    } catch (const Error& error) { // the resource's own record is broken
        Mistake(name, error.what());
        return nullptr;
    }
}

// The node is copied, but its text and the file name still refer to the loaded file, which must
// live until Finish.
void ContentReading::NeedId(const Node& id, const Type& kind) { _ids.push_back({_now.File, id, &kind, nullptr}); }

void ContentReading::Finished(const Node& node, const Type& type, const void* record) {
    _rules.push_back({_now.File, node, &type, record});
}

void ContentReading::Bind(void* event, const Type&, const Node& calls) {
    // The component comes from the current place, so GoTo must have named it before its events are
    // read.
    if (_now.Part)
        EventCalls::Bind(*_now.Part, event, calls, *this);
    else
        Mistake(calls, "only the events of components can be bound");
}

void ContentReading::Finish() {
    ContentStore& store = ContentStore::Get();
    for (const Later& id : _ids) {
        if (store.HasId(*id.Kind, id.Where.Text)) continue;
        std::vector<std::string_view> known = NamesIn(store.Of(*id.Kind).ById);
        // Ids of placed components are suggested too, if they would have been accepted.
        for (const auto& [name, kinds] : store.Placed)
            if (store.HasId(*id.Kind, name)) known.push_back(name);
        _problems.AddAt(
            id.File, id.Where.Line, Format("there is no {0} {1}{2}", id.Kind->KindName(), id.Where.Text, DidYouMean(id.Where.Text, known)));
    }
    if (!_problems.Texts().empty()) _rules.clear(); // the rules assume that the values were read correctly
    for (const Later& rule : _rules) {
        // Must come before Check, because Problems::Add takes the file, line and kind from here.
        _problems.LookAt(rule.File, rule.Where, rule.Kind->KindName());
        rule.Kind->Check(rule.Record, _problems);
    }
    // Emptied so that another Finish does not repeat these checks.
    _ids.clear();
    _rules.clear();
}

} // namespace Vantor::Platform
