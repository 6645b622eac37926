#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// Many views share a clip, so a clip names its targets by a path from the controller that plays it, with the component's class after a "$":
// "panel/title$Label", or "$AlphaGroup" on the controller's own object.
struct TweenBindUtility {
    static std::string GetComponentPath(const Component& component, const Object& root); // not used in this city
    static Component& GetComponent(std::string_view path, const Object& root); // throws InvalidData if there is none
};

// A path, and a test for the component class that it must lead to.
struct TweenPath {
    std::string_view Path;
    bool (*Fits)(const Component& component);
};

// Caches the components that the clips of one controller refer to.
class TweenBindCollection {
public:
    void Fill(Component& player, const std::vector<TweenPath>& paths);

    Component& Player() const { return *_player; }

    Component& Get(std::string_view path) const { return *_binds.Get(path); } // throws KeyNotFound if no clip names it

private:
    Ref<Component> _player;
    OrderedMap<std::string, Ref<Component>> _binds;
};

// A step's target: the path to a T.
template <class T> struct TweenBind {
    std::string Path;

    T& GetComponent(const TweenBindCollection& binds) const { return *Casts<T>::To(&binds.Get(Path)); }

    TweenPath Wanted() const {
        return {Path, [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; }};
    }
};

} // namespace Vantor
