#pragma once

#include "engine/widget/MemberId.h"

// The ids by which scripts reach what only sliders and progress widgets have.
namespace ValueMemberId {

enum Id {
    Unused = 465, // accepted, and holds nothing
    Step = 466,
    Start = 721, // of a range

    // Methods
    PerformStep = 467,
    Reset = 468, // to the minimum
};

} // namespace ValueMemberId
