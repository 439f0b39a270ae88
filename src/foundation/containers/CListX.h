#pragma once

#include "foundation/containers/CArrayX.h"

// A list with access to its end.
class CListX : public CArrayX
{
    STORED_CLASS(CListX, CArrayX)
public:
    using CArrayX::CArrayX;
    int find(const AnyObject &object) const { return indexOf(object); } // -1: absent
    int findIndex(int index) const { return index; }
    QVariant getTail() const { return getAt(getCount() - 1); } // empty for an empty list
    void removeTail() { removeAt(getCount() - 1); }
};
