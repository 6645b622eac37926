/*
 * Loads content files into the shared ContentStore and collects the mistakes in a Problems list. A
 * ContentBatch works in two phases: Add parses each file and registers ids, empty records and
 * template names, then Read gives them their contents, so a file can refer to things in a later
 * one. Read makes the templates, reads the records, fills the templates' values and ends with the
 * deferred checks; each step relies on the ones before. The look-ups at the end go straight to the
 * store.
 */
#include "platform/content/Content.h"

#include "platform/base/Text.h"
#include "platform/content/ContentReading.h"
#include "platform/content/ContentStore.h"
#include "platform/content/ObjectBuilder.h"
#include "platform/content/ObjectNodes.h"
#include "platform/content/SceneFiles.h"
#include "platform/data/Files.h"
#include "platform/data/Likely.h"
#include "platform/data/RecordForm.h"

#include <algorithm>
#include <deque>

namespace Vantor::Platform {

namespace {

namespace fs = std::filesystem;

// Tree is parsed from the member Text, not from the parameter, and members are initialized in the
// order of declaration. So Text must stay declared before Tree.
struct ContentFile {
    ContentFile(std::string name, std::string text) : Name(std::move(name)), Text(std::move(text)), Tree(Text) {}

    std::string Name, Text;
    NodeTree Tree;
};

// The id of a record or component, if its values give one.
std::string_view FindId(const Type& kind, const Node& values) {
    // `Id` wins over `id`. A record with neither gives an empty view, which the callers take as
    // "no id".
    if (values.Is == Node::Form::Record) {
        const Node* id = values.Find("Id");
        if (!id) id = values.Find("id");
        return id ? id->Text : std::string_view();
    }
    // For a kind whose first field is Id, the value `door` gives the id door. If the first field
    // is another one, the same value gives no id.
    auto* form = dynamic_cast<const RecordForm*>(kind.FindForm()); // short form: the value is the first field
    bool isId = form && !form->Fields.empty() && (form->Fields.front().Key == "Id" || form->Fields.front().Key == "id");
    return isId ? values.Text : std::string_view();
}

// Records the ids of placed components, which IdOf may name like records.
void NotePlaced(const Node& object, ContentStore& store) {
    for (const Node& key : object.Items) {
        if (key.Key == "children" || key.Key == "set") {
            // Children can be nested to any depth, and `set` holds changes to copied objects that
            // may carry components too.
            for (const Node& inner : key.Items) NotePlaced(inner, store);
        } else if (const Type* kind = IsComponentKey(key) ? FindComponentKind(key.Key) : nullptr) {
            // One id may be given to components of several kinds, so each id keeps a list of
            // kinds.
            for (const Node& part : PartsIn(key))
                if (std::string_view id = FindId(*kind, part); !id.empty()) store.Placed[std::string(id)].push_back(kind);
        }
    }
}

// Files that are loaded together, and may refer to each other in any order.
class ContentBatch {
public:
    explicit ContentBatch(Problems& problems) : _problems(problems), _reading(problems) {}

    void Add(std::string name, std::string text) {
        const ContentFile& file = _files.emplace_back(std::move(name), std::move(text));
        // A broken file is reported, but the things that its tree still holds are registered
        // below.
        if (file.Tree.Broken()) _problems.AddAt(file.Name, file.Tree.Broken()->Line, file.Tree.Broken()->Text);
        // The view must come from the stored file, because `name` has been moved from. Giving only
        // the file also clears the object and component of the previous place.
        _reading.GoTo({file.Name});
        for (const Node& thing : file.Tree.Things()) {
            // A scene only contributes the ids of its components here. In other files, a record
            // without a kind is a template, and anything else is a record of some kind.
            if (SceneFiles::IsScene(file.Name)) {
                NotePlaced(thing, _store);
            } else if (thing.Kind.empty() && thing.Is == Node::Form::Record) {
                NameTemplate(thing);
            } else {
                MakeRecord(thing);
            }
        }
    }

    void Read() {
        // Content::All compares this number with the one it last saw. Without the step it would
        // keep returning its old list.
        ++_store.Version;
        for (NewTemplate* made : _order) MakeTemplate(*made);
        // A second loop, because templates are made out of order: if A is written first and copies
        // B, B is made first, but the list still reads A, B.
        for (const NewTemplate* made : _order) _store.Templates.push_back(made->Top);
        ReadRecords();
        _builder.Fill();
        _reading.Finish();
    }

private:
    // Thing belongs to the store's Kept. Values is a copy, since a bare kind has no record node in
    // the file's tree to point to.
    struct NewRecord {
        std::string_view File;
        const Type* Kind;
        void* Thing;
        Node Values;
    };

