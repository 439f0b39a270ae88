/*
 * Finds by binary search, in tables sorted by first instruction, where a failure goes on and which
 * statement an instruction belongs to.
 */
#include "engine/script/machine/ScriptCode.h"

#include <algorithm>

int ScriptCode::rescue(int instruction) const
{
    auto next = std::upper_bound(rescues.begin(), rescues.end(), instruction,
                                 [](int place, const Rescue &one) { return place < one.first; });
    // Going backwards meets inner ranges first. With [0, 20) and [5, 10), instruction 7 takes the
    // inner one, while 12 passes it and takes the outer one.
    while (next != rescues.begin()) {
        --next;
        if (instruction < next->last)
            return next->target;
    }
    Q_UNREACHABLE();
}

ScriptCode::Statement ScriptCode::statementAt(int instruction) const
{
    const auto next = std::upper_bound(statements.begin(), statements.end(), instruction,
                                       [](int place, const Statement &one) { return place < one.first; });
    // The search stops behind the wanted statement, hence the step back; in front of the first one
    // the id is -1.
    return next == statements.begin() ? Statement{0, -1, -1} : *std::prev(next);
}
