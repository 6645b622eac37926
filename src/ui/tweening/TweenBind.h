#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// A clip is written once and played by many. So it names what it moves by a path from whoever plays it, with the kind of component behind a
// "$": "panel/title$Label", or "$AlphaGroup" for the player's own.
struct TweenBindUtility {
    static std::string GetComponentPath(const Component& component, const Object& root);
    static Component& GetComponent(std::string_view path, const Object& root); // InvalidData: there is none
};

// A path with the kind that has to be there.
struct TweenPath {
    std::string_view Path;
    bool (*Fits)(const Component& component);
};

// What the paths of all clips of one player lead to, looked up once.
class TweenBindCollection {
public:
    void Fill(Component& player, const std::vector<TweenPath>& paths);

    Component& Player() const { return *_player; }

    Component& Get(const std::string& path) const { return *_binds.Get(path); } // KeyNotFound: no clip names it

private:
    Ref<Component> _player;
    OrderedMap<std::string, Ref<Component>> _binds;
};

// A member of a step: the T that it moves.
template <class T> struct TweenBind {
    std::string Path;

    T& GetComponent(const TweenBindCollection& binds) const { return *Casts<T>::To(&binds.Get(Path)); }

    TweenPath Wanted() const {
        return {Path, [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; }};
    }
};

} // namespace Vantor
