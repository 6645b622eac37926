/*
 * Searches and refreshes a tree of panel nodes depth first, parents before children, and gives a
 * titled group a separate body for what is added to it.
 */
#include "ui/developer/VisualElement.h"

namespace Vantor {

void VisualElement::Remove(const VisualElement& child) {
    // Matches by address, among the direct children of the content container only.
    std::erase_if(ContentContainer()._children, [&](const auto& held) { return held.get() == &child; });
}

std::shared_ptr<VisualElement> VisualElement::FindNamed(std::string_view name) const {
    for (const auto& child : _children) {
        if (child->Name == name) return child;
        if (auto found = child->FindNamed(name)) return found;
    }
    return nullptr;
}

void VisualElement::AttachToPanel() {
    for (const auto& child : _children) child->AttachToPanel();
}

void VisualElement::RefreshBindings() {
    if (Binding) Binding(*this);
    for (const auto& child : _children) child->RefreshBindings();
}

VisualElement& VisualElement::AddPart(std::string name) {
    _children.push_back(std::make_shared<VisualElement>());
    _children.back()->Name = std::move(name);
    return *_children.back();
}

Group::Group(std::string title, Direction direction) {
    _head.Kind = Role::Label;
    SetTitle(std::move(title));
    // From here on Add and Remove work on the body. The pointer outlives growth of the list
    // because the node sits behind a shared_ptr.
    _content = &AddPart("group-body");
    _content->FlexDirection = direction;
}

} // namespace Vantor