    // Top stays null until the template is made. IsBeingMade is not reset afterwards, so Top has
    // to be tested first.
    struct NewTemplate {
        std::string_view File, Name;
        const Node* Keys;
        Object* Top = nullptr;
        bool IsBeingMade = false;
    };

    // Sprites and materials are built from their records when first named. So records are read before templates, and in the order in which
    // their kinds were registered, the platform's first.
    void ReadRecords() {
        // The sort key is the position of the kind in the registered list, and equal kinds keep
        // their order. With Sprite registered before Chapter, the records Chapter a, Sprite b,
        // Chapter c are read as b, a, c. The store's own list keeps the written order.
        std::ranges::stable_sort(_records, {}, [](const NewRecord& record) { return std::ranges::find(KindsOf<Content>, record.Kind); });
        for (const NewRecord& record : _records) {
            _reading.GoTo({record.File});
            // Fills the record in place, so pointers to it that were handed out earlier remain
            // valid.
            record.Kind->Read(record.Thing, record.Values, _reading);
        }
    }

    // Creates an empty record for `Chapter {...}`. All records exist before the first is read.
    void MakeRecord(const Node& thing) {
        bool isBare = thing.Kind.empty(); // the kind alone: all defaults
        std::string_view name = isBare ? thing.Text : thing.Kind;
        const Type* kind = FindKind(KindsOf<Content>, name);
        if (!kind) return _reading.Mistake(thing, Format("there is no kind {0}{1}", name, DidYouMean(name, KindsOf<Content>)));
        // Kept shares ownership of the record. When the vector grows it moves the shared pointers,
        // not the records, so the raw pointer stays good.
        void* record = _store.Kept.emplace_back(kind->Make()).get();
        const NewRecord& made =
            _records.emplace_back(_reading.Now().File, kind, record, isBare ? Node{.Line = thing.Line, .Is = Node::Form::Record} : thing);

        ContentStore::Records& records = _store.Of(*kind);
        records.All.push_back(record);
        std::string_view id = FindId(*kind, made.Values);
        // The first record with an id keeps it. A second one is reported and is still listed and
        // read, but cannot be found by id.
        if (!id.empty() && !records.ById.emplace(id, record).second) _reading.Mistake(thing, Format("there is a second {0} {1}", name, id));
    }

    void NameTemplate(const Node& thing) {
        const Node* name = thing.Find("name");
        if (!name) return _reading.Mistake(thing, "a template needs a name");
        auto [made, isNew] = _templates.try_emplace(std::string(name->Text), NewTemplate{_reading.Now().File, name->Text, &thing});
        // The first test catches a repeat within this batch, the second a template from an earlier
        // one.
        if (!isNew || _store.FindTemplate(name->Text)) return _reading.Mistake(thing, Format("there is a second template {0}", name->Text));
        _order.push_back(&made->second);
        NotePlaced(thing, _store);
    }

    // Builds a template after the templates that it copies.
    void MakeTemplate(NewTemplate& made) {
        // A template is reached from _order and also from each template that copies it, but is
        // made once.
        if (made.Top) return;
        _reading.GoTo({made.File});
        // Reached when the chain of `from` leads back here, as in A from B and B from A. Returning
        // ends the recursion.
        if (made.IsBeingMade) return _reading.Mistake(*made.Keys, Format("{0} begins as a copy of itself", made.Name));
        made.IsBeingMade = true;
        MakeOriginals(*made.Keys);

        _builder.Add(made.File, {made.Keys, 1});
        _builder.Make();
        // The newest root is this template, because its originals were finished before Add.
        made.Top = _builder.Roots().back();
        _store.AddTemplate(made.Name, *made.Top);
    }

    void MakeOriginals(const Node& thing) {
        for (const Node& key : thing.Items) {
            if (key.Key == "from") {
                // A name that is not in this batch is passed over without a report; it may belong
                // to an earlier batch.
                if (auto found = _templates.find(key.Text); found != _templates.end()) MakeTemplate(found->second);
            } else if (key.Key == "children" || key.Key == "set") {
                for (const Node& inner : key.Items) MakeOriginals(inner);
            }
        }
    }

