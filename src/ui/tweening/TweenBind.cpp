/*
 * Turns component paths into components and back, and fills a controller's cache with them. Fill
 * resolves and checks all paths up front, so a bad one throws there and not in the middle of a
 * clip.
 */
#include "ui/tweening/TweenBind.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/data/Type.h"

namespace Vantor {

std::string TweenBindUtility::GetComponentPath(const Component& component, const Object& root) {
    std::string path;
    // Climbs from the component and puts each parent's name in front. The root's own name is left
    // out, so a component on the root gives just "$" and its class.
    for (const Object* object = &component.GetObject(); object && object != &root; object = object->Parent())
        path = path.empty() ? object->Name() : object->Name() + "/" + path;
    return path + "$" + std::string(TypeOf(component).Name());
}

Component& TweenBindUtility::GetComponent(std::string_view path, const Object& root) {
    size_t sign = path.find('$');
    // Without a "$" the whole text is the object path and the kind stays empty, which throws
    // below.
    std::string_view objectPath = path.substr(0, sign), kind = sign == path.npos ? "" : path.substr(sign + 1);
    if (kind.empty()) throw InvalidData(Format("Component is empty: {0}", path));
    const Object* target = objectPath.empty() ? &root : root.FindChild(objectPath);
    if (!target) throw InvalidData(Format("Not found target transform: {0}", objectPath));
    // The class name must match exactly, so a derived class is not found under its base's name. Of
    // two equal components the first wins.
    for (Component* part : target->Components())
        if (TypeOf(*part).Name() == kind) return *part;
    throw InvalidData(Format("Not found component {0} on {1}", kind, target->Name()));
}

void TweenBindCollection::Fill(Component& player, const std::vector<TweenPath>& paths) {
    _player = player;
    for (const TweenPath& wanted : paths) {
        Component& found = TweenBindUtility::GetComponent(wanted.Path, player.GetObject());
        // TweenBind casts its target to the step's type later, and this check makes sure that the
        // cast can succeed.
        if (!wanted.Fits(found)) throw InvalidData(Format("{0} is of another kind than its step needs", wanted.Path));
        _binds[std::string(wanted.Path)] = found;
    }
}

} // namespace Vantor
