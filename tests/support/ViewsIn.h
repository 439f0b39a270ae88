#pragma once

#include "platform/view/View.h"

#include <QList>

// The views of a kind inside another, at any depth and also hidden ones, from back to front.
template <class Kind> QList<Kind *> viewsIn(const plat::View *parent)
{
    QList<Kind *> found;
    for (plat::View *inner : parent->views()) {
        if (auto *kind = dynamic_cast<Kind *>(inner))
            found.append(kind);
        found += viewsIn<Kind>(inner);
    }
    return found;
}
