/*
 * Builds fold-outs for a described record by walking its fields recursively. Lists are expanded
 * item by item when the tree is built, while other fields become labels whose text is read through
 * a binding.
 */
#include "ui/developer/InspectObject.h"

#include "platform/base/Text.h"
#include "platform/data/Facts.h"
#include "platform/data/Form.h"
#include "platform/data/RecordForm.h"

namespace Vantor {

void InspectObject::CreateHierarchy(VisualElement& root, const Type& type, void* record) {
    VisualElement& foldout = root.Add(std::make_shared<VisualElement>(VisualElement::Role::Foldout, std::string(type.Name())));
    // A list item that is not a record ends as a fold-out with just its type name.
    if (!dynamic_cast<const RecordForm*>(type.FindForm())) return;
    type.EachField(record, [&](std::string_view name, const Type& fieldType, void* value) {
        if (const auto* list = dynamic_cast<const ListForm*>(fieldType.FindForm())) {
            list->Each(value, [&](const void* item) { CreateHierarchy(foldout, list->Item(), const_cast<void*>(item)); });
            return;
        }
        VisualElement& label = foldout.Add(std::make_shared<VisualElement>(VisualElement::Role::Label));
        // The binding holds the field's address and type, so it reads the current value whenever
        // it runs. The name is copied, as a view might not outlast this call.
        label.Binding = [name = std::string(name), &fieldType, value](VisualElement& element) {
            // A value without a fact shows the name of its type instead.
            Fact fact = FactIn(fieldType, value, "").value_or(std::string(fieldType.Name()));
            element.Text = std::visit([&](const auto& shown) { return Format("{0}: {1}", name, shown); }, fact);
        };
    });
}

} // namespace Vantor
