#pragma once

#include "core/Core.h"
#include "platform/base/Event.h"

namespace Vantor {

// A node of a diagnostic panel: a tree in memory that a host may show. A parent shares the ownership of its children.
class VisualElement : public Owner {
public:
    enum class Role { Container, Label, Foldout, ScrollView, Button, Field };
    enum class Direction { Column, Row };

    explicit VisualElement(Role role = Role::Container, std::string text = {}) : Kind(role), Text(std::move(text)) {}

    Role Kind;
    std::string Name, Text;
    bool IsDisplayed = true;
    float FlexGrow = 0;
    Direction FlexDirection = Direction::Column;
    std::function<void(VisualElement&)> Binding; // rewrites the element on each refresh
    Event<std::string_view> Submitted; // raised by the host: a button was pressed, or a field was given this text

    // Added to the content container: the element itself, unless it has a body of its own.
    template <class T> T& Add(std::shared_ptr<T> child) {
        T& added = *child;
        ContentContainer()._children.push_back(std::move(child));
        return added;
    }

    void Remove(const VisualElement& child);
    std::shared_ptr<VisualElement> FindNamed(std::string_view name) const; // at any depth below

    const std::vector<std::shared_ptr<VisualElement>>& Children() const { return _children; }

    VisualElement& ContentContainer() { return _content ? *_content : *this; }

    // The host calls these on the root.
    virtual void AttachToPanel();
    void RefreshBindings();

protected:
    VisualElement& AddPart(std::string name); // to the element itself

    VisualElement* _content = nullptr;

private:
    std::vector<std::shared_ptr<VisualElement>> _children;
};

// A titled box whose children go into its body.
class Group final : public VisualElement {
public:
    explicit Group(std::string title = "Title", Direction direction = Direction::Column);

    const std::string& Title() const { return _head.Text; }

    void SetTitle(std::string title) { _head.Text = std::move(title); }

private:
    VisualElement& _head = AddPart("group-head");
};

} // namespace Vantor
