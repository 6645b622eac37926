#pragma once

#include <cstddef>

namespace Vantor {

// Gives each model to the row with the same index, and hides the rows that are left over. Surplus models are not shown.
void FillRows(const auto& rows, const auto& models, auto... moreArguments) {
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->SetActive(i < models.size());
        if (i < models.size()) rows[i]->SetModel(models[i], moreArguments...);
    }
}

} // namespace Vantor
