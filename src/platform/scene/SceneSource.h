#pragma once

#include "platform/scene/Object.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

// A scene that has been read and is being built, some objects a frame.
class SceneDraft {
public:
    virtual ~SceneDraft() = default;
    virtual int Count() const = 0; // of its objects, for the progress
    // Creates about so many more objects, outside every scene (Object::CreateOutside). False when all are created.
    virtual bool Build(int objects) = 0;

    std::vector<Object*> Roots; // the finished roots in order; the draft's holder owns them
};

// Provides scenes: from the content files, or from a test's code.
class SceneSource {
public:
    virtual ~SceneSource() = default;
    virtual bool Has(std::string_view path) const = 0;
    virtual std::unique_ptr<SceneDraft> Read(const std::string& path) const = 0; // runs on a worker thread; throws on mistakes

    static void Use(const SceneSource* source); // until the platform is reset
};

} // namespace Vantor::Platform