    Problems& _problems;
    ContentStore& _store = ContentStore::Get();
    ContentReading _reading;
    ObjectBuilder _builder{_reading, ObjectBuilder::Originals::ComeFirst};
    // A deque does not move its elements when it grows at the end. The views and node pointers
    // taken from earlier files depend on that.
    std::deque<ContentFile> _files;
    std::deque<NewRecord> _records;
    // The map's elements keep their addresses when it grows, so _order can point to them.
    ByName<NewTemplate> _templates;
    std::vector<NewTemplate*> _order; // as written
};

} // namespace

void Problems::Add(std::string_view field, std::string text) {
    const Node* node = _record ? _record->Find(field) : nullptr;
    AddAt(_file, node ? node->Line : _record ? _record->Line : 0, Format("{0}.{1}: {2}", _kind, field, text));
}

void Problems::AddAt(std::string_view file, int line, std::string_view text) {
    Insert({std::string(file), line}, Format("{0}:{1}: {2}", file, line, text));
}

// Keeps the problems sorted by file and line, and drops the duplicates that a row of copies produces.
void Problems::Insert(const Place& place, std::string text) {
    if (std::ranges::find(_texts, text) != _texts.end()) return;
    // The upper bound puts a new problem after those of the same line, so these stay in the order
    // of reporting. Both lists must change at the same index.
    auto index = std::ranges::upper_bound(_places, place) - _places.begin();
    _places.insert(_places.begin() + index, place);
    _texts.insert(_texts.begin() + index, std::move(text));
}

void Problems::Include(const Problems& others) {
    for (size_t i = 0; i < others._texts.size(); ++i) Insert(others._places[i], others._texts[i]);
}

// Keeps only views and a pointer, so the arguments must outlive the check that follows.
void Problems::LookAt(std::string_view file, const Node& record, std::string_view kind) {
    _file = file;
    _record = &record;
    _kind = kind;
}

Problems Content::Load(const fs::path& folder) {
    std::vector<fs::path> paths;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && entry.path().extension() == ".txt") paths.push_back(entry.path());
    // Directories are listed in no particular order. Sorting makes the order of records, and which
    // of two equal ids wins, the same on each run.
    std::ranges::sort(paths);

    Problems problems;
    ContentBatch batch(problems);
    SceneFiles::UseFolder(folder);
    for (const fs::path& path : paths) {
        // Names are relative and use forward slashes on each platform, such as `scenes/hall.txt`.
        std::string name = path.lexically_relative(folder).generic_string();
        if (SceneFiles::IsScene(name)) SceneFiles::Add(name, {});
        batch.Add(name, Files::Read(path));
    }
    batch.Read();
    return problems;
}

Problems Content::Read(std::string_view name, std::string_view text) {
    Problems problems;
    ContentBatch batch(problems);
    batch.Add(std::string(name), std::string(text));
    batch.Read();
    if (SceneFiles::IsScene(name)) {
        SceneFiles::Add(name, std::string(text));
        // Unlike Load, which leaves this to CheckScenes, a single scene is checked at once, but
        // only if reading it found no problems.
        if (problems.Texts().empty()) SceneFiles::Check(name, problems);
    }
    return problems;
}

Problems Content::CheckOnly() {
    Problems problems;
    // The list holds one entry for each type that the program uses with Only, whether or not that
    // call has run yet.
    for (const Single* single = Single::First; single; single = single->Next)
        if (size_t count = single->Count(); count != 1)
            problems.AddAt("content", 0, Format("the game needs exactly one {0}, and there are {1}", single->Kind().KindName(), count));
    return problems;
}

Problems Content::CheckScenes(SceneRule rule, Problems known) {
    SceneFiles::CheckAll(known, rule);
    return known;
}

const void* Content::FindRecord(const Type& type, std::string_view id) {
    const auto& records = ContentStore::Get().Of(type).ById;
    auto found = records.find(id);
    return found == records.end() ? nullptr : found->second;
}

const Object* Content::FindTemplate(std::string_view name) { return ContentStore::Get().FindTemplate(name); }

// The span looks into the store's own vector, so it must not be kept while more content is loaded.
std::span<const void* const> Content::Records(const Type& type) { return ContentStore::Get().Of(type).All; }

std::span<const Object* const> Content::Templates() { return ContentStore::Get().Templates; }

int Content::Version() { return ContentStore::Get().Version; }

void Content::ThrowMissing(const Type& type, std::string_view id) { throw KeyNotFound(Format("There is no {0} {1}", type.KindName(), id)); }

void Content::ThrowNotOne(const Type& type, size_t count) {
    throw InvalidData(Format("There should be one {0}, and there are {1}", type.KindName(), count));
}

} // namespace Vantor::Platform
