#pragma once

#include "platform/content/Content.h"

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

// The object itself, or its first component that fits.
template <std::predicate<const Owner&> F> Owner* FindFitting(Object& object, F fits) {
    if (fits(object)) return &object;
    for (Component* part : object.Components())
        if (fits(*part)) return part;
    return nullptr;
}

// The Reading for content files. Checks that need all content are deferred to Finish.
class ContentReading final : public Reading {
public:
    explicit ContentReading(Problems& problems) : _problems(problems) {}

    struct Place {
        std::string_view File;
        Object* Thing = nullptr; // the object being read; null for a record
        Component* Part = nullptr;
    };

    const Place& Now() const { return _now; }

    void GoTo(const Place& place) { _now = place; }

    void Finish(); // checks ids and rules; the files' texts must still be alive

    bool IsStrict() const override { return true; }

    Object* Here() const override { return _now.Thing; }

    void Mistake(const Node& where, std::string text) override;
    Owner* FindThing(const Node& path, bool (*fits)(const Owner&), std::string_view wanted) override;
    const void* FindRecord(const Node& id, const Type& kind) override;
    const Owner* FindTemplate(const Node& name, bool (*fits)(const Owner&), std::string_view wanted) override;
    uint32_t FindLayers(const Node& names) override;
    std::shared_ptr<void> FindResource(const Node& name, const Type& kind) override;
    void NeedId(const Node& id, const Type& kind) override;
    void Bind(void* event, const Type& type, const Node& calls) override;
    void Finished(const Node& node, const Type& type, const void* record) override;

    Object* Follow(const Node& where, Object& from, std::string_view path); // names joined by "/"; reports a mistake if null

private:
    struct Later {
        std::string_view File;
        Node Where;
        const Type* Kind;
        const void* Record;
    };

    Problems& _problems;
    Place _now;
    std::vector<Later> _ids, _rules;
};

} // namespace Vantor::Platform
