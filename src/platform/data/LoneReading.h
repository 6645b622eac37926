#pragma once

#include "platform/data/Reading.h"

namespace Vantor::Platform {

// A Reading for a single value without context, in which no name can be resolved.
class LoneReading : public Reading {
public:
    bool IsStrict() const override { return true; }

    Owner* FindThing(const Node&, bool (*)(const Owner&), std::string_view) override { return nullptr; }

    const void* FindRecord(const Node&, const Type&) override { return nullptr; }

    const Owner* FindTemplate(const Node&, bool (*)(const Owner&), std::string_view) override { return nullptr; }

    uint32_t FindLayers(const Node&) override { return 0; }

    void NeedId(const Node&, const Type&) override {}

    std::shared_ptr<void> FindResource(const Node&, const Type&) override { return nullptr; }

    void Bind(void*, const Type&, const Node&) override {}

    void Finished(const Node&, const Type&, const void*) override {}
};

} // namespace Vantor::Platform
