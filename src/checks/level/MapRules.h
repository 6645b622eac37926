#pragma once

namespace Vantor {

class CheckedLevel;

// What must hold for the things that stand in a level: each lies in one district, has room around it and can be reached on foot; roads,
// climbing objects and heist buildings are built as their code expects.
void CheckMap(const CheckedLevel& level);

} // namespace Vantor
