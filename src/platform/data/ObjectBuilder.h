#pragma once

#include "platform/data/ContentReading.h"

#include <span>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

// Makes objects as a file describes them, outside of every scene. Things point at each other, so first all objects and components are
// made, and then their values read.
class ObjectBuilder {
public:
    // Templates that are read together may still be empty when others begin as their copies.
    enum class Originals { AreComplete, ComeFirst };

    ObjectBuilder(ContentReading& reading, Originals originals) : _reading(reading), _originals(originals) {}

    void Add(std::string_view file, std::span<const Node> roots);

    // About so many steps of work; false: all is made, or filled.
    bool Make(int& steps);
    bool Fill(int& steps);
    void Make();
    void Fill();
    static int CountSteps(std::span<const Node> objects); // of both

    const std::vector<Object*>& Roots() const { return _roots; }

    BuiltScene::Source SourceOf(const Object& thing) const;

private:
    struct Waiting {
        std::string_view File;
        const Node* Thing = nullptr;
        Object* Parent = nullptr;
        int Layer = 0;
        int Number = 0; // in its row
    };

    struct Written { // an object, and the keys that say what it is like
        std::string_view File;
        Object* Thing;
        const Node* Keys;
        const Object* Original; // whose values come first
    };

    void Add(std::span<const Node> things, Waiting place);
    int MakeOne(const Waiting& next); // how many objects it has become
    void MakeParts(Object& object, const Node& keys);
    void AddParts(Object& object, const Node& key);
    void MakeChanges(Object& object, const Node& changes);
    void ReportKey(const Object& object, const Node& key);
    void FillOne(const Written& written);
    void FillParts(Object& object, const Node& key);
    void BindByName(Component& part, const Node* named);

    ContentReading& _reading;
    const Originals _originals;
    std::vector<Waiting> _waiting; // the next one last
    std::vector<Written> _written;
    std::vector<Object*> _roots;
    size_t _filled = 0;
};

} // namespace Vantor::Platform
