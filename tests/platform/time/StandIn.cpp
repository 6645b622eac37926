#include "platform/scene/Object.h"

// Until objects are there; no test here has a component yet.
namespace Vantor::Platform {

[[gnu::weak]] Object& Component::GetObject() const { std::abort(); }

[[gnu::weak]] bool Object::IsActiveInTree() const { std::abort(); }

} // namespace Vantor::Platform
