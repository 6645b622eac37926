/*
 * Turns scene texts into objects and offers them as drafts through one shared SceneSource. Add
 * registers a path with its text and puts the source in use; a draft parses its text at once, then
 * makes and fills the objects in steps through an ObjectBuilder. Mistakes gather during the whole
 * build: Build throws them together at the end, while Check hands them to the caller and has the
 * objects destroyed along with the draft.
 */
#include "platform/content/SceneFiles.h"

#include "platform/base/Reset.h"
#include "platform/base/Text.h"
#include "platform/content/ContentReading.h"
#include "platform/content/ContentStore.h"
#include "platform/content/ObjectBuilder.h"
#include "platform/data/Files.h"
#include "platform/scene/SceneSource.h"

#include <climits>
#include <functional>
#include <map>
#include <memory>
#include <utility>

namespace Vantor::Platform {

namespace {

constexpr std::string_view ScenesFolder = "scenes/";

// Builds one scene from its text.
class FileScene final : public SceneDraft {
public:
    FileScene(std::string name, std::string text) : _name(std::move(name)), _text(std::move(text)), _tree(_text) {
        if (_tree.Broken()) _found.AddAt(_name, _tree.Broken()->Line, _tree.Broken()->Text);
        _builder.Add(_name, _tree.Things());
    }

    ~FileScene() override {
        // Objects made through Build are left alone here; only those that Check built are
        // destroyed.
        if (!_isChecked) return;
        for (Object* root : Roots) root->DestroyNow();
    }

    int Count() const override {
        // Counted on first use, with 0 for not counted yet. An empty scene is counted again each
        // time, which costs next to nothing.
        if (_count == 0) _count = ObjectBuilder::CountSteps(_tree.Things());
        return _count;
    }

    bool Build(int steps) override {
        // True means that work remains. Mistakes are thrown only after the last step, so that one
        // exception names them all, including a break in the text itself.
        if (BuildLeniently(steps)) return true;
        if (_found.Texts().empty()) return false;
        std::string all = "There are mistakes in " + _name;
        for (const std::string& text : _found.Texts()) all += "\n" + text;
        throw InvalidData(all);
    }

    void Check(Problems& problems) { // builds all objects; they are destroyed with this draft
        _found.Include(problems);
        while (BuildLeniently(INT_MAX)) {}
        problems.Include(_found);
        _isChecked = true;
    }

    BuiltScene::Source SourceOf(const Object& thing) const { return _builder.SourceOf(thing); }

private:
    bool BuildLeniently(int steps) { // like Build, but collects mistakes instead of throwing
        // Make lowers `steps`, so Fill gets only what is left, and it starts only when all objects
        // exist.
        bool isMade = !_builder.Make(steps);
        Roots = _builder.Roots();
        if (!isMade || _builder.Fill(steps)) return true;
        _reading.Finish();
        return false;
    }

    // The order of these members matters: the tree is made from _text, the reading from _found,
    // and the builder from the reading.
    std::string _name, _text;
    NodeTree _tree;
    Problems _found;
    ContentReading _reading{_found};
    ObjectBuilder _builder{_reading, ObjectBuilder::Originals::AreComplete};
    mutable int _count = 0;
    bool _isChecked = false;
};

class FileScenes final : public SceneSource {
public:
    bool Has(std::string_view path) const override { return Texts.contains(path); }

    std::unique_ptr<SceneDraft> Read(const std::string& path) const override { return ReadFile(path); }

    std::unique_ptr<FileScene> ReadFile(const std::string& path) const {
        const std::string& known = Texts.at(path);
        std::string name = std::string(ScenesFolder) + path;
        return std::make_unique<FileScene>(name, known.empty() ? Files::Read(Folder / name) : known);
    }

    Renewed<std::map<std::string, std::string, std::less<>>> Texts; // by path; an empty text is read from the folder
    std::filesystem::path Folder;
};

FileScenes& TheFileScenes() {
    static FileScenes scenes;
    return scenes;
}

} // namespace

bool SceneFiles::IsScene(std::string_view file) { return file.starts_with(ScenesFolder); }

void SceneFiles::UseFolder(const std::filesystem::path& folder) { TheFileScenes().Folder = folder; }

void SceneFiles::Add(std::string_view file, std::string text) {
    // The prefix is cut off by its length, so the file must pass IsScene: scenes/A.txt is kept as
    // A.txt. Adding a path again replaces its text.
    TheFileScenes().Texts.insert_or_assign(std::string(file.substr(ScenesFolder.size())), std::move(text));
    SceneSource::Use(&TheFileScenes());
}

void SceneFiles::Check(std::string_view file, Problems& problems) {
    TheFileScenes().ReadFile(std::string(file.substr(ScenesFolder.size())))->Check(problems);
}

void SceneFiles::CheckAll(Problems& problems, SceneRule rule) {
    // Keeps the drafts alive until the rule has run, because their end destroys the objects in
    // `built`, and the lambdas refer to them. When the vector grows, only the pointers move.
    std::vector<std::unique_ptr<FileScene>> scenes;
    std::vector<BuiltScene> built;
    for (const auto& [path, text] : TheFileScenes().Texts) {
        FileScene& scene = *scenes.emplace_back(TheFileScenes().ReadFile(path));
        scene.Check(problems);
        built.push_back({std::string(ScenesFolder) + path, scene.Roots, [&scene](const Object& thing) { return scene.SourceOf(thing); }});
    }
    if (rule && problems.Texts().empty()) rule(built, problems);
}

} // namespace Vantor::Platform
