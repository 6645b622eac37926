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
    // Makes about so many more, outside every scene (Object::CreateOutside); false: there are no more to make.
    virtual bool Build(int objects) = 0;

    std::vector<Object*> Roots; // the finished ones in their order; theirs who has the draft
};

// Where scenes come from: the content files, or the code of a test.
class SceneSource {
public:
    virtual ~SceneSource() = default;
    virtual bool Has(std::string_view path) const = 0;
    virtual std::unique_ptr<SceneDraft> Read(const std::string& path) const = 0; // on a worker; throws what is wrong

    static void Use(const SceneSource* source); // until the platform is reset
};

} // namespace Vantor::Platform
