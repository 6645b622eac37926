#pragma once

#include "platform/content/ContentReading.h"

#include <span>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

// Builds the objects that a file describes, outside every scene. Objects refer to each other, so Make first creates all objects and
// components, and Fill then reads their values.
class ObjectBuilder {
public:
    // ComeFirst is for templates that are loaded together: an original may still be unfilled when it is copied.
    enum class Originals { AreComplete, ComeFirst };

    ObjectBuilder(ContentReading& reading, Originals originals) : _reading(reading), _originals(originals) {}

    void Add(std::string_view file, std::span<const Node> roots);

    // These do about `steps` steps of work, and return false when finished.
    bool Make(int& steps);
    bool Fill(int& steps);
    void Make();
    void Fill();
    static int CountSteps(std::span<const Node> objects); // for Make and Fill together

    const std::vector<Object*>& Roots() const { return _roots; }

    BuiltScene::Source SourceOf(const Object& thing) const;

private:
    struct Waiting {
        std::string_view File;
        const Node* Thing = nullptr;
        Object* Parent = nullptr;
        int Layer = 0;
        int Number = 0; // its index in a row of copies
    };

    struct Written { // an object and the keys that describe it
        std::string_view File;
        Object* Thing;
        const Node* Keys;
        const Object* Original; // its values are copied before the keys are read
    };

    void Add(std::span<const Node> things, Waiting place);
    int MakeOne(const Waiting& next); // returns the number of objects created
    void MakeParts(Object& object, const Node& keys);
    void AddParts(Object& object, const Node& key);
    void MakeChanges(Object& object, const Node& changes);
    void ReportKey(const Object& object, const Node& key);
    void FillOne(const Written& written);
    void FillParts(Object& object, const Node& key);
    void BindByName(Component& part, const Node* keys);

    ContentReading& _reading;
    const Originals _originals;
    std::vector<Waiting> _waiting; // a stack
    std::vector<Written> _written;
    std::vector<Object*> _roots;
    size_t _filled = 0;
};

} // namespace Vantor::Platform
